#include "menus/home/GameIntroController.h"

#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/interface/Button.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"
#include "media/AudioManager2.h"
#include "tests/Game.h"
#include "tests/engine/video/MakeVideo.h"

using namespace game;
using testing::HasSubstr;

namespace {

// The home screen of the game with three films, of which the last doesn't come.
class Intro : public testing::Test {
protected:
    Intro() {
        game.Write("scenes/Home.xml", Files::ReadText("assets/scenes/Home.xml"));
        MakeVideo(Resources::Folder() + "/film.mkv", 75, true);
    }
    void StartGame(int frames = 20) {
        PlayerSaveData::SetNumberTimePlayGame(2);
        PlayerSaveData::isFirstHomeEntry = true;
        game.Open("Home");
        game.Step(frames);
    }
    void ExpectFilm(bool isShown, const char* when) const {
        EXPECT_EQ(GameIntroController::ins->gameIntroContainer->IsActive(), isShown) << when;
        EXPECT_EQ(Scenes::FindObject("Screen") == nullptr, isShown) << when;
        if (isShown) EXPECT_FALSE(AudioManager2::Instance().IsPlayingBGM()) << when;
        const auto& player = GameIntroController::ins->youtubeVideoPlayer;
        EXPECT_EQ(player && player->videoPlayer && player->videoPlayer->IsPlaying(), isShown) << when;
    }

    Game game{{{"scenes/ModeSelect4.xml", "<scene/>"},
               {"PlatformVideos.xml", R"(<PlatformVideos><listVideo>
                   <item link="https://a" video="film"/><item link="https://b" video="film"/>
               </listVideo></PlatformVideos>)"},
               {"GameIntroDataConfig.xml", R"(<GameIntroDataConfig><listGameIntroData>
                   <item url="https://a"/><item url="https://b" startTime="1" endTime="2"/><item url="https://missing"/>
               </listGameIntroData></GameIntroDataConfig>)"}},
              World::Assets::OfTheGameButScenes};
};

TEST_F(Intro, ShowsEachFilmOnceAndThenTheScreen) {
    StartGame();
    ExpectFilm(true, "the first one");
    game.Step(60 * 3);
    ExpectFilm(false, "after its three seconds");
    Engine::Pause(true);  // as an advert does
    Engine::Pause(false);
    game.Step(60);
    ExpectFilm(false, "it doesn't go on unseen");
    EXPECT_TRUE(AudioManager2::Instance().IsPlayingBGM());

    StartGame();
    ExpectFilm(true, "the second one");
    EXPECT_GT(GameIntroController::ins->youtubeVideoPlayer->videoPlayer->Position(), 1);
    game.Step(60);
    ExpectFilm(false, "after its second");

    for (int start = 0; start < 2; ++start) {
        game.problems.clear();
        StartGame();
        ExpectFilm(false, "one that doesn't come hides nothing");
        EXPECT_THAT(game.problems, testing::Contains(HasSubstr("no file"))) << "it is tried again at the next start";
    }
}

TEST_F(Intro, WaitsForTheScreenThoughThePlayerWasAway) {
    StartGame(60 * 4);  // until the first one is over
    GameIntroController& intro = *GameIntroController::ins;
    intro.PreloadGameIntro();
    ASSERT_TRUE(game.StepUntil([&] { return intro.IsPreloaded(); }));
    const VideoPlayer& film = *intro.youtubeVideoPlayer->videoPlayer;
    for (const bool isShown : {false, true}) {
        if (isShown) intro.PlayGameIntro();
        Engine::Pause(true);
        EXPECT_FALSE(film.IsPlaying());
        Engine::Pause(false);
        EXPECT_EQ(film.IsPlaying(), isShown);
    }
}

TEST_F(Intro, IsSkippedForGoodAlsoBeforeItPlays) {
    StartGame(1);
    Scenes::FindObject("GameIntro/Film/Skip")->Get<Button>()->Click();
    game.Step(20);
    ExpectFilm(false, "while it is prepared");
    StartGame();
    ExpectFilm(true, "the next one");
    Scenes::FindObject("GameIntro/Film/Skip")->Get<Button>()->Click();
    ExpectFilm(false, "while it plays");
    game.Step(120);
    ExpectFilm(false, "and for good");
}

TEST_F(Intro, LetsThePlayerInWhenNothingIsHeardOfTheFilm) {
    StartGame(1);
    GameIntroController::ins->youtubeVideoPlayer->videoPlayer->SetEnabled(false);
    game.Step(static_cast<int>(60 * GameConstants::VIDEO_LOAD_WAIT) - 10);
    EXPECT_TRUE(GameIntroController::ins->gameIntroContainer->IsActive());
    game.Step(40);
    ExpectFilm(false, "after a while");
}

}  // namespace
