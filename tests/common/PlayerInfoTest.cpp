#include "common/PlayerInfo.h"

#include "common/HighScore.h"
#include "common/PlayerInfoController.h"
#include "content/profile/GameClock.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "tests/Game.h"
#include "ui/CommonPopup.h"

using namespace game;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class CoinDisplay : public testing::Test {
protected:
    PlayerInfo& Open() {
        game.Open("Menu");
        game.Step();
        return *Scenes::Find<PlayerInfo>(Search::IncludeInactive);
    }

    Game game{{{"scenes/Menu.xml", R"(<scene>
                   <object name="First"><PlayerInfo coinText="Amount" getMoreCoinButton="More"/>
                       <object name="Amount"><Text/></object><object name="More"/></object>
                   <object name="Second"><PlayerInfo coinText="Amount" getMoreCoinButton="More"/>
                       <object name="Amount"><Text/></object><object name="More"/></object>
                   <object template="ui/CommonPopup"/>
               </scene>)"}},
              World::Assets::OfTheGameButScenes};
};

TEST_F(CoinDisplay, GivesCoinsForAdvertsSoManyTimesADay) {
    ServiceSettings::Set("application.development", "true");
    GameClock::SetDebugTime({2027, 3, 1, 12});
    PrepareAdverts("Earn");
    GameConstants::COIN_ADS_PER_DAY = 2;
    PlayerInfo& info = Open();
    EXPECT_EQ(info.coinText->text, "100");
    for (const char* coins : {"110", "120"}) {
        EXPECT_TRUE(info.getMoreCoinButton->IsActive());
        info.OnAddMoreCoin();
        CommonPopup::ins->button1->Click();
        game.Step(60);
        EXPECT_FALSE(CommonPopup::ins->container->IsActive());
        for (const PlayerInfo* each : Scenes::FindAll<PlayerInfo>()) EXPECT_EQ(each->coinText->text, coins);
        EXPECT_THAT(Files::ReadText((game.DataFolder() / "preferences.db").string()), HasSubstr("PlayerCoin"))
            << "a kill must not take them back";
    }
    EXPECT_FALSE(info.getMoreCoinButton->IsActive());
    EXPECT_FALSE(Open().getMoreCoinButton->IsActive()) << "it is still the same day";
    PlayerSaveData::SetLastTimeGetMoreCoin("2020-02-29");
    EXPECT_TRUE(Open().getMoreCoinButton->IsActive());
    EXPECT_EQ(Preferences::GetText("lastTimeGetMoreCoin"), "2027-03-01");
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(CoinDisplay, GivesCoinsAgainOnTheDayAfterAClockThatWasYearsAhead) {
    ServiceSettings::Set("application.development", "true");
    const Date today{2027, 3, 1, 12};
    const auto offersOn = [&](const Date& day) {
        GameClock::SetDebugTime(day);
        return Open().getMoreCoinButton->IsActive();
    };
    constexpr int day = 24 * 60 * 60;
    EXPECT_TRUE(offersOn(today.After(3000LL * day)));
    PlayerSaveData::SetNumTimeGetMoreCoinByAdsInDay(GameConstants::COIN_ADS_PER_DAY);
    EXPECT_FALSE(offersOn(today)) << "a clock that is set back doesn't begin a new day";
    EXPECT_TRUE(offersOn(today.After(day)));
}

TEST_F(CoinDisplay, GivesCoinsAgainWhereItIsOpenAtMidnight) {
    ServiceSettings::Set("application.development", "true");
    GameClock::SetDebugTime({2027, 3, 1, 23, 50});
    PlayerInfo& info = Open();
    PlayerSaveData::SetNumTimeGetMoreCoinByAdsInDay(GameConstants::COIN_ADS_PER_DAY);
    info.UpdateCoinInfo();
    info.object().SetActive(false);
    info.object().SetActive(true);
    game.Step();
    EXPECT_FALSE(info.getMoreCoinButton->IsActive());
    GameClock::SetDebugTime({2027, 3, 2, 0, 1});
    game.Step();
    EXPECT_TRUE(info.getMoreCoinButton->IsActive());
}

TEST_F(CoinDisplay, StaysOpenAndGivesNothingWithoutAnAdvert) {
    PrepareAdverts("None");
    PlayerInfo& info = Open();
    info.OnAddMoreCoin();
    CommonPopup::ins->button1->Click();
    game.Step(10);
    EXPECT_TRUE(CommonPopup::ins->container->IsActive());
    EXPECT_EQ(PlayerSaveData::GetCoin(), 100);
    CommonPopup::ins->button2->Click();
    EXPECT_FALSE(CommonPopup::ins->container->IsActive());
}

TEST_F(CoinDisplay, FollowsItsSwitches) {
    GameConstants::COIN_ADS_AMOUNT = 0;
    EXPECT_FALSE(Open().getMoreCoinButton->IsActive()) << "an advert for nothing";
    GameConstants::COIN_ADS_AMOUNT = 10;
    GameConstants::COIN_ADS_ENABLE = 0;
    EXPECT_FALSE(Open().getMoreCoinButton->IsActive());
    GameConstants::IS_COIN_SYSTEM_ENABLED = 0;
    EXPECT_FALSE(Open().object().IsActive());
    PlayerInfoController::Instance().UpdatePlayerCoin();
}

TEST_F(CoinDisplay, HasABestScoreBesideItOnlyWhereThereIsOne) {
    Object& cell = Object::Create("Cell");
    cell.Add<Text>();
    HighScore& best = cell.Add<HighScore>();
    game.Step();
    EXPECT_FALSE(cell.IsActive());
    PlayerSaveData::SetHighScore(GameMode::FreePlay, "overture", 1234567);
    best.RefreshInfo(GameMode::FreePlay, "overture");
    EXPECT_THAT(best.textUI->text, EndsWith(": 1,234,567"));
    EXPECT_TRUE(cell.IsActive());

    best.RefreshInfo(GameMode::StoryMode, "overture");
    best.OnUpdateTextLandguage();
    EXPECT_FALSE(cell.IsActive()) << "a new language doesn't bring back the last song's score";
}

}  // namespace
