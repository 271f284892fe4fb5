#pragma once

#include "battle/GameController.h"
#include "meta/GameActivities.h"

namespace game {

// The activity, if it is of this kind and tells of the song that is played now. One that nobody has taken waits across
// scenes, and must not decide a later play.
template <class Activity>
Shared<Activity> OfRunningPlay(const Shared<IGameActivity>& activity) {
    const auto found = std::dynamic_pointer_cast<Activity>(activity);
    const GameController* play = GameController::THIS.Get();
    return found && play && found->matchRecorder == play->MatchRecorder() ? found : nullptr;
}

}  // namespace game
