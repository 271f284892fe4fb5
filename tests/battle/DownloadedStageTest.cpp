// Stages of songs that came after the game: they bring more than what stands in their own file.
#include "battle/GameController.h"
#include "battle/stage/AllModLoader.h"
#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "engine/video/VideoPlayer.h"
#include "tests/Game.h"
#include "tests/SongCopy.h"
#include "tests/engine/web/WebServer.h"
#include "ui/Dialog.h"

using namespace game;
using testing::IsEmpty;

namespace {

struct DownloadedStage : testing::Test {
    Game game{{}, World::Assets::OfTheGame};
    LevelController& level = Object::Create("LevelController").Add<LevelController>();
    std::vector<std::unique_ptr<WebServer>> servers;
    Shared<SongData> catalogue = std::make_shared<SongData>(*Resources::Load<SongData>("catalogue/SongData"));

    DownloadedStage() {
        GameConstants::MAP_ANIMATIONS_OUTSIDE_STORY = 1;
        Health::notDie = true;
    }

    // The game has nothing by the new name.
    void Publish(const std::string& original, const std::string& id, const World::Files& more = {}) {
        Song song = *std::ranges::find(catalogue->listSong, original, &Song::id);
        song.fileId = song.GetAudioFileName();
        song.id = id;
        song.isIncludeInBuild = false;
        if (!more.empty()) song.StartAnimationPrefabId = "Greeting";
        const std::string bundle = BundleOfCopy(original, id, more);
        servers.push_back(
            std::make_unique<WebServer>(std::map<std::string, WebServer::Talk>{{"/song", Gives(bundle)}}));
        song.songUrlCollection.songUrls = {{DifficultMode::normal, servers.back()->Url("/song")}};
        catalogue->listSong.push_back(song);
    }
    void Open(const std::string& song) {
        level.PrepareListSong(catalogue);
        level.StartGame(GameMode::FreePlay, song, false);
        game.Open("Game");
    }
    static GameController& play() { return *GameController::THIS; }

    std::string FirstWords() {
        std::string words;
        game.StepUntil([&] {
            const auto dialog = Scenes::Find<Dialog>();
            if (dialog) words = dialog->dialogText->text;
            return !words.empty();
        });
        return words;
    }
    static std::string FirstWordsIn(const std::string& file) {
        return ReadConversation(Resources::Load<TextAsset>(file)->text).front().text;
    }
};

// Also when the music comes from another download, which is opened after that of the stage.
TEST_F(DownloadedStage, IsTalkedOnInEveryLanguage) {
    Publish("tutorial", "lesson");
    Publish("tutorial", "greeted",
            {{"maps/greeted/Greeting.xml",
              R"(<object template="battle/Talk"><Dialog dialogTextId="greeted/talk/win"/></object>)"}});
    Publish("spin-cycle", "laundry");
    constexpr int english = 1, french = 3;
    const struct {
        const char* song;
        int language;
        const char *opening, *ending;
    } cases[] = {{"lesson", english, "opening", "ending"},
                 {"lesson", french, "opening-fr", "ending-fr"},
                 {"greeted", english, "win", "ending"}};
    for (const auto& [song, language, opening, ending] : cases) {
        SCOPED_TRACE(Format("{0} in language {1}", song, language));
        PlayerSaveData::heardTalk.clear();
        SettingController::SetCurrentLanguage(language);
        Preferences::SetText("SONG-InUseCharacter", "laundry");
        Open(song);
        EXPECT_EQ(FirstWords(), FirstWordsIn(Format("maps/tutorial/talk/{0}", opening)));
        play().SkipAnimation();
        ASSERT_TRUE(game.StepUntil([] { return play().isPlaying(); }));
        play().EndSong();
        EXPECT_EQ(FirstWords(), FirstWordsIn(Format("maps/tutorial/talk/{0}", ending)));
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(DownloadedStage, LeadsToTheNextOnes) {
    Publish("going-up", "lift");
    Open("lift");
    ASSERT_TRUE(game.StepUntil([] { return play().isPlaying(); }));
    AllModLoader& stages = *play().mapData->allModLoader;
    for (const char* floor : {"Garden", "Aquarium", "Stars"}) {
        play().musicController->SetTimePlayMusic(stages.GetNextMap()->time + 0.5f);
        game.Step(5);
        ASSERT_TRUE(game.StepUntil([&] { return !stages.isSwitchingMap; }));
        EXPECT_EQ(stages.GetCurrentMap().map->name, Format("{0}(Clone)", floor));
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(DownloadedStage, ShowsItsFilm) {
    Publish("late-show", "drive-in");
    Open("drive-in");
    ASSERT_TRUE(game.StepUntil([] { return play().isPlaying(); }));
    EXPECT_TRUE(game.StepUntil([] { return play().mapData->videoPlayer->IsPlaying(); }));
    EXPECT_THAT(game.problems, IsEmpty());
}

}  // namespace
