#pragma once

#include <string>
#include <vector>

#include "battle/notes/BonusTextState.h"
#include "core/pool/PoolItemComponent.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/interface/Text.h"

namespace game {

// Tells how good a hit was, with the combo and by how much it was late. Goes back to its pool when it has faded.
class TextScoreBonusEffect : public PoolItemComponent {
public:
    // --- Its parts. Without a container, it shows only a rating and one text.
    Ref<Object> container, ratingContainer, comboContainer;
    Ref<Object> gTextPerfect, gTextGood, gTextCool, gTextBad;  // each with a picture, or a Text
    Ref<Text> mainText;
    std::vector<Ref<SpriteRenderer>> numSprites;                                 // places for digits, from the left
    std::vector<Shared<Sprite>> numSpritesSource;                                // 0 to 9
    Color colorEffectPerfect, colorEffectGood, colorEffectCool, colorEffectBad;  // of that one text

    void PlayEffectByState(BonusTextState state, const std::string& combo, const std::string& text, int sortingOrder);
    void PlayTextEffect(Object& rating, const std::string& combo, const std::string& text, Color color,
                        int sortingOrder);
    void PlayTextEffect(Object& rating, const std::string& text, Color color, int sortingOrder);
    void Preview();  // stands still

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    struct Riser {  // what goes up and fades
        Ref<Drawable> part;
        float height;   // at rest
        float seconds;  // until it is up
    };

    void Begin(Object& rating, const std::string& text, int sortingOrder);
    void HideOlder();
    void ShowRating(Object& rating, int sortingOrder);
    void ShowCombo(std::string combo, int sortingOrder);
    void Rise(Drawable& part, float seconds);
    void Show();  // as it looks after elapsed_
    void Rest();  // hides it, with everything back in its place

    Ref<Object> rating_;  // the one that is shown; absent at rest
    std::vector<Riser> risers_;
    float elapsed_ = 0;
};

}  // namespace game
