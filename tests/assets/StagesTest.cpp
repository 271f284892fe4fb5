// The stages of all songs, as they are played.
#include "battle/GameController.h"
#include "content/LevelController.h"
#include "engine/draw/Picture.h"
#include "tests/Game.h"

using namespace game;

namespace {

TEST(Stages, StandStillInAPause) {
    Game game({}, World::Assets::OfTheGame);
    game.Open("Game");
    const SongList songs = LevelController::ins->allSongs;
    ASSERT_FALSE(songs.empty());
    for (const auto& song : songs) {
        SCOPED_TRACE(song->id);
        LevelController::ins->StartGame(GameMode::FreePlay, song->id, false);
        game.Open("Game");
        for (int i = 0; i < 1000 && !GameController::THIS->isPlaying(); ++i) game.Step();
        game.Step(180);
        GameController::THIS->PauseGame();
        game.Step(90);  // the last hits fade away
        const Pixels paused = Picture::Capture();
        game.Step(40);
        EXPECT_EQ(Picture::Capture().rgba, paused.rgba);
        GameController::THIS->ResumeGame();
        game.Step(240);
        EXPECT_NE(Picture::Capture().rgba, paused.rgba);
    }
}

}  // namespace
