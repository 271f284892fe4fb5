#pragma once

#include <functional>
#include <optional>
#include <string>

#include "core/Game.h"
#include "engine/storage/Json.h"
#include "online/BannerData.h"

namespace game {

// The questions for the hosted service, see GSRestAPI.
class GSHelper {
public:
    static Json GetRequestBaseData();  // what every question begins as

    // The announcements for a game. The callback comes once, with nothing when none can be had; never while
    // ApplicationClient::SendsMessages is false.
    static void RQGetAdsData(const std::string& gameId, const std::string& adsId,
                             std::function<void(const std::optional<BannerDataList>&)> callback);
};

}  // namespace game
