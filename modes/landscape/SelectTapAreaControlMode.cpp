#include "modes/landscape/SelectTapAreaControlMode.h"

#include "content/LevelController.h"
#include "engine/objects/Describe.h"

namespace game {

void SelectTapAreaControlMode::OnStart() { RefreshModeView(LevelController::ins->isSelectTapArea1); }

void SelectTapAreaControlMode::Show(GameLandscapeSongUI& row) {
    songUI_ = row;
    container->SetActive(true);
}

void SelectTapAreaControlMode::Hide() { container->SetActive(false); }

void SelectTapAreaControlMode::OnSelectControlMode1() { Choose(true); }
void SelectTapAreaControlMode::OnSelectControlMode2() { Choose(false); }

void SelectTapAreaControlMode::Choose(bool isFirst) {
    bool& isFirstChosen = LevelController::ins->isSelectTapArea1;
    if (isFirstChosen == isFirst) return;
    isFirstChosen = isFirst;
    RefreshModeView(isFirst);
}

void SelectTapAreaControlMode::OnPlaySong() {
    if (songUI_) songUI_->StartPlaySong();
}

void SelectTapAreaControlMode::RefreshModeView(bool isFirst) {
    constexpr Color white{1, 1, 1, 1}, green{0, 1, 28 / 255.0f, 1};
    for (const auto& arrow : {left1, down1, up1, right1}) arrow->color = isFirst ? white : disabledColor;
    for (const auto& arrow : {left2, down2, up2, right2}) arrow->color = isFirst ? disabledColor : white;
    imageButtonControl1->color = isFirst ? green : white;
    imageButtonControl2->color = isFirst ? white : green;
}

DESCRIBE(SelectTapAreaControlMode,
         BASE(Component) FIELDS(container, left1, down1, up1, right1, left2, down2, up2, right2, imageButtonControl1,
                                imageButtonControl2, disabledColor)
             HANDLERS(Hide, OnSelectControlMode1, OnSelectControlMode2, OnPlaySong))

}  // namespace game
