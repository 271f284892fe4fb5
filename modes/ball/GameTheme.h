#pragma once

#include <vector>

#include "core/Singleton.h"
#include "engine/draw/Material.h"
#include "modes/ball/SkylaneTuning.h"

namespace game {

// The colour of the road and of all around it: another one in each round.
class GameTheme : public Singleton<GameTheme> {
public:
    // --- Set by the scene
    std::vector<Ref<Object>> bgList;  // images, texts, sprites and particles
    std::vector<Shared<Material>> roadShaderList, platformShaderList;
    float roadAlpha = 0.4f;            // below 0: that of the colour
    float platformColorFactor = 1.3f;  // how much brighter than the rest platforms are
    float tweenTime = 2;               // seconds

    int currentThemeIndex = 0;
    Color currentGameColor{0, 0, 0, 0};

    void RandomTheme();  // not the same again
    void SetTheme(int index);

private:
    void SetColor(Object& object, Color color);
    void Fade(const Shared<Material>& material, Color to);
};

}  // namespace game
