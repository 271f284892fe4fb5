#include "modes/singertest/CharacterTestSimulatorGameControllerV2.h"

#include "battle/events/DataEventHandler.h"
#include "battle/events/EventHandler.h"
#include "battle/notes/OnTapSprite.h"
#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/services/Haptics.h"

namespace game {

void CharacterTestSimulatorGameControllerV2::OnStart() {
    LevelController& level = *LevelController::ins;
    waitOffset = GameConstants::CHARACTER_TEST_PAUSE_OVERLAP;
    jumpLead = GameConstants::CHARACTER_TEST_SEEK_LEAD;
    level.isSwapCharacter = true;  // also for the chart
    level.gameDifficultMode = DifficultMode::hard;
    WaitingController::OnStart();
}

// Of the stage, only the singer is used, with notes that look like all others.
void CharacterTestSimulatorGameControllerV2::OnMapReady(MapData& stage) {
    stage.isAllowChangeCharacter = false;
    stage.isShowOpNote = false;
    for (auto* list : {&stage.listStartAnimation, &stage.listEndAnimation, &stage.listLoseAnimation}) list->clear();
    if (stage.noteMappingData) {
        stage.noteMappingData = std::make_shared<NoteMappingData>(*stage.noteMappingData);  // other plays need it whole
        stage.noteMappingData->listNotePrefab.clear();
    }
    stage.object().SetActive(false);
}

void CharacterTestSimulatorGameControllerV2::ApplyCharacterSwap(const Song&) { mapData->SwapCharacter(); }

void CharacterTestSimulatorGameControllerV2::OnLevelLoaded() {
    for (OnTapSprite* tapped : Scenes::FindAll<OnTapSprite>()) tapped->object().SetActive(false);
    for (const bool isVoice : {false, true}) musicController->musicPlayer->SetVolume(isVoice, 0);
    StageSinger();
}

void CharacterTestSimulatorGameControllerV2::SkipTime(float seconds) {
    WaitingController::SkipTime(seconds);
    if (isLevelLoaded) StageSinger();
}

void CharacterTestSimulatorGameControllerV2::StageSinger() {
    constexpr float feet = -1.4f;
    constexpr int overStage = 50;
    Character& singer = *mapData->myPlayer;
    if (singer.object().Parent() != defaultMapObject) {
        singer.SetSortingOrder(singer.GetSortingOrder() + overStage);
        singer.object().SetParent(defaultMapObject.Get());
    }
    singer.object().SetActive(true);
    singer.SetPosition(Vector3{0, feet, 0});
    mainCamera->LockFocusCharacter();
    ZRB::EventHandler::ins = nullptr;  // nothing happens on a stage that isn't seen
    DataEventHandler::ins = nullptr;
}

void CharacterTestSimulatorGameControllerV2::MoveNotes() {
    WaitingController::MoveNotes();
    if (preRollRemaining <= 0 && !NextNote()) LeaveOutSilence();
}

// While the other side sings, nothing is heard: the next phrase comes at once.
void CharacterTestSimulatorGameControllerV2::LeaveOutSilence() {
    constexpr int opponent = 1, player = 2;
    constexpr float breath = 0.4f, leastJump = 0.5f;
    const float now = musicController->GetCurrentTimePlay(), end = musicController->currentSong->endTime;
    if (now < lastPlayerNoteEnd_ + breath) return;
    const auto* next = musicController->GetNoteByTime(now, IsChartSwapped() ? opponent : player);
    const float goal = next && next->start_time < end ? next->start_time - timeMoving : end;
    if (goal - now <= leastJump) return;
    leftOutTime += goal - now;
    SkipTime(goal - now);
}

void CharacterTestSimulatorGameControllerV2::TouchNoteOnLine(BoxBase& note, int finger, Vector2 point) {
    if (IsPressLine(point.x, point.y)) WaitingController::TouchNoteOnLine(note, finger, point);
}

// The recorded voices are those of both.
void CharacterTestSimulatorGameControllerV2::HandleTouchSuccessNote(BoxBase& note) {
    if (!note.isOpponent) {
        lastPlayerNoteEnd_ = note.noteStartTime + note.midiLengthNote;
        musicController->musicPlayer->SetVolume(true, 1);
    } else if (note.noteStartTime - lastPlayerNoteEnd_ > GameConstants::CHARACTER_TEST_VOICE_GAP) {
        musicController->musicPlayer->SetVolume(true, 0);
    }
}

void CharacterTestSimulatorGameControllerV2::TruePressButton(bool isOpponent) {
    if (!isOpponent) Haptics::Play(Haptic::MediumImpact);
}

DESCRIBE(CharacterTestSimulatorGameControllerV2, BASE(WaitingController) FIELDS(defaultMapObject))

}  // namespace game
