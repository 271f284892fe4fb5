#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "engine/input/Input.h"
#include "engine/storage/Preferences.h"
#include "menus/home/HomeController.h"
#include "menus/home/ModeSelectController.h"
#include "menus/weeks/WeekSelect.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

TEST(Visit, LeadsThroughAllScreensAndHome) {
    Game game({}, World::Assets::OfTheGame);
    Input::PlayScript(std::filesystem::path(__FILE__).replace_filename("first-visit.touches"));
    game.Open("Loading");
    std::vector<std::string> scenes{"Loading"};
    for (int frame = 0; frame < 28 * 60; ++frame) {
        game.Step();
        if (Scenes::ActiveName() != scenes.back()) scenes.push_back(Scenes::ActiveName());
    }
    EXPECT_THAT(scenes, ElementsAre("Loading", "Home", "Game", "ModeSelect4", "Home"));
    EXPECT_THAT(game.problems, IsEmpty());
}

// The panel of free play has a controller of its own, beside that of the scene.
TEST(Visit, GoesOneWayWhenPlayAndBackAreTappedAtOnce) {
    for (const bool isPlayFirst : {true, false}) {
        Game game({}, World::Assets::OfTheGame);
        Preferences::SetInt("number_time_play_game", 1);
        game.Open("Loading");
        game.Step(120);
        Scenes::Find<HomeController>()->EnterGame();
        game.Step(30);
        ModeSelectController::ins->OnClickFreePlay();
        game.Step(30);
        SongUI& row = *Scenes::Find<SongUI>();
        if (isPlayFirst) row.Play();
        Scenes::Find<FreePlayController>()->OnBackButtonClick();
        if (!isPlayFirst) row.Play();
        game.Step(120);
        EXPECT_EQ(Scenes::ActiveName(), isPlayFirst ? "Game" : "ModeSelect4");
        EXPECT_THAT(game.problems, IsEmpty());
    }
}

TEST(Visit, OpensTheStoryWhereThePlayerHasGotBeforeTheRestart) {
    Game game({}, World::Assets::OfTheGame);
    Preferences::SetInt("number_time_play_game", 1);
    PlayerSaveData::SetWeekUnlock(GameMode::StoryMode, "laundromat", 1);
    game.Open("Loading");
    game.Step(120);
    Scenes::Find<HomeController>()->EnterGame();
    game.Step(30);
    ModeSelectController::ins->OnClickStoryMode();
    game.Step();
    EXPECT_EQ(WeekSelect::ins->currentWeek->text, "NANA FIZZ");
}

// The cards are more than a screen can show.
TEST(Visit, ComesBackToTheCardOfTheMode) {
    Game game({}, World::Assets::OfTheGame);
    game.Open("ModeSelect4");
    game.Step();
    for (const GameMode mode : {GameMode::FreePlayNoteUpLandscape, GameMode::FreePlay}) {
        LevelController::ins->gameMode = mode;
        game.Open("ModeSelect4");
        game.Step();
        const Object* card = ModeSelectController::ins->cards->object().Find("Content/MoreRows/LandscapeCard");
        EXPECT_EQ(card->WorldPosition().y > 0, mode != GameMode::FreePlay);
    }
}

}  // namespace
