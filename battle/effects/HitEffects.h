#pragma once

#include <map>
#include <string>
#include <string_view>

#include "battle/notes/BonusTextState.h"
#include "core/pool/ObjectCache.h"
#include "engine/storage/Template.h"

namespace game {

class BoxBase;
class GameController;
class TextScoreBonusEffect;

// What a hit shows: a text that judges it, and a splash on the line. The stage has its own, or the player has chosen
// some; else those of the scene serve.
class HitEffects {
public:
    explicit HitEffects(GameController& play) : play_(play) {}

    // --- Texts
    Shared<Asset> chosenComboText;  // by the player: then mapData->textScoreBonusEffect is in it
    int textEffectOrder = 120;      // each new text is drawn over the last
    ObjectCache textTouchEffPool{[this](Object& text) { PlaceText(text); }};

    void FollowStage();  // texts that are made from now on stand where its own does while it rests
    void FillTexts();
    void ChangeTexts();  // to those that the stage has now, in the middle of a song
    void ShowText(BonusTextState judgement, const std::string& text);  // with the combo
    TextScoreBonusEffect* TakeScoreText();                             // for who shows it otherwise; may be null

    // --- Splashes
    std::map<std::string, ObjectCache> touchEffectPoolHash;  // by the id of the effect

    // Without an effect, it is that of the stage.
    void addTouchEffect(const BoxBase& note, Vector3 position, int lane, const Shared<Template>& effect);
    void FillSplashes(const Shared<Template>& effect, std::string_view tag);  // for the notes with that tag

private:
    void PlaceText(Object& text) const;
    const Shared<Template>& OrThatOfStage(const Shared<Template>& effect) const;

    GameController& play_;
    Vector3 textEffectPosition_, textEffectScale_{1, 1, 1};
};

}  // namespace game
