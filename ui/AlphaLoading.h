#pragma once

#include "engine/draw/Drawable.h"
#include "ui/LoadingOverlay.h"

namespace game {

// Dims the screen for a short wait inside a scene.
class AlphaLoading : public LoadingOverlay {
public:
    static AlphaLoading& Instance();

    void StartLoading(float seconds);  // fades in
    void StartChange(float seconds);   // the same, without a word: for what is over in a moment
    void EndLoading(float seconds);    // fades out and is gone, unless the next wait starts before

    class Wait;

    float maxTimeDestroy = 999999;  // seconds after which a wait ends by itself
    Ref<Drawable> bg;               // what fades; transparent at first
    Ref<Object> signs;              // that something is loaded

protected:
    void OnCreate() override;

private:
    Routine GiveUp();
    Routine Remove(float seconds);

    static inline Ref<AlphaLoading> instance_;
};

// Dims the screen as long as a routine holds this. So the wait also ends when a finger was already on the way back, and
// closes the screen that waits.
class AlphaLoading::Wait {
public:
    Wait() { overlay_->StartLoading(fadeTime); }
    ~Wait() {
        if (overlay_) overlay_->EndLoading(fadeTime);
    }
    Wait(const Wait&) = delete;
    Wait& operator=(const Wait&) = delete;

private:
    static constexpr float fadeTime = 0.5f;
    Ref<AlphaLoading> overlay_{Instance()};
};

}  // namespace game
