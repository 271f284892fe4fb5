#pragma once

#include <vector>

#include "engine/interface/Text.h"
#include "modes/gun/GunsConfig.h"

namespace game {

// Shows one gun after the other. The player takes another one for an advert, and keeps it until the next.
class SelectGunController : public Component {
public:
    Shared<GunsConfig> gunsConfig;
    Ref<Object> container;     // the guns are shown below it
    Ref<Object> btnSelectGun;  // takes the shown one
    Ref<Text> guideText;

    void Show();
    void Hide();
    void NextGun();
    void PrevGun();
    void SelectGun();

private:
    void LoadGuns();
    void ShowGun(int index);
    void OnGunAdWatched();

    std::vector<Ref<Object>> listGuns_;  // named by their ids
    bool isLoaded_ = false;
    int currentIndex_ = 0;
};

}  // namespace game
