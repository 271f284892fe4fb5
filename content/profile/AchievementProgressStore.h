#pragma once

#include <string>
#include <vector>

#include "core/Game.h"

namespace game {

// How far the player is with achievements. See ServiceRegistry::AchievementStorage.
class IAchievementProgressStore {
public:
    virtual ~IAchievementProgressStore() = default;

    // The songs of a week whose last play missed no note. All achievements share these lists, whatever their id.
    virtual std::vector<std::string> GetNoMissedSongs(const std::string& achievementId, int week) const = 0;
    virtual std::vector<std::string> AddNoMissedSong(const std::string& achievementId, int week,
                                                     const std::string& songId) = 0;  // the new list
    virtual void RemoveNoMissedSong(const std::string& achievementId, int week, const std::string& songId) = 0;

    virtual int GetCounter(const std::string& achievementId) const = 0;
    virtual void IncrementCounter(const std::string& achievementId) = 0;

    virtual void SetCollected(const std::string& achievementId) = 0;  // and reports it to analytics
    virtual bool IsCollected(const std::string& achievementId) const = 0;
};

}  // namespace game
