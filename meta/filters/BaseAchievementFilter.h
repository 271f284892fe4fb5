#pragma once

#include <string>

#include "engine/draw/Sprite.h"
#include "engine/objects/Asset.h"
#include "meta/FilterConditions.h"
#include "meta/SongPlayRecord.h"

namespace game {

// How far the player is with a goal. A target of 0: nothing is counted.
struct AchievementProgress {
    int Current = 0;
    int Target = 0;

    static AchievementProgress Zero() { return {}; }
};

// One condition of a goal. Designers put goals together from these, in the files of achievements and challenges:
//
//     <filters>
//         <SongFilter targetSpecificSong="true" songId="last-tram"/>
//         <MissFilter totalMiss="5"/>
//     </filters>
class IAchievementFilter {
public:
    virtual ~IAchievementFilter() = default;
    // A condition of a kind that the filter doesn't judge, or none, is no match. Filters that count do it here: ask
    // each of them once for each activity, also when an earlier one has failed.
    virtual bool IsMatch(const IFilterCondition* condition) = 0;
    virtual AchievementProgress Progress() const = 0;
};

// Can tell how a play stands against it.
class IResultFilter {
public:
    virtual ~IResultFilter() = default;
    virtual bool IsBroken(const SongPlayRecord& record) const = 0;  // however the play goes on, it is not met any more
    // A line in the colour of the outcome: of a running play, and of one that has ended.
    virtual std::string DescribeResult(const SongPlayRecord& record) const = 0;
    virtual std::string DescribeEventResult(const MatchCondition& condition) = 0;
};

// Fills in what titles and contents leave open, such as "~songName~".
class IKeywordFilter {
public:
    virtual ~IKeywordFilter() = default;
    virtual std::string ApplyKeywords(std::string text) const = 0;
};

// Is about a song or a week, which has a picture.
class IAvatarFilter {
public:
    virtual ~IAvatarFilter() = default;
    virtual Shared<Sprite> Icon() const = 0;  // nothing when there is none
};

class BaseAchievementFilter : public Asset, public IAchievementFilter {
public:
    std::string achievementId;  // whose filter it is right now; the achievement sets it before each call

    AchievementProgress Progress() const override { return AchievementProgress::Zero(); }
    virtual std::string Description() const = 0;    // the goal, in the player's language
    virtual bool CanBeMet() const { return true; }  // else the song or week that it is about isn't there
    virtual bool IsAvatarAchievementFilter() const { return dynamic_cast<const IAvatarFilter*>(this) != nullptr; }
};

// The record of a play that has ended; nothing for any other condition.
const SongPlayRecord* PlayedRecord(const IFilterCondition* condition);

}  // namespace game
