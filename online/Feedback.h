#pragma once

#include <string>

#include "core/Game.h"
#include "engine/services/Application.h"
#include "engine/services/Device.h"

namespace game {

enum class FeedbackType { Others, Bug, NewFeature };

// What a player wants to tell the makers. It says by itself which device and which game it comes from.
struct Feedback {
    std::string userId = Device::Id();
    FeedbackType type = FeedbackType::Others;
    std::string gamePackageId = Application::Id();
    std::string email;  // for an answer
    std::string content;
};

}  // namespace game
