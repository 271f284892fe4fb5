#include "battle/hud/TextScoreBonusEffect.h"

#include "engine/objects/Describe.h"

namespace game {

void TextScoreBonusEffect::OnStart() {
    if (numSprites.size() != 3) return;
    const auto places = numSprites[0]->object().Parent()->Children();
    if (places.size() <= 3) return;
    if (auto* fourth = places[3]->Get<SpriteRenderer>()) numSprites.push_back(fourth);
}

DESCRIBE(TextScoreBonusEffect,
         BASE(Component) FIELDS(container, ratingContainer, comboContainer, gTextPerfect, gTextGood, gTextCool,
                                gTextBad, mainText, numSprites, numSpritesSource, colorEffectPerfect, colorEffectGood,
                                colorEffectCool, colorEffectBad))

}  // namespace game
