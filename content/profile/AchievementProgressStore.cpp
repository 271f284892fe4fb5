#include "content/profile/AchievementProgressStore.h"

#include <algorithm>

#include "content/profile/ServiceRegistry.h"
#include "core/analytics/GameEventTrackers.h"
#include "core/storage/PrefsStore.h"
#include "engine/base/Text.h"

namespace game {
namespace {

class AchievementProgressStore : public IAchievementProgressStore, PrefsStore {
public:
    std::vector<std::string> GetNoMissedSongs(const std::string&, int week) const override {
        std::vector<std::string> songs = Split(GetValue<std::string>(WeekKey(week), ""), ',');
        std::erase(songs, "");
        return songs;
    }
    std::vector<std::string> AddNoMissedSong(const std::string& achievementId, int week,
                                             const std::string& songId) override {
        std::vector<std::string> songs = GetNoMissedSongs(achievementId, week);
        if (songId.empty()) return songs;
        if (std::ranges::find(songs, songId) == songs.end()) songs.push_back(songId);
        SetValue(WeekKey(week), Join(songs, ','));
        return songs;
    }
    void RemoveNoMissedSong(const std::string& achievementId, int week, const std::string& songId) override {
        if (songId.empty()) return;
        std::vector<std::string> songs = GetNoMissedSongs(achievementId, week);
        std::erase(songs, songId);
        SetValue(WeekKey(week), Join(songs, ','));
    }

    int GetCounter(const std::string& achievementId) const override { return GetValue(CounterKey(achievementId), 0); }
    void IncrementCounter(const std::string& achievementId) override {
        SetValue(CounterKey(achievementId), GetCounter(achievementId) + 1);
    }

    void SetCollected(const std::string& achievementId) override {
        SetValue(CollectedKey(achievementId), 1);
        GameEventTrackers::Instance().customGameEvent.OnCollectedAchievement(achievementId);
    }
    bool IsCollected(const std::string& achievementId) const override {
        return GetValue(CollectedKey(achievementId), 0) == 1;
    }

private:
    static std::string WeekKey(int week) { return Format("NoMissedSongsInWeekKey_{0}", week); }
    static std::string CounterKey(const std::string& achievementId) { return "AchievementCounterKey_" + achievementId; }
    static std::string CollectedKey(const std::string& achievementId) {
        return "AchievementStorage_Collected_" + achievementId;
    }
};

}  // namespace

IAchievementProgressStore& ServiceRegistry::AchievementStorage() {
    static AchievementProgressStore store;
    return store;
}

}  // namespace game
