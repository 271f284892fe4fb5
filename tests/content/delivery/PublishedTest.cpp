// What an owner publishes as the README tells, and a player plays whose game came without it.
#include <algorithm>

#include "battle/GameController.h"
#include "content/characters/SelectedCharacterResource.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"
#include "engine/storage/Bundle.h"
#include "engine/storage/Files.h"
#include "menus/home/HomeController.h"
#include "tests/GameServer.h"
#include "tests/WholePlay.h"

using namespace game;

namespace {

struct Published : WholePlay {
    GameServer server{game.DataFolder()};
    const std::string assets = game.DataFolder() / "owner";

    // A file of the game for the owner, under another name, and with something else in place of its last such text.
    void Copy(const std::string& from, const std::string& to, const std::string& old = "",
              const std::string& now = "") {
        std::string text = Files::ReadText("assets/" + from);
        Files::Write(Files::Path(assets, to), text.replace(text.rfind(old), old.size(), now));
    }
    std::string Pack(const std::string& file, const std::vector<std::string>& names) {
        Bundle::Pack(assets, game.DataFolder() / "files" / file, names);
        return server.Url("/files/" + file);
    }
};

TEST_F(Published, SongsAndSingersReachWhoLacksThem) {
    Copy("maps/tutorial.xml", "maps/new-song.xml");
    Copy("chars/rook.xml", "chars/new-singer.xml");
    Copy("characters/rook/icon.svg", "characters/new-singer/icon.svg");
    const std::string song = Pack("song.bundle", {"new-song"}), singer = Pack("singer.bundle", {"new-singer"});

    Copy("catalogue/SongData.xml", "catalogue/SongData.xml", "</listSong>",
         Format(R"(<item id="new-song" fileId="tutorial" songName="New Song" week="3" weekId="new-week"
                       opCharacterIcon="characters/new-singer/icon" isIncludeInBuild="false">
                       <songUrlCollection><songUrls><item assetUrl="{0}"/></songUrls></songUrlCollection>
                   </item></listSong>)",
                song));
    Copy("characters/ResourceManager.xml", "characters/ResourceManager.xml");
    Copy("characters/collections/girlfriends.xml", "characters/collections/girlfriends.xml");
    Copy("characters/collections/opponents.xml", "characters/collections/opponents.xml");
    Copy("characters/collections/boyfriends.xml", "characters/collections/boyfriends.xml", "</characterResources>",
         Format(R"(<CharacterResource id="new-singer" iconSprite="characters/new-singer/icon" cloudAssetUrl="{0}"/>
                   </characterResources>)",
                singer));
    const std::string lists = Pack("lists.bundle", {"SongData", "ResourceManager", "collections", "icon"});
    Files::Write(game.DataFolder() / "remote.json",
                 R"({"IGTSGIFT": 0, "ISASEIF": 0, "ISCLLAPI": 1, "ETLSD": 1, "SONGDTURL": ")" + lists +
                     R"(", "CHACU": ")" + lists + "\"}");

    game.Restart();
    ResetGame();
    game.Open("Loading");
    auto& singers = SelectedCharacterResource::Instance();
    const auto isNew = [](const auto& each) { return each->Id() == "new-singer"; };
    ASSERT_TRUE(game.StepUntil([&] {
        return LevelController::ins && LevelController::ins->GetSong("new-song") &&
               std::ranges::any_of(singers.boyfriends->Resources(), isNew);
    }));
    EXPECT_TRUE(LevelController::ins->GetSong("new-song")->opCharacterIcon);

    Scenes::Find<HomeController>()->EnterGame();
    ASSERT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "ModeSelect4"; }));
    game.Step(10);  // it chooses a mode, too

    ServiceRegistry::Instance().UserDataStorage().SetInUseId(CharacterResourceCollection::BF_PREFIX, "new-singer");
    singers.SetBoyfriend({});  // which remember the one before
    LevelController::ins->StartGame(GameMode::FreePlay, "new-song", false);
    fingers = Fingers::For(GameMode::FreePlay);
    game.Open("Game");
    play = GameController::THIS;
    ASSERT_TRUE(game.StepUntil([&] { return play->isPlaying(); }));
    EXPECT_EQ(play->mapData->myPlayer->icon, Resources::Load<Sprite>("characters/rook/icon"));
    PlayToTheEnd();
}

}  // namespace
