#include "common/enabling/ObjectEnableController.h"
#include "core/remote/RemoteConfig.h"
#include "engine/storage/Files.h"
#include "menus/home/ModeSelectController.h"
#include "menus/looks/SelectCharacterViewUI.h"
#include "tests/Game.h"

using namespace game;

namespace {

// Also while the player looks at them.
TEST(RemoteSwitches, HideWaysToPlayAndLooks) {
    const struct {
        const char *key, *hidden;
    } switches[] = {
        {"ONOTEUP", "NoteUpCard "},
        {"OTWOBP", "TwoPlayersCard "},
        {"OCHALLEGE", "ChallengeCard "},
        {"OSKYLANE", "BallCard "},
        {"OSHOOTINGG", "GunCard "},
        {"OCHARTEST", "VoiceTestCard "},
        {"OCHARTEST2", "SoloCard "},
        {"FOOD_MODE", "KitchenCard "},
        {"OFPLMODE", "LandscapeCard "},
        {"CHEALTHBARE", "HealthBars HealthTab "},
        {"CTOUCHEFFE", "Splashes SplashesTab "},
        {"CCOMBOTE", "Words WordsTab "},
        {"CUSTOMMOS", "Stages Music StageTab MusicTab "},
        {"SONGOPTIONE", "More "},
    };
    Game game({}, World::Assets::OfTheGame);
    Object::Create("RemoteConfig").Add<RemoteConfig>();
    game.Open("ModeSelect4");
    game.Step();
    ModeSelectController::ins->OnClickFreePlay();
    ModeSelectController::ins->freePlayController->object().Find("SafeArea/Boosts")->SetActive(true);
    game.Step();
    Scenes::Find<SelectCharacterViewUI>(Search::IncludeInactive)->OpenListBoyfriends();
    game.Step(2);
    const auto hidden = [&](const std::string& values) {
        Files::Write((game.DataFolder() / "remote.json").string(), values);
        RemoteConfig::ins->onRemoteConfigLoad.Raise();
        game.Step();
        std::string names;
        for (const auto* each : Scenes::FindAll<ObjectEnableController>(Search::IncludeInactive)) {
            const std::string& name = each->object().name;
            const bool isOne = name.ends_with("Card") || name.ends_with("Tab") || name == "More" ||
                               each->object().Parent()->name == "Ways";
            const bool isKnown = names.find(name + " ") != std::string::npos;  // each song has its own
            if (isOne && !isKnown && !each->object().IsActive()) names += name + " ";
        }
        return names;
    };
    EXPECT_EQ(hidden("{}"), "");
    for (const auto& [key, name] : switches) EXPECT_EQ(hidden(std::string("{\"") + key + "\": 0}"), name);
    EXPECT_EQ(hidden(R"({"CUSTOMMOS": 2})"), "Music MusicTab ");
    EXPECT_EQ(hidden(R"({"CUSTOMMOS": 3})"), "Stages StageTab ");
    EXPECT_EQ(hidden("{}"), "") << "and they come back";
}

}  // namespace
