#pragma once

#include <string_view>

#include "core/Game.h"
#include "engine/base/Date.h"

namespace game {

// When files were downloaded, by their addresses. See ServiceRegistry::CachedAssetStorage.
class IAssetCacheTimeStore {
public:
    virtual ~IAssetCacheTimeStore() = default;
    virtual bool IsCacheExpired(std::string_view url) const = 0;  // also when there was no download
    virtual void SetCacheTime(const Date& utcTime, std::string_view url) = 0;
};

}  // namespace game
