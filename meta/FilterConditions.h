#pragma once

#include "core/Game.h"
#include "engine/objects/Asset.h"
#include "meta/ActionEvent.h"

namespace game {

class BaseChallenge;
class SongPlayRecord;

// What the goals of achievements and challenges are judged by. The records are those of the game, not copies: they
// change while a song is played.
class IFilterCondition {
public:
    virtual ~IFilterCondition() = default;
};

// A song was played.
class MatchCondition : public IFilterCondition {
public:
    const Shared<SongPlayRecord> matchRecorder;

    explicit MatchCondition(Shared<SongPlayRecord> record) : matchRecorder(std::move(record)) {}
};

// A song is being played.
class PlayProgressCondition : public IFilterCondition {
public:
    const Shared<SongPlayRecord> matchRecorder;

    explicit PlayProgressCondition(Shared<SongPlayRecord> record) : matchRecorder(std::move(record)) {}
    static Shared<PlayProgressCondition> CreateEmpty();  // as before the first note, to describe a goal
};

// The goal of the challenge can't be reached any more.
class BrokenChallengeCondition : public IFilterCondition {
public:
    const Shared<SongPlayRecord> matchRecorder;
    const Shared<BaseChallenge> challenge;

    BrokenChallengeCondition(Shared<SongPlayRecord> record, Shared<BaseChallenge> broken)
        : matchRecorder(std::move(record)), challenge(std::move(broken)) {}
};

// The player did something that has a name.
class ActionEventCondition : public IFilterCondition {
public:
    const Shared<ActionEvent> actionEvent;

    explicit ActionEventCondition(Shared<ActionEvent> event) : actionEvent(std::move(event)) {}
};

}  // namespace game
