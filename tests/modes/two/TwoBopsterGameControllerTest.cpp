#include "modes/two/TwoBopsterGameController.h"

#include "engine/input/Input.h"
#include "tests/HeardPlay.h"

using namespace game;

namespace {

struct Written {
    float start;
    int lane;
    bool isUpper = false;
    float length = 0;
};

class TwoPlayers : public WholePlay {
protected:
    void Open(const std::vector<Written>& chart) {
        Start(GameMode::TwoBopster);
        LevelData& level = *play->musicController->levelData;
        level.boxes.clear();
        for (const Written& written : chart) {
            BoxBaseData note;
            note.note_id = written.lane;
            note.start_time = written.start;
            note.length = written.length;
            note.mustHitSection = !written.isUpper;
            level.boxes.push_back(note);
        }
        level.numNote = static_cast<int>(chart.size());
    }
    TwoPlayerMatch& Match() const { return *static_cast<TwoBopsterGameController&>(*play).match; }
    PlayerPlayRecord& Lower() const { return Match().firstPlayer; }
    PlayerPlayRecord& Upper() const { return Match().secondPlayer; }

    void PlayUntil(float time) {
        StepUntil([&] { return play->musicController->GetCurrentTimePlay() >= time; });
    }
    void Tap(int lane, float y) {
        const float x = play->defaulBoxPos[static_cast<std::size_t>(lane)]->WorldPosition().x;
        const Vector2 place = play->mainCamera->WorldToScreen({x, y, 0});
        constexpr int finger = 9;
        Input::FeedTouch(finger, TouchPhase::Began, place);
        game.Step();
        Input::FeedTouch(finger, TouchPhase::Ended, place);
        game.Step();
    }
};

TEST_F(TwoPlayers, FourFingersAtOnceEachPlayForTheirOwner) {
    std::vector<Written> chart;
    for (const float time : {1.0f, 1.5f, 2.0f}) {
        for (const bool isUpper : {false, true}) {
            chart.push_back({time, 0, isUpper});
            chart.push_back({time, 2, isUpper});
        }
    }
    for (const bool isUpper : {false, true}) chart.push_back({3, 1, isUpper, 1});
    Open(chart);
    PlayUntil(5);
    for (const PlayerPlayRecord* player : {&Lower(), &Upper()}) {
        EXPECT_EQ(player->perfectCount, 7) << player->shortName;
        EXPECT_EQ(player->combo, 7) << player->shortName;
        EXPECT_EQ(player->missCount, 0) << player->shortName;
    }
}

TEST_F(TwoPlayers, WhatOneHoldsPaysForNoWrongTapsOfTheOther) {
    Open({{1, 0, true, 3}});
    PlayUntil(2);
    Tap(0, -3);
    EXPECT_EQ(Lower().missCount, 1);
    EXPECT_EQ(Upper().missCount, 0);
    Tap(3, 3);
    EXPECT_EQ(Upper().missCount, 0) << "as in every play, who holds a note can drum on the others";
}

TEST_F(TwoPlayers, ANoteLetPassCountsOnce) {
    Open({{1, 0}, {30, 0}});
    fingers->plan = [](const BoxBase&) { return Fingers::Hit{.never = true}; };
    int notes = 0;
    StepUntil([&] { return Lower().missCount == 1; });
    Tap(2, -3);
    play->notes.ForEach([&](const BoxBase&) { ++notes; });
    EXPECT_EQ(notes, 1) << "it is still there";
    EXPECT_EQ(Lower().missCount, 1);
    StepUntil([&] { return play->notes.PoolOf("", false).usingObjects.empty(); });
    Tap(2, -3);
    EXPECT_EQ(Lower().missCount, 2);
    EXPECT_EQ(Upper().missCount, 0);
    EXPECT_TRUE(play->isPlaying());
}

TEST_F(TwoPlayers, WhoStopsTheSongHasTappedBesideNoNote) {
    Open({{1, 0, true}, {30, 0}});
    PlayUntil(2);
    Input::FeedKey("Escape", true);  // its finger presses the button
    StepUntil([&] { return play->gameState == GameState::PAUSE; });
    EXPECT_EQ(Upper().missCount, 0);
    EXPECT_EQ(Upper().combo, 1);
}

TEST_F(TwoPlayers, TheLowerOneIsP1WhoeverSings) {
    Start(GameMode::TwoBopster);
    LevelController::ins->isSelectPlayer1 = false;
    game.Open("GameTwoBopster");
    play = GameController::THIS;
    StepUntil([&] { return play->isPlaying(); });
    EXPECT_EQ(Match().firstPlayer.shortName, "P2");
    Tap(0, -3);
    EXPECT_EQ(Match().secondPlayer.shortName, "P1");
    EXPECT_EQ(Match().secondPlayer.missCount, 1);
    EXPECT_EQ(play->missCount, 1) << "goals hear of the lower player";
    Tap(0, 0);
    EXPECT_EQ(Match().firstPlayer.missCount, 1) << "the middle belongs to the upper one";
}

TEST_F(TwoPlayers, BothLinesStayThereWhereverTheRowIsSet) {
    Start(GameMode::TwoBopster);
    StepUntil([&] { return play->preRollRemaining <= 0; });
    EXPECT_NEAR(play->tTapArea->WorldPosition().y, -4.2f, 0.001f);
    EXPECT_NEAR(play->tTapArea2->WorldPosition().y, 4.2f, 0.001f);
}

// The player sings 259 notes of it, and the opponent 138.
TEST_F(TwoPlayers, BothPartsOfASongAreWorthTheSame) {
    Start(GameMode::TwoBopster, DifficultMode::hard, "no-ticket");
    const auto match = static_cast<TwoBopsterGameController&>(*play).match;
    PlayToTheEnd();
    EXPECT_EQ(match->firstPlayer.missCount + match->secondPlayer.missCount, 0);
    EXPECT_NEAR(match->firstPlayer.score, match->secondPlayer.score, match->firstPlayer.score * 0.02);
}

class TwoPlayersHeard : public HeardPlay {};

TEST_F(TwoPlayersHeard, NotesOfBothHalvesKeepTimeWithTheVoices) {
    Start(GameMode::TwoBopster, DifficultMode::normal, "spin-cycle");
    play->musicController->musicPlayer->SetVolume(false, 0);  // the instruments
    StepUntil([&] {
        if (play) ListenAndLook();
        return !play;
    });
    EXPECT_NEAR(Lateness(crossings), 0, 0.01);
    EXPECT_NEAR(Lateness(openings), 0, 0.02);
}

}  // namespace
