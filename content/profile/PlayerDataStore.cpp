/*
 * Stores the player's choices, name, open weeks and download times as single entries in the
 * preferences. The named getters in the interface, such as the one for the map, all end in
 * GetInUseId with a prefix and a default. Week counts have the current event in their key, and
 * download times go through one common age check. Nothing is cached in memory here, so a change
 * shows at the next read.
 */
#include "content/profile/PlayerDataStore.h"

#include "content/LevelController.h"
#include "content/profile/ServiceRegistry.h"
#include "core/GameConstants.h"
#include "core/storage/PrefsStore.h"

namespace game {
namespace {

class PlayerDataStore : public IPlayerDataStore, PrefsStore {
public:
    std::string GetInUseId(std::string_view kind, std::string_view byDefault) const override {
        return GetText(InUseKey(kind), std::string(byDefault));
    }
    // The id is stored as it comes, without a check that such an item exists.
    void SetInUseId(std::string_view kind, std::string_view id) override { SetValue(InUseKey(kind), std::string(id)); }
    void ClearInUseId(std::string_view kind) override { DeleteValue(InUseKey(kind)); }

    std::string GetPlayerName() const override { return GetText("PlayerNameKey", DEFAULT_NAME); }
    void SetPlayerName(const std::string& name) override { SetValue("PlayerNameKey", name); }

    // The key is built anew at each call, so after a change of event this reads the count of the
    // new event, 0 if there is none yet. The count of the former event stays stored.
    int GetStoryWeekUnlock() const override { return GetValue(StoryWeekKey(), 0); }
    void SetStoryWeekUnlock(int week) override { SetValue(StoryWeekKey(), week); }
    int GetNoteUpWeekUnlock() const override { return GetValue(NoteUpWeekKey(), 0); }
    void SetNoteUpWeekUnlock(int week) override { SetValue(NoteUpWeekKey(), week); }

    bool IsSongDataCacheExpired() const override {
        return IsOlder("CachedSongDataKey", GameConstants::SONG_DATA_CACHE_HOURS);
    }
    void SetSongDataCacheTime(const Date& time) override { SetTime("CachedSongDataKey", time); }
    bool IsAdsSongDataCacheExpired() const override {
        return IsOlder("CachedSongDataAdsKey", GameConstants::SONG_DATA_ADS_CACHE_HOURS);
    }
    void SetAdsSongDataCacheTime(const Date& time) override { SetTime("CachedSongDataAdsKey", time); }
    bool IsSongAssetExpired(const std::string& songId) const override {
        return IsOlder("SongAssetKey_" + songId, GameConstants::CACHED_ITEM_HOURS);
    }
    void SetSongAssetTime(const std::string& songId, const Date& time) override {
        SetTime("SongAssetKey_" + songId, time);
    }
    void ClearSongAssetTime(const std::string& songId) override { DeleteValue("SongAssetKey_" + songId); }

private:
    // Takes the default as a std::string, so that literals such as DEFAULT_NAME are read as text
    // and not as pointers.
    std::string GetText(const std::string& key, const std::string& otherwise) const { return GetValue(key, otherwise); }
    bool IsOlder(const std::string& key, int hours) const {
        const auto time = GetTime(key);
        // A missing time becomes -1 and so falls under the same test as a clock that was set back:
        // both are expired. With a limit of 24 hours, an age of 24 is still good and 24.5 is not.
        // Date::Now() is local, so the stored times have to be local too.
        const double age = time ? Date::Now().HoursSince(*time) : -1;
        return age < 0 || age > hours;  // below 0 when the player has set the clock back
    }

    // The player's own character has an empty prefix and gets the bare "InUseCharacter"; the map
    // gets "MAP-InUseCharacter".
    static std::string InUseKey(std::string_view kind) { return std::string(kind) + "InUseCharacter"; }
    // LevelController::ins has to exist before weeks are read or written.
    static std::string StoryWeekKey() { return LevelController::ins->eventId + "current-week-unlock"; }
    static std::string NoteUpWeekKey() { return "current-week-unlock_" + LevelController::ins->eventId + "note-up"; }
};

}  // namespace

IPlayerDataStore& ServiceRegistry::UserDataStorage() {
    static PlayerDataStore store;
    return store;
}

}  // namespace game
