#pragma once

#include <string>
#include <vector>

#include "core/GameMode.h"
#include "engine/base/Date.h"

namespace game {

// How a play goes, and what was played. There is one for each play; goals, activities and the result screen all hold
// it.
class SongPlayRecord {
public:
    std::string songId;
    int week = 0;
    std::string weekId;
    DifficultMode difficulty = DifficultMode::normal;
    bool isClearWeek = false;  // with this song, its week is complete
    bool isTryWeek = false;
    bool isWin = true;

    int score = 0;
    int perfectCount = 0, goodCount = 0, coolCount = 0;
    int missCount = 0;
    float accuracy = 0;  // percent
    int topPercent = 0;  // 1 is the best
    Date date;           // when it was last brought up to date

    virtual ~SongPlayRecord() = default;

    virtual GameMode gameMode() const { return gameMode_; }
    void SetGameMode(GameMode mode) { gameMode_ = mode; }

    void AddPressedLane(int lane);  // counts once
    int PressedLaneCount() const { return static_cast<int>(pressedLanes_.size()); }
    const std::vector<int>& pressedLanes() const { return pressedLanes_; }  // in the order of their first touch

    std::string ToString() const;  // for the log

private:
    GameMode gameMode_ = GameMode::FreePlay;
    std::vector<int> pressedLanes_;
};

// Of a play for two.
class TwoBopsterSongPlayRecord : public SongPlayRecord {
public:
    GameMode gameMode() const override { return GameMode::TwoBopster; }
};

}  // namespace game
