#pragma once

#include "battle/GameController.h"
#include "modes/gun/GunController.h"

namespace game {

// The player has a gun in place of fingers on targets: it hits what comes into its sight while a finger is down.
//
// The sight reaches a little ahead of the line, so who only keeps a finger down hits notes early, and never perfectly.
// That is for who presses, or moves onto a note, in its moment.
class ShottingGameController : public GameController {
public:
    Ref<Object> gunContainerTrans;  // the gun comes below it, at the lower edge of the screen
    Ref<Object> hint;               // shows how to aim, until the first finger comes down; may be absent
    float sightTolerance = 0.3f;    // by how much wider than a note the sight is, in units of the world; with the speed

    const Ref<GunController>& Gun() const { return gun_; }  // none before the stage is there

protected:
    void OnStart() override;
    float CalculateTapAreaPositionY() const override;
    void UpdateTapAreaPosition(float seconds) override;
    void OnMapReady(MapData& stage) override;
    void OnTapAreaChanged() override;
    void ApplyDifficultyConfig(DifficultMode difficulty) override;
    void OnLevelLoaded() override;

    void HandleTouch() override;
    // What targets show elsewhere, the gun does: it fires at each hit, and for as long as notes are held.
    void PlayTouchAnim(int lane, bool isSecondRow) override;
    void StartLoopTouchAnim(int lane, bool isSecondRow) override;
    void StopLoopTouchAnime(int lane, bool isSecondRow) override;

private:
    void LoadGun();
    void SettleOnLane();  // while the finger rests
    void AimByItself();   // while the game plays for the player
    void ShootNotes();
    void ReleaseHeldNotes();
    bool IsNoteInSight(const BoxBase& note) const;

    Ref<GunController> gun_;
    int heldNotes_ = 0;
};

}  // namespace game
