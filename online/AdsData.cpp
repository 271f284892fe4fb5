#include "online/AdsData.h"

#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"

namespace game {

const AdsData& AdsData::Instance() {
    AdsData& data = *Resources::Once([] {
        auto file = Resources::Load<AdsData>("AndroidAdsData");
        if (!file) file = std::make_shared<AdsData>();
        return file;
    });
    const auto replace = [](std::string& id, const std::string& remote) {
        if (!remote.empty()) id = remote;
    };
    replace(data.banner_id, GameConstants::AD_UNIT_BANNER);
    replace(data.full_video_id, GameConstants::AD_UNIT_INTERSTITIAL);
    replace(data.reward_video_id, GameConstants::AD_UNIT_REWARDED);
    replace(data.reward_full_id, GameConstants::AD_UNIT_REWARDED_INTERSTITIAL);
    replace(data.app_open_ad_id, GameConstants::AD_UNIT_APP_OPEN);
    return data;
}

DESCRIBE(AdsData, BASE(Asset) FIELDS(app_id, banner_id, full_video_id, reward_video_id, reward_full_id, app_open_ad_id))

}  // namespace game
