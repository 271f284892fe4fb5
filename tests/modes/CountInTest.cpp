// "3, 2, 1, GO!", and the song begins: in every mode, and at every speed of the notes.
#include "battle/hud/GameUI.h"
#include "content/ActiveBoosts.h"
#include "engine/time/Time.h"
#include "tests/WholePlay.h"

using namespace game;

namespace {

struct Row {
    const char* name;
    GameMode mode = GameMode::FreePlay;
    DifficultMode difficulty = DifficultMode::normal;
    const char* song = "tutorial";
    std::function<void()> choose = [] {};
};
using enum GameMode;
using enum DifficultMode;
const Row rows[] = {
    {"Easy", FreePlay, easy},
    {"Normal"},
    {"Hard", FreePlay, hard},
    {"Hell", FreePlay, hell},
    {"StoryOnEasy", StoryMode, easy, "cold-wash"},
    {"SlowNotesOnEasy", FreePlay, easy, "tutorial", [] { ActiveBoosts::isSpeedDownBoost = true; }},
    {"FastNotes", FreePlay, normal, "tutorial", [] { ActiveBoosts::isSpeedUpBoost = true; }},
    {"PartOfASong", FreePlay, easy, "tutorial", [] { LevelController::ins->startTimeCustom = 12; }},
    {"NoteUp", FreePlayNoteUp, easy},
    {"Landscape", FreePlayLandscape, easy},
    {"TwoPlayers", TwoBopster, easy},
    {"Gun", FreePlayShottingGame, easy},
    {"Ball", SkylaneFreePlay, easy},
    {"Kitchen", Food, easy},
};

class CountIn : public WholePlay, public testing::WithParamInterface<Row> {
protected:
    void Reopen() {  // with what was chosen
        fingers = Fingers::For(LevelController::ins->gameMode);
        game.Open(LevelController::GetSceneGameName());
        play = GameController::THIS;
    }
    // From "GO!" until the song is heard.
    float SecondsFromGo() {
        const MusicPlayer& music = *play->musicController->musicPlayer;
        const Object& go = *play->gameUI->listCountDown.front();
        StepUntil([&] { return !go.IsActiveInHierarchy(); }, 10);  // that of before a pause
        StepUntil([&] { return go.IsActiveInHierarchy(); }, 10);
        const double then = Time::Now();
        const float start = music.GetTime();
        StepUntil([&] { return music.GetTime() > start; }, 10);
        return Time::Now() - then;
    }
};
INSTANTIATE_TEST_SUITE_P(Of, CountIn, testing::ValuesIn(rows), [](const auto& test) { return test.param.name; });

TEST_P(CountIn, EndsWithTheFirstBeat) {
    const Row& row = GetParam();
    Start(row.mode, row.difficulty, row.song);
    row.choose();
    Reopen();
    EXPECT_NEAR(SecondsFromGo(), 0.5f, 0.05f);
    for (const int frames : {1, 90}) {
        StepUntil([left = frames]() mutable { return left-- == 0; });
        Pause(10);
        EXPECT_NEAR(SecondsFromGo(), 0.5f, 0.05f) << "after a pause";
    }
    EXPECT_EQ(play->missCount, 0);
}

TEST_F(CountIn, IsNotHeldUpByAPauseInIt) {
    Start(FreePlay, easy);
    for (const int frames : {10, 40, 100}) {
        SCOPED_TRACE(frames);
        Reopen();
        StepUntil([&] { return play->isPlaying(); });
        game.Step(frames);
        Pause(10);
        EXPECT_NEAR(SecondsFromGo(), 0.5f, 0.05f);
    }
}

}  // namespace
