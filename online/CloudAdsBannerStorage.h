#pragma once

#include <string>

#include "engine/objects/Asset.h"
#include "online/CloudAdsBanners.h"

namespace game {

// The banners that were fetched last, and which of them the player has tapped. See ServiceRegistry::BannerStorage.
class ICloudAdsBannerStorage {
public:
    virtual ~ICloudAdsBannerStorage() = default;
    virtual void MarkClicked(const std::string& bannerId) = 0;
    virtual bool IsClicked(const std::string& bannerId) const = 0;
    virtual Shared<CloudAdsBannerCollection> LoadCollection() const = 0;  // an expired one when there is none
    virtual void SaveCollection(const CloudAdsBannerCollection& collection) = 0;
};

}  // namespace game
