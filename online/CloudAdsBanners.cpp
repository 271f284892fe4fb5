#include "online/CloudAdsBanners.h"

#include "core/GameConstants.h"
#include "engine/base/Log.h"
#include "engine/objects/Describe.h"

namespace game {

Shared<CloudAdsBanner> RawCloudAdsBanner::ToBanner() const {
    if (adsId == "home-banner") return std::make_shared<HomeAdsBanner>(*this);
    if (adsId == "home-fullscreen") return std::make_shared<FullscreenAdsBanner>(*this);
    if (adsId == "support") return std::make_shared<SupportAdsBanner>(*this);
    if (adsId == "force-update") return std::make_shared<ForceUpdateCloudBanner>(*this);
    return std::make_shared<EmptyBanner>();
}

std::vector<Shared<CloudAdsBanner>> CloudAdsBannerCollection::All() const {
    std::vector<Shared<CloudAdsBanner>> all;
    for (const RawCloudAdsBanner& banner : banners) all.push_back(banner.ToBanner());
    return all;
}

bool CloudAdsBannerCollection::Expired() const {
    if (savedDate.empty()) return false;
    const auto saved = Date::Parse(savedDate);
    if (!saved) {
        Log::Error("Invalid parse date");
        return true;
    }
    const double hours = Date::Now().HoursSince(*saved);
    Log::Info("Saved date: {0} hours ago {1} CLOUD ADS HOURS EXPIRED : {2}", savedDate, hours,
              GameConstants::CLOUD_BANNER_EXPIRE_HOURS);
    return hours < 0 || hours >= GameConstants::CLOUD_BANNER_EXPIRE_HOURS;  // below 0 when the clock was set back
}

DESCRIBE(RawCloudAdsBanner, FIELDS(id, adsId, text, url, bgUrl, imageUrl, gamePackageIds, gameVersion))
DESCRIBE(CloudAdsBannerCollection, FIELDS(banners, bannerOrders, savedDate))

}  // namespace game
