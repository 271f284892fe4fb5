// How a play begins, and goes on after a pause: whatever comes first.
#include <random>

#include "battle/GameController.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "tests/Game.h"

using namespace game;
using testing::IsEmpty;

namespace {

// The real ones, whose gates the test opens.
class GatedPlay : public GameController {
public:
    using GameController::isCountedIn;
    using GameController::isLevelLoaded;
    bool isLevelHeld = true;

    void EndIntro() { OnStartAnimationsDone(); }

protected:
    void StartIntroAnimations() override {}
    Routine ApplyCustomComboText(Ref<MapData>) override {
        co_yield Until([this] { return !isLevelHeld; });
    }
};

class GatedMusic : public MusicController {
public:
    int starts = 0;
    bool isPlaying = false;

    bool IsLoaded() const { return isLoaded_; }
    void Release() {
        if (!std::exchange(isReleased_, true) && isLoaded_) MusicController::HandleLoadMusicCompleted();
    }
    void PlayMusic() override {
        starts += !std::exchange(isPlaying, true);
        MusicController::PlayMusic();
    }
    void PauseMusic() override {
        isPlaying = false;
        MusicController::PauseMusic();
    }

protected:
    void HandleLoadMusicCompleted() override {
        isLoaded_ = true;
        if (isReleased_) MusicController::HandleLoadMusicCompleted();
    }

private:
    bool isLoaded_ = false, isReleased_ = false;
};

constexpr const char* gatedScene = R"(<scene template="battle/Battle">
    <object name="GameController"><GatedPlay/></object>
    <object name="Music"><GatedMusic/></object>
</scene>)";

struct Start : testing::Test {
    Start() { Reopen(); }
    void Reopen() {
        game.Open("Game");
        game.StepUntil([&] { return music().IsLoaded(); });
    }

    GatedPlay& play() { return static_cast<GatedPlay&>(*GameController::THIS); }
    GatedMusic& music() { return static_cast<GatedMusic&>(*play().musicController); }
    void Wait(float seconds) { game.Step(std::lround(seconds * 60)); }
    void LoadStage(float secondsOfNotes) {
        play().isLevelHeld = false;
        game.StepUntil([&] { return play().isLevelLoaded; });
        play().ChangeSpeed(play().distanceMoving / secondsOfNotes);
    }
    void OpenAll() {
        play().EndIntro();
        music().Release();
        play().isLevelHeld = false;
    }
    void ExpectPlaying(int starts = 1) {
        EXPECT_EQ(play().gameState, GameState::PLAYING);
        EXPECT_TRUE(music().isPlaying);
        EXPECT_EQ(music().starts, starts);
    }
    // Until the music plays; at most 10.
    float SecondsToMusic() {
        int frames = 0;
        while (!music().isPlaying && ++frames < 600) game.Step();
        return static_cast<float>(frames) / 60;
    }

    Game game{{{"scenes/Game.xml", gatedScene}}, World::Assets::OfTheGameButScenes};
};

TEST_F(Start, WhatAnIntroHasZoomedIsAsLargeAsEverInTheSong) {
    const Object& stage = play().mapData->object();
    const Vector3 size = stage.scale;
    play().mainCamera->SetMapZoom(0.5f, 0);
    play().isLevelHeld = false;
    game.StepUntil([&] { return play().isLevelLoaded; });
    EXPECT_EQ(stage.scale, size * 1.5f) << "the intro goes on";
    play().EndIntro();
    Wait(1);
    EXPECT_EQ(stage.scale, size);
    play().mainCamera->SetMapZoom(1, 0);
    EXPECT_EQ(stage.scale, size * 2.0f);
}

TEST_F(Start, WaitsForIntroMusicAndStageInAnyOrder) {
    const std::map<std::string, Action> gates = {{"intro", [&] { play().EndIntro(); }},
                                                 {"music", [&] { music().Release(); }},
                                                 {"stage", [&] { play().isLevelHeld = false; }}};
    std::vector<std::string> order = {"intro", "music", "stage"};
    do {
        SCOPED_TRACE(Join(order, ' '));
        Reopen();
        for (const std::string& gate : order) {
            EXPECT_TRUE(play().isPreparing()) << gate << " is still to come";
            gates.at(gate)();
            Wait(3);
        }
        Wait(3);
        ExpectPlaying();
    } while (std::ranges::next_permutation(order).found);
}

TEST_F(Start, LetsNotesComeBeforeTheMusic) {
    for (const float way : {1.5f, 3.0f}) {  // seconds that a note needs to the line
        SCOPED_TRACE(way);
        Reopen();
        LoadStage(way);
        OpenAll();
        const float still = std::max(2 - way, 0.0f);
        Wait(still);
        EXPECT_TRUE(play().isPreparing());
        Wait(0.1f);
        EXPECT_TRUE(play().isPlaying());
        EXPECT_NEAR(SecondsToMusic(), way - 0.1f, 0.05f);
    }
}

TEST_F(Start, GoesOnAfterAPauseWhereItWas) {
    struct Case {
        const char* when;
        float pausedAt, secondsToMusic;
        int starts;
    };
    const Case cases[] = {
        {"in the count-in", 0.2f, 2, 1}, {"while notes come before the music", 1, 2, 1}, {"in the song", 4, 2, 2}};
    for (const auto& [when, pausedAt, secondsToMusic, starts] : cases) {
        SCOPED_TRACE(when);
        Reopen();
        LoadStage(1.5f);
        OpenAll();
        Wait(pausedAt);
        play().PauseGame();
        Wait(5);
        EXPECT_EQ(play().gameState, GameState::PAUSE);
        EXPECT_FALSE(music().isPlaying);
        play().ResumeGame();
        Wait(0.3f);
        play().ResumeGame();  // an impatient player
        EXPECT_NEAR(SecondsToMusic(), secondsToMusic - 0.3f, 0.05f);
        Wait(3);
        ExpectPlaying(starts);
    }
}

TEST_F(Start, HintsOfTheTutorialHoldItUp) {
    LoadStage(1.5f);
    OpenAll();
    Wait(1);  // notes are on their way
    play().PauseTutorial();
    play().PauseGame();
    play().ResumeGame();
    Wait(3);
    EXPECT_EQ(play().gameState, GameState::PAUSE_TUTORIAL);
    EXPECT_FALSE(music().isPlaying);
    play().ResumeTutorial();
    EXPECT_NEAR(SecondsToMusic(), 1, 0.05f);
    play().PauseTutorial();
    Wait(1);
    play().ResumeTutorial();
    ExpectPlaying(2);
}

TEST_F(Start, WhatMovesOnTheStageStandsStillWithThePlay) {
    auto& animator = *play().mapData->object().GetInChildren<Animator>(Search::IncludeInactive);
    animator.speed = 0.7f;
    auto& film = Object::Create("Film", &play().mapData->object()).Add<VideoPlayer>();
    film.Play();
    const auto pause = [&] {
        play().PauseGame();
        play().PauseGame();
        EXPECT_EQ(animator.speed, 0);
        EXPECT_FALSE(film.IsPlaying());
    };
    pause();  // in the intro, which then goes on at once
    play().ResumeGame();
    EXPECT_EQ(animator.speed, 0.7f);
    EXPECT_TRUE(film.IsPlaying());
    OpenAll();
    Wait(4);
    pause();
    play().ResumeGame();
    EXPECT_EQ(animator.speed, 0);
    Wait(2.1f);
    EXPECT_EQ(animator.speed, 0.7f);
}

TEST_F(Start, NoOrderOfPressesLeavesItHanging) {
    const std::vector<Action> presses = {[&] { play().EndIntro(); },          [&] { music().Release(); },
                                         [&] { play().isLevelHeld = false; }, [&] { play().PauseGame(); },
                                         [&] { play().ResumeGame(); },        [&] { play().PauseTutorial(); },
                                         [&] { play().ResumeTutorial(); }};
    for (unsigned seed = 0; seed < 25; ++seed) {
        SCOPED_TRACE(seed);
        Reopen();
        std::mt19937 random(seed);
        for (int i = 0; i < 30; ++i) {
            presses[random() % presses.size()]();
            game.Step(static_cast<int>(random() % 60));
        }
        OpenAll();
        play().ResumeTutorial();
        play().ResumeGame();
        Wait(6);
        EXPECT_TRUE(play().isPlaying());
        EXPECT_TRUE(music().isPlaying);
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Start, CanBeLeftWhileItComesUp) {
    game.Write("scenes/Elsewhere.xml", "<scene/>");
    for (const float after : {0.0f, 0.1f, 1.0f}) {
        Scenes::Load("Game");
        Wait(after);
        game.Open("Elsewhere");
        Wait(1);
        EXPECT_FALSE(GameController::THIS);
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

}  // namespace

DESCRIBE(GatedPlay, BASE(GameController))
DESCRIBE(GatedMusic, BASE(MusicController))
