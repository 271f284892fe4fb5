#include "meta/GameActivityCenter.h"

#include <algorithm>

#include "engine/objects/Describe.h"

namespace game {
namespace {

// Finds what has the same id.
auto Same(const auto& wanted) {
    return [&wanted](const auto& each) { return each->Id() == wanted.Id(); };
}

bool Handles(const IGameActivityHandler& handler, const IGameActivity& activity) {
    return std::ranges::count(handler.HandledActivities(), std::type_index(typeid(activity))) > 0;
}

}  // namespace

void GameActivityCenter::Register(IGameActivityHandler& handler) {
    if (std::ranges::none_of(handlers_, Same(handler))) handlers_.push_back(&handler);
}

void GameActivityCenter::Unregister(IGameActivityHandler& handler) { std::erase_if(handlers_, Same(handler)); }

void GameActivityCenter::PushActivity(Shared<IGameActivity> activity) {
    if (std::ranges::none_of(activities_, Same(*activity))) activities_.push_back(std::move(activity));
}

void GameActivityCenter::OnFrame() {
    if (handlers_.empty()) return;
    const auto due = activities_;  // handlers may push more, for the next frame
    std::vector<Shared<IGameActivity>> usedUp;
    for (const auto& activity : due) {
        if (HandOut(activity)) usedUp.push_back(activity);
    }
    // Only now, so that a handler can't push one of them again.
    std::erase_if(activities_, [&](const auto& activity) { return std::ranges::count(usedUp, activity) > 0; });
}

// Whether the activity is used up.
bool GameActivityCenter::HandOut(const Shared<IGameActivity>& activity) {
    std::vector<IGameActivityHandler*> receivers;
    std::ranges::copy_if(handlers_, std::back_inserter(receivers),
                         [&](const auto* handler) { return Handles(*handler, *activity); });
    for (IGameActivityHandler* receiver : receivers) {
        if (std::ranges::count(handlers_, receiver) == 0) continue;  // gone through an earlier one
        try {
            receiver->Handle(activity);
        } catch (const std::exception& error) {
            Log::Exception("An activity was not handled to its end", error);
        }
    }
    return !receivers.empty() || activity->DiscardIfUnhandled();
}

DESCRIBE(GameActivityCenter, BASE(Component))

}  // namespace game
