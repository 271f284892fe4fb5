#include "battle/stage/SpeechBubble.h"

#include <algorithm>
#include <iterator>

#include "battle/GameController.h"
#include "content/LevelController.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"

namespace game {

// Who comes only for this conversation moves to the music, too.
void SpeechBubble::OnStart() {
    for (const auto* guest : object().GetAllInChildren<Character>()) {
        GameController::THIS->musicController->Add(&guest->object());
    }
}

void SpeechBubble::OnFrame() {
    const auto& dialog = *object().Get<Dialog>();
    if (const std::string speaker = dialog.SpeakerName(); speaker != speaker_) {
        speaker_ = speaker;
        GiveWordTo(FindSinger(speaker));
    } else if (!singer_) {  // the singers come on stage one by one, while somebody speaks already
        if (Character* late = FindSinger(speaker)) GiveWordTo(late);
    }
    tail->SetActive(bool(singer_));
    if (!singer_) return;
    const Vector3 place = singer_->object().WorldPosition();
    const float x = GameController::THIS->mainCamera->WorldToScreen(place).x;
    tail->SetWorldPosition({x, tail->WorldPosition().y, 0});
    tail->scale.x = place.x > 1 ? -1 : 1;  // it comes from the middle of the bubble
    if (dialog.IsTyping() && !singer_->isPlayingSpecial) singer_->PlayAnimationByName("Sing");
}

// The stage turns to those who sing against each other, as in their song.
void SpeechBubble::GiveWordTo(Character* singer) {
    if (singer_) singer_->PlayAnimationByName("Idle");
    singer_ = singer;
    GameController& play = *GameController::THIS;
    const bool isInDuel = singer == play.mapData->myPlayer || singer == play.mapData->opPlayer;
    play.mainCamera->FocusCharacter(isInDuel ? singer : nullptr);
}

Character* SpeechBubble::FindSinger(std::string_view name) const {
    const GameController* play = GameController::THIS.Get();
    if (!play || !play->mapData) return nullptr;
    const MapData& stage = *play->mapData;
    if (name == Dialog::playerName) {
        return (LevelController::ins->isSwapCharacter ? stage.opPlayer : stage.myPlayer).Get();
    }
    // Guests first: on the stage that is theirs, others may stand in for them.
    auto singers = object().GetAllInChildren<Character>();
    std::ranges::copy(stage.object().GetAllInChildren<Character>(), std::back_inserter(singers));
    const auto found = std::ranges::find_if(
        singers, [&](const Character* each) { return LowerCase(each->object().name) == LowerCase(name); });
    return found == singers.end() ? nullptr : *found;
}

DESCRIBE(SpeechBubble, BASE(Component) FIELDS(tail))

}  // namespace game
