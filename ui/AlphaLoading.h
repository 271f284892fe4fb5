#pragma once

#include "engine/interface/Image.h"
#include "ui/LoadingOverlay.h"

namespace game {

// Dims the screen for a short wait inside a scene.
class AlphaLoading : public LoadingOverlay {
public:
    static AlphaLoading& Instance();

    void StartLoading(float seconds);  // fades in
    void EndLoading(float seconds);    // fades out and is gone: the next wait gets a new one

    float maxTimeDestroy = 999999;  // seconds after which it ends by itself
    Ref<Image> bg;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    float elapsed_ = 0;  // seconds since it was started

    static inline Ref<AlphaLoading> instance_;
};

}  // namespace game
