#include "ui/AlphaLoading.h"

#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"
#include "ui/InstantiateResource.h"

namespace game {

AlphaLoading& AlphaLoading::Instance() {
    if (!instance_) InstantiateResource<AlphaLoading>("AlphaLoadingCanvas").object().KeepAcrossScenes();
    return *instance_;
}

void AlphaLoading::StartLoading(float seconds) {
    ShowPercent();
    elapsed_ = 0;
    Tweens::Kill(bg);
    bg->color.a = 0;
    Fade(bg, 1, seconds);
}

void AlphaLoading::EndLoading(float seconds) {
    percent = 100;
    Tweens::Kill(bg);
    Fade(bg, 0, seconds);
    object().Destroy(seconds);
}

void AlphaLoading::OnCreate() {
    LoadingOverlay::OnCreate();
    if (instance_) return object().Destroy();
    instance_ = this;
}

void AlphaLoading::OnFrame() {
    LoadingOverlay::OnFrame();
    const bool wasInTime = elapsed_ <= maxTimeDestroy;
    elapsed_ += Time::Delta();
    if (wasInTime && elapsed_ > maxTimeDestroy) EndLoading(0.5f);
}

DESCRIBE(AlphaLoading, BASE(LoadingOverlay) FIELDS(maxTimeDestroy, bg))

}  // namespace game
