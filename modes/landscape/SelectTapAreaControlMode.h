#pragma once

#include "engine/interface/Image.h"
#include "modes/landscape/GameLandscapeSongUI.h"

namespace game {

// Asks before a landscape song how the player holds the phone, which decides the row of targets that is theirs. The
// answer is LevelController::isSelectTapArea1, and stands until the game is closed.
class SelectTapAreaControlMode : public Component {
public:
    static inline Ref<SelectTapAreaControlMode> ins;  // in scenes that have one

    void Show(GameLandscapeSongUI& row);  // that wants to know
    void Hide();

    // --- What its buttons call
    void OnSelectControlMode1();
    void OnSelectControlMode2();
    void OnPlaySong();

    // --- What it is made of
    Ref<Object> container;                 // all that is seen; the popup itself stays active
    Ref<Image> left1, down1, up1, right1;  // the arrows in the picture of the first answer,
    Ref<Image> left2, down2, up2, right2;  // and in that of the second
    Ref<Image> imageButtonControl1, imageButtonControl2;
    Color disabledColor{82 / 255.0f, 80 / 255.0f, 80 / 255.0f, 1};  // of the arrows that aren't chosen

protected:
    void OnCreate() override { ins = this; }
    void OnStart() override;

private:
    void Choose(bool isFirst);
    void RefreshModeView(bool isFirst);

    Ref<GameLandscapeSongUI> songUI_;
};

}  // namespace game
