#pragma once

#include <string>
#include <vector>

#include "core/CommonUtils.h"
#include "engine/objects/Asset.h"
#include "online/CloudAdsBanner.h"

namespace game {

// A banner for something of our own, as the server sends it.
struct RawCloudAdsBanner {
    std::string id;
    std::string adsId;  // where it belongs: "home-banner", "support" …
    std::string text;   // may hold "\n" and the like
    std::string url;    // opened by a tap
    std::string bgUrl;
    std::string imageUrl;
    std::vector<std::string> gamePackageIds;
    std::string gameVersion;

    Shared<CloudAdsBanner> ToBanner() const;
};

// All banners, as the server sends them and as they are kept on the device.
struct CloudAdsBannerCollection {
    std::vector<RawCloudAdsBanner> banners;
    std::vector<std::string> bannerOrders;
    std::string savedDate = CommonUtils::DateText(Date::Now());

    virtual ~CloudAdsBannerCollection() = default;
    virtual bool Expired() const;  // it is time to ask the server again

    std::vector<Shared<CloudAdsBanner>> All() const;

    // Those for one place, such as HomeAdsBanner. What the player has tapped already comes last.
    template <class Kind>
    std::vector<Shared<CloudAdsBanner>> BannersOfKind() const {
        std::vector<Shared<CloudAdsBanner>> found, tapped;
        for (const Shared<CloudAdsBanner>& banner : All()) {
            if (dynamic_cast<const Kind*>(banner.get())) (banner->IsNew() ? found : tapped).push_back(banner);
        }
        found.insert(found.end(), tapped.begin(), tapped.end());
        return found;
    }
};

// Stands for banners that were never fetched.
struct EmptyCloudAdsBannerCollection : CloudAdsBannerCollection {
    bool Expired() const override { return true; }
};

}  // namespace game
