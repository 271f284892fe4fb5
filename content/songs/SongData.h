#pragma once

#include <memory>
#include <string>
#include <vector>

#include "content/songs/EventData.h"
#include "content/songs/Song.h"

namespace game {

// How the weeks of the story follow each other, by their ids.
struct WeekRelationship {
    std::string weekId;
    std::vector<std::string> nextWeeksId, previousWeeksId;
    std::vector<std::string> nextWeeksIdCanUnlock;  // those that finishing this one opens
};

// Weeks of one maker.
struct ModInfo {
    std::string modId, modName;
    Shared<Sprite> icon;
    std::vector<std::string> tags, listWeekId;
};

// What is shown of a week.
struct WeekInfo {
    int week = 0;
    std::string weekId, weekName;
    Shared<Sprite> iconMyPlayer, iconOP;
};

// A catalogue of songs: the one that comes with the game, a newer one that was downloaded, or that of an event.
class SongData : public Asset, public std::enable_shared_from_this<SongData> {
public:
    std::vector<Song> listSong;
    EventData eventData;
    std::vector<std::string> listNewSongsID, listHotSongsID;
    std::vector<WeekRelationship> weeksRelationships;
    std::vector<ModInfo> modInfos;
    std::string cloudSongDataUrl;  // where a newer one can be had; a remote value replaces it
    bool isOutdated = false;       // it serves only until a newer download is there; not stored

    // The songs for the lists of the game. They are those of the catalogue, not copies, and keep it alive.
    std::vector<Shared<Song>> Songs();
    std::vector<Shared<Song>> listSongOffline();  // those that can be played without a download

    std::string CloudSongDataUrl() const;
    std::string CloudSongDataAdsUrl() const;
    static std::string AbsoluteCachedSongDataAssetPath();
    static std::string AbsoluteCachedSongDataAdsAssetPath();
    static std::string ResourceCachedSongDataAssetPath();  // the same, within the data folder
    static std::string ResourceCachedSongDataAdsAssetPath();
    static bool IsExpired();  // the downloaded one is older than SONG_DATA_CACHE_HOURS, or there is none
    static bool IsSongDataAdsExpired();

    void ClearAllSongAssets() const;
};

}  // namespace game
