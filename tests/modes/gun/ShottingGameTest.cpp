#include "battle/hud/GameUI.h"
#include "content/profile/PlayerSaveData.h"
#include "engine/input/Input.h"
#include "engine/window/Screen.h"
#include "modes/gun/ShottingGameController.h"
#include "tests/WholePlay.h"

using namespace game;

namespace {

struct Case {
    const char* song;
    DifficultMode difficulty;
};

class WhoOnlyHolds : public WholePlay, public testing::WithParamInterface<Case> {
protected:
    void SetUp() override {
        Start(GameMode::FreePlayShottingGame, GetParam().difficulty, GetParam().song);
        fingers->plan = [](const BoxBase&) { return Fingers::Hit{.never = true}; };
        Input::FeedTouch(5, TouchPhase::Began, {static_cast<float>(Screen::Width()) / 2, 100});
    }
};

TEST_P(WhoOnlyHolds, HitsSomeNotesButNeverPerfectly) {
    Health::notDie = true;
    StepUntil([&] { return play->goodCount == 10; });
    EXPECT_EQ(play->perfectCount, 0);
    EXPECT_EQ(play->coolCount, 0);
    EXPECT_EQ(play->badCount, 0);
}

// Also with a sight that lies between two lanes, as it does at first.
TEST_P(WhoOnlyHolds, Loses) {
    ASSERT_EQ(GunController::ins->gunSightTrans->position.x, 0);
    StepUntil([&] { return play->HasEnded(); });
    EXPECT_EQ(play->gameState, GameState::GAME_OVER);
}

INSTANTIATE_TEST_SUITE_P(SlowAndFast, WhoOnlyHolds,
                         testing::Values(Case{"tutorial", DifficultMode::easy}, Case{"cold-wash", DifficultMode::hard},
                                         Case{"end-of-the-line", DifficultMode::hell}));

class ShottingGame : public WholePlay {
protected:
    static constexpr std::array keys{"D", "F", "J", "K"};

    static GunController& gun() { return *GunController::ins; }
    BoxBase* HeldNote() const {
        BoxBase* held = nullptr;
        play->notes.ForEach([&](BoxBase& note) {
            if (!note.isOpponent && note.IsLongNote() && note.isTouched && !note.isTouchEnded) held = &note;
        });
        return held;
    }
    BoxBase* DueNote() const {
        BoxBase* due = nullptr;
        play->notes.ForEach([&](BoxBase& note) {
            if (!note.isOpponent && !note.isTouched && std::abs(note.DistanceToLine()) < 0.1f) due = &note;
        });
        return due;
    }
};

TEST_F(ShottingGame, FiresAsLongAsANoteIsHeld) {
    Start(GameMode::FreePlayShottingGame);
    const auto isFiring = [] { return gun().audioSource->IsPlaying(); };
    StepUntil([&] { return HeldNote() && HeldNote()->holdProgress > HeldNote()->sizeY / 2; });
    EXPECT_TRUE(isFiring());

    const Ref<BoxBase> held = HeldNote();
    fingers->plan = [](const BoxBase&) { return Fingers::Hit{.held = 0, .never = true}; };
    Input::CancelAll();
    game.Step(2);
    EXPECT_TRUE(held->IsTouchEnd());
    EXPECT_LT(held->holdProgress, held->sizeY);
    game.Step(40);
    EXPECT_FALSE(isFiring()) << "the last shot has faded";
}

TEST_F(ShottingGame, IsPausedWithoutAShot) {
    Start(GameMode::FreePlayShottingGame);
    fingers->plan = [](const BoxBase&) { return Fingers::Hit{.never = true}; };
    StepUntil([&] { return DueNote(); });
    const BoxBase* note = DueNote();
    gun().AimAt(note->object().WorldPosition().x);
    Input::FeedKey("Escape", true);  // its finger presses the button
    game.Step(5);
    EXPECT_EQ(play->gameState, GameState::PAUSE);
    EXPECT_FALSE(note->isTouched);
}

// Who plays fast presses the next one before the last one is up.
TEST_F(ShottingGame, HitsTheLaneOfTheLastKey) {
    Start(GameMode::FreePlayShottingGame);
    fingers->plan = [](const BoxBase&) { return Fingers::Hit{.never = true}; };
    std::string held;
    for (int hits = 0; hits < 8; ++hits) {
        StepUntil([&] { return DueNote(); });
        const BoxBase& note = *DueNote();
        const std::string key = keys[static_cast<std::size_t>(note.lane)];
        if (key == held) Input::FeedKey(key, false);
        Input::FeedKey(key, true);
        game.Step(2);
        ASSERT_TRUE(note.isTouched) << key;
        if (key != held) Input::FeedKey(std::exchange(held, key), false);
    }
}

TEST_F(ShottingGame, KeepsTheNoteOfAHeldKeyWhenTheWindowChangesItsShape) {
    Start(GameMode::FreePlayShottingGame, DifficultMode::normal, "spin-cycle");
    Health::notDie = true;
    fingers->plan = [](const BoxBase&) { return Fingers::Hit{.never = true}; };
    StepUntil([&] { return DueNote() && DueNote()->IsLongNote(); });
    const BoxBase& note = *DueNote();
    Input::FeedKey(keys[static_cast<std::size_t>(note.lane)], true);
    game.Step(10);
    Screen::SetSize(1100, 1280);
    StepUntil([&] { return note.IsTouchEnd(); }, 10);
    EXPECT_NEAR(note.holdProgress, note.sizeY, 0.1f);
}

// As with the mouse, which is the same finger all the time.
TEST_F(ShottingGame, ShootsForTheFingerThatHasPausedAndIsBackBeforeTheMusic) {
    Start(GameMode::FreePlayShottingGame);
    fingers->plan = [](const BoxBase&) { return Fingers::Hit{.never = true}; };
    const Vector2 pause(Scenes::Find<GameUI>()->buttonPause->WorldPosition());
    constexpr int finger = 5;
    Input::FeedTouch(finger, TouchPhase::Began, pause);
    game.Step(3);
    Input::FeedTouch(finger, TouchPhase::Ended, pause);
    game.Step(3);
    ASSERT_EQ(play->gameState, GameState::PAUSE);
    Press("Screen/PauseScreen/Panel/Buttons/Play");
    game.Step(3);
    Input::FeedTouch(finger, TouchPhase::Began, {static_cast<float>(Screen::Width()) / 2, 100});
    StepUntil([&] { return play->goodCount > 0 || play->HasEnded(); });
    EXPECT_FALSE(play->HasEnded());
}

TEST_F(ShottingGame, HasItsGunAgainAfterARevival) {
    Start(GameMode::FreePlayShottingGame);
    fingers->plan = [](const BoxBase&) { return Fingers::Hit{.never = true}; };
    StepUntil([&] { return play->HasEnded(); });
    Revive();
    EXPECT_TRUE(gun().IsActive());
}

TEST_F(ShottingGame, AimsByItselfForWhoOnlyWatches) {
    Start(GameMode::FreePlayShottingGame);
    LevelController::ins->isBotPlay = true;
    fingers->plan = [](const BoxBase&) { return Fingers::Hit{.never = true}; };
    int hits = 0;
    play->onTouchBox.Add(*play, [&](const Ref<BoxBase>& note) {
        if (note->isOpponent) return;
        ++hits;
        EXPECT_NEAR(gun().gunSightTrans->position.x, note->object().position.x, 0.8f) << note->noteStartTime;
    });
    StepUntil([&] { return hits == 20; });
}

TEST_F(ShottingGame, IsPlayedWithTheDefaultGunWhenTheChosenOneIsNotThere) {
    for (const char* id : {"gone", "../../toucheffects/prefabs/default-touch-effect"}) {
        PlayerSaveData::SetCurrentGunId(id);
        Start(GameMode::FreePlayShottingGame);
        EXPECT_EQ(gun().gunID, "gun-1") << id;
    }
}

}  // namespace
