#include "common/WayOut.h"

#include <utility>

#include "common/SceneController.h"
#include "engine/scenes/Scenes.h"
#include "ui/SceneLoading.h"
#include "ui/ToastManager.h"

namespace game {
namespace {

Ref<Object> leaving;  // the scene whose way out is taken; absent once the next one is open

Object& OpenScene() { return *Scenes::Roots().back(); }

// Nothing when that can't be done, which the player is told.
Shared<SceneLoad> BeginLoading(const std::string& scene) {
    const auto load = Scenes::LoadInBackground(scene);
    if (!load->IsDone()) return load;
    ToastManager::Tell("Failed");
    return nullptr;
}

}  // namespace

Shared<WayOut> TakeWayOut() { return IsLeaving() ? nullptr : std::make_shared<WayOut>(); }
bool IsLeaving() { return leaving == OpenScene(); }

WayOut::WayOut() : scene_(OpenScene()) { leaving = scene_; }

WayOut::~WayOut() {
    if (isOpen_ || !scene_) return;
    leaving = nullptr;
    Uncover();
}

void WayOut::Cover() {
    if (isCovered_) return;
    SceneLoading::Instance().StartLoading();
    isCovered_ = true;
}

void WayOut::Uncover() {
    if (std::exchange(isCovered_, false)) SceneLoading::Instance().EndLoading();
}

bool WayOut::Load(const std::string& scene) {
    const auto load = BeginLoading(scene);
    if (load) load->activate = false;
    return bool(load);
}

void WayOut::Open(const std::string& scene) {
    if (!scene_ || !BeginLoading(scene)) return;  // another scene may have come meanwhile
    SceneController::SetScreenOrientation(scene);
    isOpen_ = true;
}

}  // namespace game
