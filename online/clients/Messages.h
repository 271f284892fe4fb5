#pragma once

#include <string>

#include "core/Game.h"
#include "engine/services/Application.h"
#include "engine/services/Device.h"
#include "engine/web/Uri.h"

namespace game {

// A part of the messages: our server knows the game by this name on every system.
inline constexpr const char* messageOs = "android";

// What every request says that is about this device.
struct ExtendedRequest {
    std::string deviceId = Device::Id();
    std::string gamePackageId = Application::Id();
    std::string os = messageOs;

    WebFields Query() const { return {{"os", os}, {"deviceId", deviceId}, {"gamePackageId", gamePackageId}}; }
};

struct GeneralResponse {
    bool success = false;
};

}  // namespace game
