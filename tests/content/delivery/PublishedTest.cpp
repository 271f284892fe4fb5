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
    Copy("maps/tutorial.xml", "maps/lost-hat.xml");
    Copy("chars/rook.xml", "chars/gull.xml");
    Copy("characters/rook/icon.svg", "characters/gull/icon.svg");
    const std::string song = Pack("lost-hat.bundle", {"lost-hat"}), singer = Pack("gull.bundle", {"gull"});

    Copy("catalogue/SongData.xml", "catalogue/SongData.xml", "</listSong>",
         Format(R"(<item id="lost-hat" fileId="tutorial" songName="Lost Hat" singer="Gull" week="3" weekId="lost-hat"
                       opCharacterIcon="characters/gull/icon" isIncludeInBuild="false">
                       <songUrlCollection><songUrls><item assetUrl="{0}"/></songUrls></songUrlCollection>
                   </item></listSong>)",
                song));
    Copy("characters/ResourceManager.xml", "characters/ResourceManager.xml");
    Copy("characters/collections/girlfriends.xml", "characters/collections/girlfriends.xml");
    Copy("characters/collections/opponents.xml", "characters/collections/opponents.xml");
    Copy("characters/collections/boyfriends.xml", "characters/collections/boyfriends.xml", "</characterResources>",
         Format(R"(<CharacterResource id="gull" iconSprite="characters/gull/icon" cloudAssetUrl="{0}"/>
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
    const auto isGull = [](const auto& each) { return each->Id() == "gull"; };
    ASSERT_TRUE(game.StepUntil([&] {
        return LevelController::ins && LevelController::ins->GetSong("lost-hat") &&
               std::ranges::any_of(singers.boyfriends->Resources(), isGull);
    }));
    EXPECT_TRUE(LevelController::ins->GetSong("lost-hat")->opCharacterIcon);

    Scenes::Find<HomeController>()->EnterGame();
    ASSERT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "ModeSelect4"; }));
    game.Step(10);  // it chooses a mode, too

    ServiceRegistry::Instance().UserDataStorage().SetInUseId(CharacterResourceCollection::BF_PREFIX, "gull");
    LevelController::ins->StartGame(GameMode::FreePlay, "lost-hat", false);
    fingers = Fingers::For(GameMode::FreePlay);
    game.Open("Game");
    play = GameController::THIS;
    ASSERT_TRUE(game.StepUntil([&] { return play->isPlaying(); }));
    EXPECT_EQ(play->mapData->myPlayer->icon, Resources::Load<Sprite>("characters/rook/icon"));
    PlayToTheEnd();
}

}  // namespace
