#include "online/AppOpenAdsManager.h"

#include "content/profile/PlayerSaveData.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Preferences.h"
#include "engine/time/Time.h"
#include "online/AdsManager.h"
#include "tests/Game.h"

using namespace game;

namespace {

class AppOpenAds : public testing::Test {
protected:
    void Load(const char* ending = "Close") {
        ServiceSettings::Set("advert.AppOpen", ending);
        manager().AppOpen_LoadAds([this] { ++loaded; });
        game.Step(3);
    }
    // Whether an advert greets a player who comes back after so many seconds.
    bool ComesAfter(float seconds) {
        game.Step(static_cast<int>(seconds * 10), 0.1f);
        const double last = manager().lastTimeShowAppOpenAd;
        Engine::Pause(true);
        Engine::Pause(false);
        game.Step(5);
        return manager().lastTimeShowAppOpenAd != last;
    }
    static AppOpenAdsManager& manager() { return AppOpenAdsManager::Instance(); }

    Game game{{}, World::Assets::OfTheGame};
    AdsManager& ads = Object::Create("AdsManager").Add<AdsManager>();
    int loaded = 0;
};

TEST_F(AppOpenAds, GreetOncePlayersWhoComeBack) {
    PlayerSaveData::SetNumberTimePlayGame(5);
    EXPECT_FALSE(ComesAfter(20)) << "none is there";
    Load();
    EXPECT_EQ(loaded, 1);
    ads.isShowingRewardAds = true;
    EXPECT_FALSE(ComesAfter(20)) << "it would cover the advert that the player comes back from";
    ads.isShowingRewardAds = false;
    ads.lastTimeShowAdsReward = Time::RealNow();
    EXPECT_FALSE(ComesAfter(9));
    EXPECT_TRUE(ComesAfter(1));
    EXPECT_FALSE(ComesAfter(20)) << "the next one waits for the next run";
}

TEST_F(AppOpenAds, SpareSomePlayers) {
    PlayerSaveData::SetNumberTimePlayGame(4);
    Load();
    EXPECT_FALSE(ComesAfter(20)) << "they are new";
    PlayerSaveData::SetNumberTimePlayGame(5);
    Preferences::SetInt("remove_ads", 1);
    EXPECT_FALSE(ComesAfter(20)) << "they have paid for it";
    Preferences::SetInt("remove_ads", 0);
    EXPECT_TRUE(ComesAfter(20));
}

TEST_F(AppOpenAds, MayFail) {
    PlayerSaveData::SetNumberTimePlayGame(5);
    Load("None");
    EXPECT_EQ(loaded, 0);
    EXPECT_FALSE(ComesAfter(20));
    Load("Fail");
    EXPECT_EQ(loaded, 1);
    EXPECT_FALSE(ComesAfter(20));
    game.Step(3);
    EXPECT_TRUE(manager().AppOpen_IsAdAvailable(true)) << "the next one";
    EXPECT_FALSE(ComesAfter(20)) << "what was asked for counts";
}

}  // namespace
