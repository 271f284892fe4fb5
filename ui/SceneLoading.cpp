#include "ui/SceneLoading.h"

#include "core/RandomUtils.h"
#include "engine/base/Log.h"
#include "engine/draw/Picture.h"
#include "engine/input/Input.h"
#include "engine/objects/Describe.h"
#include "ui/InstantiateResource.h"

namespace game {

SceneLoading& SceneLoading::Instance() {
    if (!instance_) InstantiateResource<SceneLoading>("SceneLoadingCanvas").object().KeepAcrossScenes();
    return *instance_;
}

void SceneLoading::StartLoading() {
    StopAllRoutines();   // the end of the last load must not uncover this one
    Input::CancelAll();  // another finger may be on a button below
    StartCounting();
    SetShown(true);
    if (loadingImage && !loadingSprites.empty()) {
        loadingImage->sprite = RandomUtils::PickRandom(loadingSprites, 1).front();
    }
}

void SceneLoading::EndLoading() {
    if (!bg->IsActive()) return;  // what hides it now would hide the next one as soon as it is shown
    EndCounting();
    StartRoutine(HideRoutine());
}

Routine SceneLoading::HideRoutine() {
    co_yield Picture::UntilWhole();
    Picture::SetCovered(false);
    if (onHide.IsSet()) {
        onHide.Raise();
        Log::Info("On hide sceneloading");
    }
    co_yield RealSeconds(animTime);  // also over a paused play
    SetShown(false);
}

void SceneLoading::SetShown(bool shown) {
    bg->SetActive(shown);
    content->SetActive(shown);
    Picture::SetCovered(shown);
}

void SceneLoading::OnCreate() {
    LoadingOverlay::OnCreate();
    if (!instance_) instance_ = this;
    Picture::SetCovered(IsShown());
}

DESCRIBE(SceneLoading, BASE(LoadingOverlay) FIELDS(onHide, animTime, bg, content, loadingImage, loadingSprites))

}  // namespace game
