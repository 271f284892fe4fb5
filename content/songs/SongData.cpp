#include "content/songs/SongData.h"

#include "content/delivery/AssetDeliveryDownload.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Files.h"

namespace game {

std::vector<Shared<Song>> SongData::Songs() {
    std::vector<Shared<Song>> songs;
    songs.reserve(listSong.size());
    for (Song& song : listSong) songs.emplace_back(shared_from_this(), &song);
    return songs;
}

std::vector<Shared<Song>> SongData::listSongOffline() {
    std::vector<Shared<Song>> songs = Songs();
    std::erase_if(songs, [](const Shared<Song>& song) {
        const bool isHere = song->isIncludeInBuild || AssetDeliveryDownload::Instance().IsDownloaded(*song);
        return !isHere || song->IsHeldBack();
    });
    return songs;
}

std::string SongData::CloudSongDataUrl() const {
    return GameConstants::CLOUD_SONG_DATA_URL.empty() ? cloudSongDataUrl : GameConstants::CLOUD_SONG_DATA_URL;
}
std::string SongData::CloudSongDataAdsUrl() const {
    return GameConstants::CLOUD_SONG_DATA_ADS_URL.empty() ? cloudSongDataUrl : GameConstants::CLOUD_SONG_DATA_ADS_URL;
}

std::string SongData::AbsoluteCachedSongDataAssetPath() {
    return Files::DataFolder() + "/" + ResourceCachedSongDataAssetPath();
}
std::string SongData::AbsoluteCachedSongDataAdsAssetPath() {
    return Files::DataFolder() + "/" + ResourceCachedSongDataAdsAssetPath();
}
std::string SongData::ResourceCachedSongDataAssetPath() { return "Cached/SongData/cachedSongData"; }
std::string SongData::ResourceCachedSongDataAdsAssetPath() { return "Cached/SongDataAds/cachedSongDataAds"; }

bool SongData::IsExpired() { return ServiceRegistry::Instance().UserDataStorage().IsSongDataCacheExpired(); }
bool SongData::IsSongDataAdsExpired() {
    return ServiceRegistry::Instance().UserDataStorage().IsAdsSongDataCacheExpired();
}

void SongData::ClearAllSongAssets() const {
    for (const Song& song : listSong) song.ClearCachedAsset();
}

DESCRIBE(WeekRelationship, FIELDS(weekId, nextWeeksId, previousWeeksId, nextWeeksIdCanUnlock))
DESCRIBE(ModInfo, FIELDS(modId, modName, icon, tags, listWeekId))
DESCRIBE(SongData, BASE(Asset) FIELDS(listSong, eventData, listNewSongsID, listHotSongsID, weeksRelationships, modInfos,
                                      cloudSongDataUrl))

}  // namespace game
