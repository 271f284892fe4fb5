#pragma once

#include <string>

#include "core/Game.h"
#include "engine/objects/Asset.h"

namespace game {

// What the advertising network calls this game and the places of its adverts: assets/AndroidAdsData.xml.
class AdsData : public Asset {
public:
    std::string app_id;
    std::string banner_id;
    std::string full_video_id;
    std::string reward_video_id;
    std::string reward_full_id;
    std::string app_open_ad_id;

    // With the ids that GameConstants has now in place of its own. Without the file, all are empty.
    static const AdsData& Instance();
};

}  // namespace game
