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

}  // namespace game
