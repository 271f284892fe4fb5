#pragma once

#include "battle/GameController.h"
#include "modes/ball/SkylaneMusicController.h"

namespace game::Skylane {

// The battle, played with a ball: the notes of the player are the platforms of a road, and to land on one is to hit it.
// Its scene is assets/scenes/SkylaneGame.xml.
class SkylaneGameController : public GameController {
public:
    bool isMustHit = true;  // the side whose notes are platforms

    // --- Notes of the chart
    const ChartNote* GetNextNote(bool side) { return Music().GetNextNote(side); }
    const ChartNote* GetNextNoteTemp(bool side) const { return Music().GetNextNoteTemp(side); }
    void SeekPlayerNotes(float time) { Music().SeekPlayerNotes(time); }
    std::pair<float, float> NotesAround(float time) const { return Music().NotesAround(time); }

    // --- What happens to them
    void Sing(const ChartNote& note, bool isPlayer);  // a long one from its first slice to its last
    using GameController::OnBoxTriggerPrefectLine;
    virtual void OnBoxTriggerPrefectLine(const ChartNote& note);  // the camera may turn to who sings next

    // --- The arrows on platforms are those of the notes.
    Shared<Sprite> ArrowOf(int lane) const;
    Color ArrowColor() const { return notes.color.value_or(Color()); }

    Object* GetPerfectArea(bool isNoteDownToUp) const override { return defaulBoxPos[0].Get(); }  // notes have no way
    void PauseGame() override;
    void ResumeGame() override;
    void Revival(bool half) override;

protected:
    void OnMapReady(MapData& stage) override;
    void StartIntroAnimations() override;
    void SetUpTapAreas(const NoteThemeData* theme) override {}
    void FillNotePools() override {}
    void ApplyDifficultyConfig(DifficultMode difficulty) override;
    void FitStage(MapData& stage) override { stage.ShowInsideMasks(); }
    void OnLevelLoaded() override;
    void OnMusicStarted() override;
    void OnScreenSizeChanged(float oldSize, float newSize) override {}  // the camera fits the stage
    void MoveNotes() override;
    void RepositionNotes() override;
    void HandleTouch() override {}  // the ball is steered
    void ShowGameOver() override;   // once the ball has fallen
    void PlayTouchAnimMiss(int lane, bool isSecondRow) override {}

private:
    SkylaneMusicController& Music() const { return static_cast<SkylaneMusicController&>(*musicController); }
    void TurnTo(bool isPlayer, const std::string& tag);
};

}  // namespace game::Skylane
