#pragma once

#include "modes/singertest/WaitingController.h"

namespace game {

// The rival of a song alone on an empty stage, for a part of the song. Of its sound there is only the voice, and only
// while the player lets it sing.
class CharacterTestSimulatorGameControllerV2 : public WaitingController {
public:
    Ref<Object> defaultMapObject;  // the empty stage

    void SkipTime(float seconds) override;
    void HandleTouchSuccessNote(BoxBase& note) override;
    void TruePressButton(bool isOpponent) override;
    void MissPressButton(int lane, bool isSecondRow) override { PlayTouchAnimMiss(lane, isSecondRow); }
    void ChangeTapArea(Object*) override {}

protected:
    void OnStart() override;
    void OnMapReady(MapData& stage) override;
    void ApplyCharacterSwap(const Song& song) override;
    void OnLevelLoaded() override;
    void MoveNotes() override;
    void TouchNoteOnLine(BoxBase& note, int finger, Vector2 point) override;

private:
    void StageSinger();
    void LeaveOutSilence();

    float lastPlayerNoteEnd_ = 0;  // seconds of the music
};

}  // namespace game
