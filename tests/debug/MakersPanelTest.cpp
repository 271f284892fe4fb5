#include "debug/DebugMusicTimebar.h"
#include "debug/InGameDebugController.h"
#include "engine/input/Input.h"
#include "engine/services/ServiceSettings.h"
#include "tests/WholePlay.h"

using namespace game;

namespace {

class MakersPanel : public WholePlay {
protected:
    void SetUp() override {
        Start();
        StepUntil([&] { return play->isPlaying() && play->musicController->GetCurrentTimePlay() > 1; });
        tools = Scenes::Find<InGameDebugController>();
    }
    void PressKey(const char* key) {
        Input::FeedKey(key, true);
        game.Step();
        Input::FeedKey(key, false);
        game.Step();
    }
    Ref<InGameDebugController> tools;
};

TEST_F(MakersPanel, IsThereForThemOnly) {
    Input::FeedKey("Left Ctrl", true);
    for (const char* key : {"F2", "P", "S", "E", "R"}) PressKey(key);
    EXPECT_FALSE(tools->panel->IsActive());
    EXPECT_TRUE(play->isPlaying());

    ServiceSettings::Set("application.development", "true");
    PressKey("F2");
    EXPECT_TRUE(tools->panel->IsActive());
    PressKey("P");
    EXPECT_EQ(play->gameState, GameState::PAUSE);
    PressKey("P");
    StepUntil([&] { return play->isPlaying(); });
    Input::FeedKey("Left Ctrl", false);
    PressKey("E");
    PressKey("D");
    EXPECT_TRUE(play->isPlaying() && !play->isOpNoteSameWithPlayer) << "these keys write and play lanes";
    tools->inputFieldNextGameIndex->text = "-";
    tools->DebugNextGame();
    EXPECT_TRUE(play->isPlaying());
}

TEST_F(MakersPanel, KeysThatPlayLanesWriteInIt) {
    tools->panel->SetActive(true);
    tools->inputFieldNextGameIndex->Write();
    game.Step();
    for (const char* key : {"Left", "K"}) PressKey(key);
    EXPECT_TRUE(tools->inputFieldNextGameIndex->IsWriting()) << "no finger has touched something else";
}

TEST_F(MakersPanel, DoesNothingBeforeTheStageIsThere) {
    ServiceSettings::Set("application.development", "true");
    play->ReplayLevel();
    StepUntil([&] { return !play; });
    ASSERT_TRUE(game.StepUntil([] { return GameController::THIS != nullptr; }));
    ASSERT_FALSE(GameController::THIS->mapData);
    Input::FeedKey("Left Ctrl", true);
    for (const char* key : {"F2", "S", "P", "E"}) Input::FeedKey(key, true);
    game.Step();
    EXPECT_FALSE(GameController::THIS->HasEnded());
    EXPECT_FALSE(Scenes::Find<InGameDebugController>()->panel->IsActive());
}

TEST_F(MakersPanel, TheTimeBarJumpsWhenItIsReleasedSomewhereElse) {
    tools->panel->SetActive(true);
    game.Step();
    auto& bar = *Scenes::Find<DebugMusicTimebar>();
    MusicController& music = *play->musicController;
    music.currentSong->startTime = 1;
    music.currentSong->endTime = 57.5f;
    const auto move = [&](float value) {
        bar.sliderTime->value = value;
        game.Step();
    };
    const float before = music.GetCurrentTimePlay();
    move(0.75f);
    EXPECT_EQ(bar.txtTime->text, "42.3");  // of 42.375 in 56.5 seconds
    EXPECT_EQ(bar.txtTimeLeft->text, "15");
    EXPECT_NEAR(music.GetCurrentTimePlay(), before, 0.1f) << "the finger is still on it";
    bar.OnPointerUp({});
    EXPECT_NEAR(music.GetCurrentTimePlay(), 43.375f, 0.01f);

    game.Step(60);
    EXPECT_EQ(bar.sliderTime->value, 0.75f) << "it doesn't follow the song";
    bar.OnPointerUp({});
    EXPECT_NEAR(music.GetCurrentTimePlay(), 44.375f, 0.1f) << "nothing has changed";
    move(1);
    EXPECT_EQ(bar.txtTimeLeft->text, "00");
}

}  // namespace
