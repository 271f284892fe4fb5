#pragma once

#include "battle/GameController.h"
#include "engine/draw/SpriteMask.h"
#include "modes/two/TwoPlayerMatch.h"

namespace game {

class TwoBopsterHealthBar;

// Two people play a song against each other, on one screen that lies between them. Notes come out of the middle: those
// of the lower player fall, those of the upper one rise, and each half looks from its edge as the other one does from
// its own. All that has a second row elsewhere has it here for the upper half, `isNoteDownToUp` and `isSecondRow`.
class TwoBopsterGameController : public GameController {
public:
    // --- Set by the scene; what the usual battle has is for the lower half
    std::vector<Ref<Object>> defaulBoxPos2;
    Ref<Object> boxsContainer2, bottom2Transform;
    Ref<SpriteMask> spriteMask;           // the upper half: its notes are only seen there
    std::vector<Ref<Camera>> stageViews;  // one for each player, of what stands on the layer "Stage"

    Shared<TwoPlayerMatch> match;  // there once the song is loaded

    // --- The halves
    Object* GetBoxsContainer(bool isUpper) const override { return (isUpper ? boxsContainer2 : boxsContainer).Get(); }
    const std::vector<Ref<Object>>& GetDefaultBoxPos(bool isUpper, int side) const override;
    const Object& GetBottom(bool isUpper) const override { return isUpper ? *bottom2Transform : *bottom1Transform; }
    float CalculateTapAreaPositionY() const override { return -GameConstants::TWO_PLAYER_TAP_LINE_Y; }
    void LoadTapAreaPositionConfig() override;
    bool ShowsTouches(bool isSecondRow, bool isForSecondRow) const override { return isSecondRow == isForSecondRow; }
    bool IsOpNoteSameWithPlayer() const override { return true; }
    float GetStartSpeed() const override;

    // --- What notes and fingers come to
    void OnBoxTriggerPrefectLine(BoxBase& note) override;
    void TruePressButton(bool isOpponent) override;
    void HandleTouchSuccessNote(BoxBase& note) override;
    void HandleMissNote(BoxBase& note) override;
    void HandleHoldEnd(BoxBase& note) override;
    void MissPressButton(int lane, bool isUpper) override;
    void updateScore(int value) override;
    void PreGameOver() override {}  // nobody can lose before the end

protected:
    Shared<SongPlayRecord> CreateMatchRecord(const Song& song, DifficultMode difficulty) const override;
    void StartIntroAnimations() override;
    void OnTapAreaChanged() override;
    Routine LoadCustomHealthBarRoutine(Ref<MapData> stage) override;
    void ApplyCustomTimeBar() override {}
    void FitStage(MapData& stage) override;
    void OnLevelLoaded() override;
    void OnScreenSizeChanged(float oldSize, float newSize) override;
    void ScrollNotes() override;
    void OnLateFrame() override;

    bool IsPointOnBox(Vector2 point, const BoxBase& note, bool includeTouched) const override;
    bool IsPointNearBox(Vector2 point, const BoxBase& note, bool includeTouched) const override;
    bool IsPressLine(float, float) const override { return true; }
    void HandleEmptyTap(Vector2 point, std::span<const Ref<BoxBase>> touched) override;
    bool GetTouchEffectDirection(const BoxBase& note) const override { return note.isNoteDownToUp; }

    void RecordFinishedGame() override;
    void GoToWinResult() override;

private:
    PlayerPlayRecord& PlayerOf(bool isUpper) const;
    const Ref<Character>& SingerOf(bool isUpper) const;
    void ShowJudgement(BonusTextState judgement, bool isUpper, int playerCombo);
    void CountMiss(int lane, bool isUpper);
    bool HasMissedNoteOnSide(bool isUpper) const;
    bool IsTimeToTurn() const;
    void RefreshHealthBar();
    TwoBopsterHealthBar& Bar() const;
};

}  // namespace game
