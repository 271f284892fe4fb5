#include "menus/home/NoticeForceUpdateController.h"

#include <algorithm>
#include <ranges>

#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/services/Application.h"
#include "engine/web/Uri.h"
#include "menus/home/PopupQueue.h"

namespace game {
namespace {

bool HasClearedEnough() {
    const LevelController& level = *LevelController::ins;
    const int last = GameConstants::FORCE_UPDATE_WEEKS, all = static_cast<int>(level.weeksInfo.size());
    const int needed = last == -1 ? all : last + 1;
    return needed > 0 && needed <= all &&
           std::ranges::all_of(level.weeksInfo | std::views::take(needed), [&](const WeekInfo& week) {
               return level.IsWeekCompleted(GameMode::StoryMode, week.week);
           });
}

// Without a way to the new version, the player would be locked out for good.
bool LeadsSomewhere(const std::string& address) {
    const auto uri = Uri::Parse(address);
    return uri && uri->scheme.starts_with("http");
}

}  // namespace

void NoticeForceUpdateController::OnStart() {
    if (GameConstants::FORCE_UPDATE_ENABLED == 0 || !LeadsSomewhere(GameConstants::FORCE_UPDATE_URL)) return;
    if (HasClearedEnough()) PopupQueue::Join(PopupTurn::ForcedUpdate, *container);
}

void NoticeForceUpdateController::OnUpdateNow() { Application::OpenAddress(GameConstants::FORCE_UPDATE_URL); }

DESCRIBE(NoticeForceUpdateController, BASE(Component) FIELDS(container) HANDLERS(OnUpdateNow))

}  // namespace game
