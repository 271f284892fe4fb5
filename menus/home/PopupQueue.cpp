#include "menus/home/PopupQueue.h"

#include <algorithm>

#include "common/WayOut.h"
#include "content/profile/PlayerSaveData.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/Scenes.h"
#include "engine/storage/Preferences.h"
#include "meta/rewards/RewardSystem.h"

namespace game {
namespace {

bool IsFirstRunWith(std::string_view scene) {
    const std::string key = Format("first-run-with-{0}", scene);
    const int run = PlayerSaveData::GetNumberTimePlayGame();
    if (!Preferences::Has(key)) Preferences::SetInt(key, run);
    return Preferences::GetInt(key) == run;
}

Routine ShowUntilClosed(Ref<Object> panel) {
    if (!panel) co_return;
    panel->SetActive(true);
    co_yield Until([=] { return !panel || !panel->IsActive(); });
}

}  // namespace

void PopupQueue::Join(PopupTurn turn, Object& panel) { Join(turn, ShowUntilClosed(panel)); }

void PopupQueue::Join(PopupTurn turn, Routine show) {
    if (ins_) ins_->waiting_.emplace(turn, std::move(show));
}

void PopupQueue::OnStart() { StartRoutine(OpenInTurn()); }

Routine PopupQueue::OpenInTurn() {
    co_yield NextFrame{};  // all that come with the screen have asked by then
    if (IsFirstRunWith(Scenes::ActiveName())) co_return;
    while (true) {
        co_yield Until([this] { return !waiting_.empty() && IsScreenFree(); });
        const Routine next = waiting_.extract(waiting_.begin()).mapped();
        co_yield next;
    }
}

bool PopupQueue::IsScreenFree() const {
    const auto isOpen = [](const Ref<Object>& panel) { return panel->IsActive(); };
    return !IsLeaving() && !RewardSystem::IsShowing() && std::ranges::none_of(panels, isOpen);
}

DESCRIBE(PopupQueue, BASE(Component) FIELDS(panels))

}  // namespace game
