#pragma once

#include <string>
#include <vector>

#include "meta/GameActivities.h"
#include "meta/filters/BaseAchievementFilter.h"
#include "meta/rewards/RewardData.h"

namespace game {

// What screens and notices show of an achievement. All texts are in the player's language.
class IAchievement {
public:
    virtual ~IAchievement() = default;
    virtual const std::string& Id() const = 0;
    virtual Shared<Sprite> Icon() const = 0;
    virtual Shared<Sprite> SecondaryIcon() const = 0;  // throws unless UseAvatarAchievementFilter
    virtual std::string Title() const = 0;
    virtual std::string Content() const = 0;
    virtual bool Collected() const = 0;
    virtual bool Evaluate(const IGameActivity& activity) = 0;  // true: with this activity, the player has reached it
    virtual AchievementProgress Progress() const = 0;          // of all filters together
    virtual bool UseAvatarAchievementFilter() const = 0;       // has the picture of its song or week, too
    virtual const std::vector<Shared<RewardData>>& Rewards() const = 0;
};

// A goal as designers write it. What the player has reached is stored under its id.
class BaseAchievement : public Asset, public IAchievement {
public:
    std::string id;
    std::string icon;  // a picture, only loaded where it is shown: all achievements are there for the whole run
    std::vector<Shared<RewardData>> rewards;
    bool usedSongOrWeekSprite = false;  // shows the picture of the first filter that is about a song or week
    std::string title, content;         // English; the filters fill in "~songName~", "~singer~", "~week~" and "~mode~"
    std::vector<std::string> contents;  // by the index of the language, where the table of texts doesn't do
    std::vector<Shared<BaseAchievementFilter>> filters;  // one activity has to meet them all

    const std::string& Id() const override { return id; }
    Shared<Sprite> Icon() const override;
    Shared<Sprite> SecondaryIcon() const override;
    std::string Title() const override;
    std::string Content() const override;
    bool Collected() const override;
    AchievementProgress Progress() const override;
    bool UseAvatarAchievementFilter() const override;
    const std::vector<Shared<RewardData>>& Rewards() const override { return rewards; }

    virtual bool Show() const = 0;  // in the list of achievements
    bool CanBeReached() const;      // else it is about a song or week that isn't there

protected:
    virtual std::vector<const IKeywordFilter*> KeyworkFilters() const;
    bool MeetsFilters(const IGameActivity& activity);  // asks all of them, so that each can count
    bool Reach(const IGameActivity& activity);         // the same, and remembers that the player has reached it

private:
    std::string WithKeywords(std::string text) const;
    const BaseAchievementFilter* AvatarFilter() const;
};

}  // namespace game
