#include "battle/notes/OnTapSprite.h"
#include "content/ActiveBoosts.h"
#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/window/Screen.h"
#include "tests/Fingers.h"
#include "tests/battle/SmallPlay.h"
#include "tests/content/Catalogues.h"

using namespace game;
using enum BonusTextState;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

constexpr float frame = 1.0f / 60;

class Touching : public testing::Test {
protected:
    // Plays until the note that is written at this time is that many seconds past the line.
    void PlayUntil(float start, float late = 0) {
        while (play->MusicTime() < start + late - frame / 2) game.Step();
    }
    void Open(const std::vector<SmallPlay::Written>& chart) {
        play = SmallPlay::Open(game, chart);
        play->Begin();
    }
    Vector2 OnLane(int lane) const {
        const float x = play->defaulBoxPos[static_cast<std::size_t>(lane)]->position.x;
        return play->mainCamera->WorldToScreen({x, -3, 0});
    }
    void Down(int finger, int lane, float age = 0) { Input::FeedTouch(finger, TouchPhase::Began, OnLane(lane), age); }
    void Up(int finger, int lane, float age = 0) { Input::FeedTouch(finger, TouchPhase::Ended, OnLane(lane), age); }
    void LiftAll() {
        Input::CancelAll();
        game.Step();
    }
    void Tap(int lane) {
        Down(0, lane);
        game.Step();
        Up(0, lane);
        game.Step();
    }

    Game game;
    Ref<SmallPlay> play;
};

TEST_F(Touching, AHitIsJudgedByWhenTheFingerCameDownNotByTheFrameThatSeesIt) {
    const struct {
        const char* about;
        float late, longFrame, age;
        BonusTextState grade;
    } cases[] = {
        {"in time", 0, frame, 0, PERFECT},
        {"0.1 s early", -0.1f, frame, 0, GOOD},
        {"0.12 s late", 0.12f, frame, 0, COOL},
        {"0.2 s late", 0.2f, frame, 0, BAD},
        {"in time, but the frame came 0.15 s late", 0, 0.15f, 0.15f, PERFECT},
        {"late by itself in a slow frame", 0.1f, 0.1f, 0.1f, GOOD},
    };
    for (const auto& c : cases) {
        Open({{2, 1}});
        PlayUntil(2, c.late);
        Down(0, 1, c.age);
        game.Step(1, c.longFrame);
        EXPECT_THAT(play->hits, ElementsAre(c.grade)) << c.about;
        EXPECT_EQ(play->combo, 1) << c.about;
        LiftAll();
    }
}

TEST_F(Touching, TheSameFingersAreWorthTheSameAtEveryFrameRate) {
    const std::vector<SmallPlay::Written> chart{{1, 0},          {1.3f, 1}, {1.3f, 2}, {2, 0, 1.5f}, {2.4f, 3, 0.5f},
                                                {4, 2, 1, true}, {5, 0},    {5.1f, 1}, {5.2f, 2},    {5.3f, 3}};
    const struct {
        float at;  // seconds of the music
        int finger, lane;
        bool isDown;
    } fingers[] = {
        {1.03f, 0, 0, true},  {1.1f, 0, 0, false},                         // in time
        {1.2f, 0, 1, true},   {1.31f, 1, 2, true},                         // a chord, not quite at once
        {1.4f, 0, 1, false},  {1.45f, 1, 2, false},                        //
        {1.94f, 0, 0, true},  {2.44f, 1, 3, true},                         // two are held, one to its end,
        {2.65f, 1, 3, false}, {3.55f, 0, 0, false},                        // and the other one not
        {4.5f, 0, 3, true},   {4.55f, 0, 3, false},                        // a wrong tap
        {5.05f, 0, 0, true},  {5.09f, 0, 0, false}, {5.15f, 0, 1, true},   // one finger runs over all lanes
        {5.19f, 0, 1, false}, {5.25f, 0, 2, true},  {5.29f, 0, 2, false},  //
        {5.35f, 0, 3, true},  {5.39f, 0, 3, false},
    };
    const struct {
        const char* about;
        float frame;
        int hitch;  // of 0.2 s, in this frame of every twenty
    } cases[] = {{"30 frames a second", 1 / 30.0f, -1},
                 {"60", frame, -1},
                 {"120", 1 / 120.0f, -1},
                 {"some are long", frame, 7},
                 {"others are", frame, 15}};
    for (const auto& c : cases) {
        Open(chart);
        PlayUntil(0.5f);
        const auto* next = std::begin(fingers);
        for (int i = 0; play->MusicTime() < 6; ++i) {
            const float length = i % 20 == c.hitch ? 0.2f : c.frame;
            for (; next != std::end(fingers); ++next) {
                const float age = play->MusicTime() + length - next->at;
                if (age < 0) break;
                next->isDown ? Down(next->finger, next->lane, age) : Up(next->finger, next->lane, age);
            }
            game.Step(1, length);
        }
        EXPECT_THAT(play->hits,
                    ElementsAre(PERFECT, GOOD, PERFECT, PERFECT, PERFECT, PERFECT, PERFECT, PERFECT, PERFECT))
            << c.about;
        EXPECT_EQ(play->missCount, 1) << c.about;
        EXPECT_EQ(play->score, 65) << c.about;
    }
}

TEST_F(Touching, SeveralFingersPlayAChordAndEachHitsOneNote) {
    Open({{2, 0}, {2, 3}, {2.15f, 3}});
    PlayUntil(2);
    Down(0, 0);
    Down(1, 3);
    game.Step();
    EXPECT_THAT(play->hits, ElementsAre(PERFECT, PERFECT));
    EXPECT_TRUE(play->FindNote(2)->isTouched);
    EXPECT_FALSE(play->FindNote(2.15f)->isTouched) << "the lower one of a lane is hit first";
    EXPECT_EQ(play->score, 5 + 6) << "each hit is worth one more than the last";
}

TEST_F(Touching, ALongNoteIsHeldUntilItsFingerLeaves) {
    const struct {
        const char* about;
        std::function<void()> leave;
        bool isEnded;
    } cases[] = {
        {"it stays", [] {}, false},
        {"it is lifted", [this] { Up(0, 2); }, true},
        {"the system takes it away", [this] { Input::FeedTouch(0, TouchPhase::Canceled, OnLane(2)); }, true},
        {"it slides to another lane", [this] { Input::FeedTouch(0, TouchPhase::Moved, OnLane(0)); }, true},
        {"another finger taps beside it", [this] { Down(1, 0); }, false},
        {"the notes get faster", [this] { play->AddScrollSpeed(6, 0); }, false},
        {"the screen gets another shape, and the lane is elsewhere",
         [] { Screen::SetOrientation(Orientation::LandscapeLeft); }, false},
    };
    for (const auto& c : cases) {
        Open({{2, 2, 1.5f}});
        PlayUntil(2);
        Down(0, 2);
        game.Step(30);
        BoxBase& note = *play->FindNote(2);
        EXPECT_TRUE(note.canTouchLong && !note.isTouchEnded) << c.about;
        EXPECT_NEAR(note.holdProgress, 0.5f * play->boxSpeed, 0.2f);
        c.leave();
        game.Step(2);
        EXPECT_EQ(note.isTouchEnded, c.isEnded) << c.about;
        EXPECT_EQ(play->missCount, 0) << c.about;
        game.Step(90);
        EXPECT_TRUE(note.isTouchEnded) << c.about;
        LiftAll();
    }
}

TEST_F(Touching, AFingerThatWasLiftedInAPauseComesBackToItsNote) {
    const struct {
        const char* about;
        std::function<void()> comeBack;
        int misses;
        float held1, held2;  // seconds of the notes in lanes 1 and 2
    } cases[] = {
        {"one after the other",
         [this] {
             Down(0, 2);
             game.Step(10);
             Down(1, 1);
         },
         0, 3, 3},
        {"one of them before the music goes on",
         [this] {
             play->gameState = GameState::PAUSE;
             Down(0, 1);
             game.Step();
             play->gameState = GameState::PLAYING;
             game.Step(10);
             Down(1, 2);
         },
         0, 3, 3},
        {"never", [] {}, 0, 1, 1},
        {"another one plays on", [this] { Tap(0); }, 0, 1, 1},
        {"in the wrong lane, and then in the right one",
         [this] {
             Tap(3);
             Down(0, 1);
         },
         1, 3, 1},
        {"and taps",
         [this] {
             Tap(1);
             Tap(1);
             Tap(1);
         },
         2, 1, 1},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.about);
        Open({{2, 1, 3}, {2, 2, 3}, {3.05f, 0}, {7, 0}});
        PlayUntil(2);
        Down(0, 1);
        Down(1, 2);
        PlayUntil(3);
        BoxBase *first = nullptr, *second = nullptr;
        play->notes.ForEach([&](BoxBase& note) {
            if (note.lane == 1) first = &note;
            if (note.lane == 2) second = &note;
        });
        play->PauseGame();
        game.Step(5);
        Up(0, 1);
        Up(1, 2);
        game.Step(5);
        play->Begin(true);
        game.Step(2);
        c.comeBack();
        PlayUntil(5.1f);
        EXPECT_EQ(play->missCount, c.misses + (play->hits.size() == 2)) << "the short note is missed in most cases";
        constexpr float comingIn = 0.5f;  // of the targets: until they stand still, nothing is lost
        EXPECT_NEAR(first->holdProgress / play->boxSpeed, c.held1, comingIn);
        EXPECT_NEAR(second->holdProgress / play->boxSpeed, c.held2, comingIn);
        EXPECT_TRUE(first->isTouchEnded && second->isTouchEnded);
        LiftAll();
    }
}

TEST_F(Touching, AFastLongNoteThatIsHitALittleEarlyStaysHeld) {
    Open({{2, 2, 1}});
    play->AddScrollSpeed(play->boxSpeed, 0);
    PlayUntil(2, -0.12f);
    Down(0, 2);
    game.Step(20);
    EXPECT_FALSE(play->FindNote(2)->isTouchEnded);
    EXPECT_THAT(play->hits, ElementsAre(GOOD));
}

TEST_F(Touching, WhatIsHeldWhenTheSongEndsIsLetGoAndCounts) {
    game.Write("scenes/GameResult1.xml", "<scene/>");
    Open({{2, 2, 3}});
    PlayUntil(2);
    Down(0, 2);
    game.Step(90);
    const BoxBase& note = *play->FindNote(2);
    const float health = play->healthBar->currentHealth;
    LevelController::ins->PrepareListSong(Catalogue({{"a", 0}}));
    play->EndSong();
    EXPECT_TRUE(note.isTouchEnded);
    EXPECT_GT(LevelController::ins->currentScore, 5);
    EXPECT_EQ(play->healthBar->currentHealth, health);
}

TEST_F(Touching, AFingerHoldsWhatItHasHitToTheEndAlsoFromBeside) {
    Open({{2, 0, 1.5f}});
    PlayUntil(2);
    Input::FeedTouch(0, TouchPhase::Began, play->mainCamera->WorldToScreen({-3.4f, -3, 0}));
    game.Step(80);
    const BoxBase& note = *play->FindNote(2);
    EXPECT_FALSE(note.isTouchEnded);
    game.Step(12);
    EXPECT_TRUE(note.isTouchEnded);
    EXPECT_EQ(note.holdProgress, note.sizeY);
}

TEST_F(Touching, ATapBesideTheNotesCostsHealthOnlyWhenThereIsSomethingToHit) {
    const struct {
        const char* about;
        float late;  // after the note in lane 1
        int lane;
        int misses;
        bool isGhostTapping = false;
    } cases[] = {
        {"nothing on the screen", -1.9f, 0, 0},
        {"an empty lane, and a note on the screen", -0.5f, 0, 1},
        {"the lane of the note, too early", -0.5f, 1, 1},
        {"the player has bought it", -0.5f, 0, 0, true},
        {"a note that is already missed costs by itself", 0.45f, 0, 1},
    };
    for (const auto& c : cases) {
        ActiveBoosts::isGhostTapBoost = c.isGhostTapping;
        Open({{2, 1}});
        PlayUntil(2, c.late);
        const float health = play->healthBar->currentHealth;
        Tap(c.lane);
        EXPECT_EQ(play->missCount, c.misses) << c.about;
        EXPECT_EQ(play->healthBar->currentHealth, health - (c.late < 0 ? static_cast<float>(c.misses) : 0)) << c.about;
    }
}

TEST_F(Touching, NobodyIsHealedByTheFingerAfterTheOneThatLostThePlay) {
    Open({{2, 1}});
    PlayUntil(2);
    play->healthBar->currentHealth = 1;
    play->healthBar->onDie.Add(*play, [this] { play->gameState = GameState::GAME_OVER; });
    Down(0, 0);
    Down(1, 1);
    game.Step();
    EXPECT_EQ(play->healthBar->currentHealth, 0);
    EXPECT_THAT(play->hits, IsEmpty());
}

TEST_F(Touching, AFingerOnSomethingThatLiesOverTheNotesHitsNone) {
    Open({{1.99f, 3, 2}, {2, 1}});
    Object& button = Object::Create("Button");
    button.Add<Collider>();
    button.Add<OnTapSprite>();
    button.position = {-0.8f, -3, 0};
    PlayUntil(2);
    Down(1, 3);
    Down(0, 1);
    game.Step(3);
    EXPECT_THAT(play->hits, SizeIs(1)) << "only the long one beside it";
    EXPECT_EQ(play->missCount, 0);
    Up(0, 1);
    game.Step(2);
    EXPECT_FALSE(play->FindNote(1.99f)->isTouchEnded);
    button.SetActive(false);
    Down(0, 1);
    game.Step();
    EXPECT_THAT(play->hits, SizeIs(2)) << "free again, though the other finger is still down";
}

TEST_F(Touching, WhatIsTappedInTheBackgroundLeavesTheNotesTheirFinger) {
    Open({{2, 1}});
    Object& whale = Object::Create("Whale");
    whale.Add<Collider>();
    whale.Add<OnTapSprite>().isPreventTouchNoteBehide = false;
    whale.position = {-0.8f, -3, 0};
    PlayUntil(2);
    Down(0, 1);
    game.Step();
    EXPECT_THAT(play->hits, SizeIs(1));
}

TEST_F(Touching, KeysAreFingersOnTheLanes) {
    Open({{2, 0}, {2, 2}});
    PlayUntil(2);
    Input::FeedKey("D", true);
    Input::FeedKey("J", true);
    game.Step();
    EXPECT_THAT(play->hits, ElementsAre(PERFECT, PERFECT));
}

TEST_F(Touching, NotesThatRiseAreHitAsThoseThatFall) {
    for (const bool isRising : {false, true}) {
        play = SmallPlay::Open(game, {{2, 0}, {2, 3}, {2.5f, 1, 1}, {3, 2}}, isRising);
        play->Begin();
        Fingers fingers;
        while (play->MusicTime() < 4) {
            fingers.Move(*play);
            game.Step();
        }
        EXPECT_THAT(play->hits, ElementsAre(PERFECT, PERFECT, PERFECT, PERFECT)) << isRising;
        EXPECT_EQ(play->missCount, 0) << isRising;
    }
}

}  // namespace
