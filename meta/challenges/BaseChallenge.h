#pragma once

#include <memory>
#include <string>
#include <vector>

#include "meta/challenges/ChallengeAchievement.h"

namespace game {

// A place on the map of challenges, with its goals. Passing one of them opens the next challenges.
class BaseChallenge : public Asset, public std::enable_shared_from_this<BaseChallenge> {
public:
    std::string id;  // with that of a goal, the key of what is stored: "id_goal" must be the key of no other pair
    std::vector<Shared<ChallengeAchievement>> challengeAchievements;
    std::vector<Shared<BaseChallenge>> nextChallenges;  // from left to right

    bool CanPlay = false;  // one of the challenges before it is passed; the map finds out when it is built

    std::vector<Shared<BaseChallenge>> NextChallenges() const;  // those that are there
    bool HasNextChallenge() const { return !NextChallenges().empty(); }
    bool IsGotOver() const;  // by one goal
    bool LeadsOn() const;    // to the next ones: it is got over, or open and can't be played
    bool Locked() const { return !CanPlay && !IsGotOver(); }

    // The goal that is played next. DataTransaction keeps both until another one is.
    virtual void SetPlaying(Shared<ChallengeAchievement> achievement);
    virtual bool IsMatch(const IGameActivity& activity);        // that goal is reached; it is stored as passed
    virtual bool IsBroken(const SongPlayRecord& record) const;  // that goal can't be reached any more
};

class GeneralChallenge : public BaseChallenge {};

// Its goals can be played, but never passed by it.
class EmptyChallenge : public BaseChallenge {
public:
    bool IsMatch(const IGameActivity&) override { return false; }
};

class ChallengeRoadMap : public Asset {
public:
    Shared<BaseChallenge> start;
};

}  // namespace game
