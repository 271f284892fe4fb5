#pragma once

#include <string>

#include "engine/base/Random.h"
#include "meta/FilterConditions.h"

namespace game {

// Something that the player did. GameActivityCenter hands it to those who react to it.
class IGameActivity {
public:
    virtual ~IGameActivity() = default;

    virtual const std::string& Id() const = 0;
    virtual Shared<IFilterCondition> GetCondition() const = 0;  // a new one, for goals to judge
    virtual bool DiscardIfUnhandled() const = 0;                // does not wait for a handler that comes later
};

class GameActivity : public IGameActivity {
public:
    const std::string& Id() const override { return id_; }
    bool DiscardIfUnhandled() const override { return false; }

private:
    const std::string id_ = Random::Guid();
};

// A named action was fired.
class ActionEventActivity : public GameActivity {
public:
    const Shared<ActionEvent> actionEvent;

    explicit ActionEventActivity(Shared<ActionEvent> event) : actionEvent(std::move(event)) {}
    Shared<IFilterCondition> GetCondition() const override {
        return std::make_shared<ActionEventCondition>(actionEvent);
    }
};

// The record of a running play has changed.
class PlayProgressActivity : public GameActivity {
public:
    const Shared<SongPlayRecord> matchRecorder;

    explicit PlayProgressActivity(Shared<SongPlayRecord> record) : matchRecorder(std::move(record)) {}
    Shared<IFilterCondition> GetCondition() const override {
        return std::make_shared<PlayProgressCondition>(matchRecorder);
    }
};

// The running play can't reach the goal of its challenge any more.
class ChallengeBrokenActivity : public GameActivity {
public:
    const Shared<BaseChallenge> challenge;
    const Shared<SongPlayRecord> matchRecorder;

    ChallengeBrokenActivity(Shared<BaseChallenge> broken, Shared<SongPlayRecord> record)
        : challenge(std::move(broken)), matchRecorder(std::move(record)) {}
    Shared<IFilterCondition> GetCondition() const override {
        return std::make_shared<BrokenChallengeCondition>(matchRecorder, challenge);
    }
};

// A song was played to its end.
class FinishedGameActivity : public GameActivity {
public:
    const Shared<SongPlayRecord> matchRecorder;

    explicit FinishedGameActivity(Shared<SongPlayRecord> record) : matchRecorder(std::move(record)) {}
    Shared<IFilterCondition> GetCondition() const override { return std::make_shared<MatchCondition>(matchRecorder); }
};

// A play was lost.
class LostGameActivity : public GameActivity {
public:
    const Shared<SongPlayRecord> matchRecorder;

    explicit LostGameActivity(Shared<SongPlayRecord> record) : matchRecorder(std::move(record)) {}
    Shared<IFilterCondition> GetCondition() const override { return std::make_shared<MatchCondition>(matchRecorder); }
    bool DiscardIfUnhandled() const override { return true; }
};

}  // namespace game
