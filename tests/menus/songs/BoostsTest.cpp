#include "common/BoostItem.h"
#include "content/delivery/DownloadManager.h"
#include "engine/interface/Button.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Preferences.h"
#include "menus/home/ModeSelectController.h"
#include "menus/looks/SelectCharacterViewUI.h"
#include "online/AdsManager.h"
#include "tests/Game.h"
#include "ui/Toast.h"

using namespace game;

namespace {

// The boosts of free play and of the story, in the game's own scene.
class Boosts : public testing::Test {
protected:
    Boosts() {
        PrepareAdverts("Earn");
        game.Open("ModeSelect4");
        game.Step(10);
    }

    void Press(const Component& screen, const char* path) {
        screen.object().Find(path)->Get<Button>()->onClick.Raise();
        game.Step(40);
    }
    // Those that are offered, with a plus where one is on.
    static std::string Offers(const Object& boosts) {
        std::string offers;
        for (const auto& row : boosts.Find("Panel")->Children()) {
            if (!row->Get<BoostItem>() || !row->IsActive()) continue;
            offers += row->name + (row->Find("InUse")->IsActive() ? "+ " : " ");
        }
        return offers;
    }

    Game game{{}, World::Assets::OfTheGame};
};

TEST_F(Boosts, AreSwitchedOnByAnAdvertForWhateverIsPlayedNext) {
    const ModeSelectController& scene = *ModeSelectController::ins;
    ModeSelectController::ins->OnClickFreePlay();
    game.Step(5);
    const Component &freePlay = *scene.freePlayController, &story = *scene.weekSelect;
    Press(freePlay, "SafeArea/Bar/BoostButton");
    EXPECT_EQ(Offers(*freePlay.object().Find("SafeArea/Boosts")), "Health SpeedDown SpeedUp GhostTap LuckyStar ");
    Press(freePlay, "SafeArea/Boosts/Panel/SpeedUp");
    EXPECT_TRUE(ActiveBoosts::isSpeedUpBoost);
    EXPECT_EQ(Offers(*freePlay.object().Find("SafeArea/Boosts")), "Health SpeedDown SpeedUp+ GhostTap LuckyStar ");
    EXPECT_TRUE(freePlay.object().Find("SafeArea/Bar/BoostButton/InUse")->IsActive());

    PrepareAdverts("None");
    Press(freePlay, "SafeArea/Boosts/Panel/SpeedUp");
    EXPECT_FALSE(Scenes::Find<Toast>()) << "it is on already: no advert was asked for";

    freePlay.object().SetActive(false);
    ModeSelectController::ins->OnClickStoryMode();
    game.Step(5);
    Press(story, "Layout/Stage/Page/Frame/BoostButton");
    EXPECT_EQ(Offers(*story.object().Parent()->Find("Boosts")), "Health SpeedDown SpeedUp+ GhostTap LuckyStar ");
}

TEST_F(Boosts, StandBesideTheLooksInTheListsOfOtherModesToo) {
    for (const char* list : {"LevelSelectShottingGame", "LevelSelectSkylane"}) {
        SCOPED_TRACE(list);
        game.Open(list);
        game.Step(10);
        const Component& freePlay = *Scenes::Find<FreePlayController>();
        Press(freePlay, "SafeArea/Bar/BoostButton");
        Press(freePlay, "SafeArea/Boosts/Panel/Ways/Words");
        ASSERT_TRUE(Scenes::Find<SelectCharacterViewUI>());
        EXPECT_TRUE(Scenes::Find<SelectCharacterViewUI>()->listComboText->IsActive());
        EXPECT_TRUE(DownloadManager::instance) << "songs and singers can be fetched";
    }
}

TEST_F(Boosts, StayOffWhenTheAdvertIsSkipped) {
    ServiceSettings::Set("advert.Rewarded", "Close");
    AdsManager::ins->Init(true);
    ModeSelectController::ins->OnClickFreePlay();
    game.Step(5);
    const Component& freePlay = *ModeSelectController::ins->freePlayController;
    Press(freePlay, "SafeArea/Bar/BoostButton");
    Press(freePlay, "SafeArea/Boosts/Panel/Health");
    EXPECT_FALSE(ActiveBoosts::IsAnyOn());
    EXPECT_EQ(Offers(*freePlay.object().Find("SafeArea/Boosts")), "Health SpeedDown SpeedUp GhostTap LuckyStar ");
    EXPECT_TRUE(Scenes::Find<Toast>());
}

}  // namespace
