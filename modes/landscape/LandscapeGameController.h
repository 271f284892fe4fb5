#pragma once

#include "battle/GameController.h"

namespace game {

// The battle on a wide screen, where two rows of targets stand beside each other. In the first, the lanes lie apart,
// two below each thumb; in the second they lie together, for a device on a table. The player has chosen one of them
// (LevelController::isSelectTapArea1); the opponent's notes come to the other.
//
// With isNoteDownToUp, the targets stand at the top, and buttons below the fingers: a TapAreaGroupButton.
class LandscapeGameController : public GameController {
public:
    std::vector<Ref<Object>> defaultBoxPos2;  // the lanes of the second row, as defaulBoxPos are those of the first

    const std::vector<Ref<Object>>& GetDefaultBoxPos(bool isNoteDownToUp, int side) const override;
    float GetTapHeight() const override;
    float CalculateTapAreaPositionY() const override;
    void LoadTapAreaPositionConfig() override;
    bool HasSecondTapArea() const override { return true; }
    void SetTapAreaTransparent() override;
    const std::vector<Ref<ImageAnimate>>& GetListTouchEffect() const override;
    bool ShowsTouches(bool isSecondRow, bool) const override { return isSecondRow != IsFirstRow(0); }

protected:
    void StartIntroAnimations() override;
    void OnTapAreaChanged() override;
    void OnScreenSizeChanged(float oldSize, float newSize) override;
    void FitStage(MapData& stage) override;
    int GetLanePress(float x, int side) const override;  // -1 beside them all
    bool IsPressLine(float x, float y) const override { return y <= 0 && GetLanePress(x, 0) >= 0; }

private:
    bool IsFirstRow(int side) const;  // 0 the player's
    void FollowThumbs();
    void PlaceTargets();
};

}  // namespace game
