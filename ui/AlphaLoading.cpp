#include "ui/AlphaLoading.h"

#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"
#include "ui/InstantiateResource.h"

namespace game {

AlphaLoading& AlphaLoading::Instance() {
    if (!instance_) InstantiateResource<AlphaLoading>("AlphaLoadingCanvas").object().KeepAcrossScenes();
    return *instance_;
}

void AlphaLoading::StartLoading(float seconds) {
    StopAllRoutines();  // the end of the last wait must not take this one away
    StartCounting();
    signs->SetActive(true);
    Tweens::Kill(bg);
    Fade(bg, 1, seconds).InRealTime();
    StartRoutine(GiveUp());
}

void AlphaLoading::StartChange(float seconds) {
    StartLoading(seconds);
    signs->SetActive(false);
}

void AlphaLoading::EndLoading(float seconds) {
    EndCounting();
    Tweens::Kill(bg);
    Fade(bg, 0, seconds).InRealTime();
    StartRoutine(Remove(seconds));
}

// Both in real time: while this is there, the player can't touch anything, also not what ends a pause.
Routine AlphaLoading::GiveUp() {
    co_yield RealSeconds(maxTimeDestroy);
    EndLoading(0.5f);
}
Routine AlphaLoading::Remove(float seconds) {
    co_yield RealSeconds(seconds);
    object().Destroy();
}

void AlphaLoading::OnCreate() {
    LoadingOverlay::OnCreate();
    if (instance_) return object().Destroy();
    instance_ = this;
}

DESCRIBE(AlphaLoading, BASE(LoadingOverlay) FIELDS(maxTimeDestroy, bg, signs))

}  // namespace game
