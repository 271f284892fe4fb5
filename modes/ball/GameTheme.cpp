#include "modes/ball/GameTheme.h"

#include "engine/base/Random.h"
#include "engine/draw/Particles.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/interface/Image.h"
#include "engine/interface/Text.h"
#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"

namespace game {

void GameTheme::RandomTheme() {
    const int others = static_cast<int>(std::size(SkylaneTuning::themeColors)) - 1;
    const int drawn = Random::Range(0, others);
    SetTheme(drawn < currentThemeIndex ? drawn : drawn + 1);
}

void GameTheme::SetTheme(int index) {
    currentThemeIndex = index;
    const GameColor color = SkylaneTuning::themeColors[index];
    currentGameColor = color;
    for (const auto& object : bgList) {
        if (object) SetColor(*object, color);
    }
    for (const auto& road : roadShaderList) Fade(road, color.WithAlpha(roadAlpha < 0 ? color.a : roadAlpha));
    for (const auto& platform : platformShaderList) Fade(platform, color.Multiply(platformColorFactor));
}

void GameTheme::SetColor(Object& object, Color color) {
    const auto tint = [&](Drawable* drawn) {
        if (drawn) Tint(drawn, color, tweenTime);
    };
    tint(object.Get<Image>());
    tint(object.Get<Text>());
    tint(object.Get<SpriteRenderer>());
    if (auto particles = object.Get<Particles>()) particles->colors = {color, Color()};
}

void GameTheme::Fade(const Shared<Material>& material, Color to) {
    Tween(*this, material->color, to, tweenTime, [material](Color color) { material->color = color; });
}

DESCRIBE(GameTheme,
         BASE(Component) FIELDS(bgList, roadShaderList, platformShaderList, roadAlpha, platformColorFactor, tweenTime))

}  // namespace game
