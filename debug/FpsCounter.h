#pragma once

#include "battle/UpperRooms.h"
#include "engine/interface/Text.h"

namespace game {

// Shows the version and how many frames a second the game makes, unless the player has switched it off.
class FpsCounter : public Component, public IFpsCounter {
public:
    static inline Ref<FpsCounter> ins;  // the newest

    Ref<Text> _fpsText;
    float _hudRefreshRate = 1;  // seconds from one figure to the next, each of which stands for a single frame
    bool isCounting = true;
    double nextRefreshTime = 0;  // real time

    void ShowFPS(bool shown) override;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
};

}  // namespace game
