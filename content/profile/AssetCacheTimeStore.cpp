/*
 * Remembers in the preferences when a file was downloaded, one UTC time for each address, and
 * tells from it whether the file is due to be fetched again. Reading and writing build the key
 * with the same helper, so a time stored for an address is found again by that address.
 */
#include "content/profile/AssetCacheTimeStore.h"

#include "content/profile/ServiceRegistry.h"
#include "core/CommonUtils.h"
#include "core/GameConstants.h"
#include "core/storage/PrefsStore.h"

namespace game {
namespace {

class AssetCacheTimeStore : public IAssetCacheTimeStore, PrefsStore {
public:
    bool IsCacheExpired(std::string_view url) const override {
        const auto time = GetTime(Key(url));
        if (!time) return true;
        // Both sides of this difference have to be UTC, so callers of SetCacheTime pass UTC as
        // well. A file that is exactly SONG_DATA_CACHE_HOURS old still counts as fresh.
        const double hours = Date::UtcNow().HoursSince(*time);
        Log::Info("Cache asset time: {0}, {1}", GetValue<std::string>(Key(url), ""), hours);
        return hours < 0 || hours > GameConstants::SONG_DATA_CACHE_HOURS;  // below 0 when the clock was set back
    }
    void SetCacheTime(const Date& utcTime, std::string_view url) override { SetTime(Key(url), utcTime); }

private:
    static std::string Key(std::string_view url) {
        return "CachedAssetDataKey/" + CommonUtils::KeepNameCharacters(url);
    }
};

}  // namespace

IAssetCacheTimeStore& ServiceRegistry::CachedAssetStorage() {
    static AssetCacheTimeStore store;
    return store;
}

}  // namespace game
