#include "online/AdsManager.h"

#include "core/GameConstants.h"
#include "engine/input/Input.h"
#include "engine/interface/Button.h"
#include "engine/interface/Canvas.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/time/Time.h"
#include "engine/window/Screen.h"
#include "tests/Game.h"
#include "ui/AlphaLoading.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// How the test adverts of each kind end, and what a player who asks for a reward gets.
struct Case {
    const char *rewarded, *rewardedInterstitial, *interstitial, *answer;
};

class AdsManagerTest : public testing::Test {
protected:
    void Start(const char* rewarded, const char* rewardedInterstitial, const char* interstitial) {
        ServiceSettings::Set("advert.Rewarded", rewarded);
        ServiceSettings::Set("advert.RewardedInterstitial", rewardedInterstitial);
        ServiceSettings::Set("advert.Interstitial", interstitial);
        ads.Init(true);
        game.Step(3);
        EXPECT_TRUE(ads.isInitAds);
    }
    void Ask(const std::string& who = "") {
        ads.ShowRewardedAd(Hear(who + "success"), Hear(who + "fail"), Hear(who + "skip"), true);
    }
    void AskForInterstitial(bool isMain) {
        ads.ShowAdsAndLoading(
            isMain, [this](bool isShown) { heard.push_back(isShown ? "shown" : "none"); }, Hear("closed"));
    }
    Action Hear(std::string what) {
        return [this, what] { heard.push_back(what); };
    }
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }

    Game game{{}, World::Assets::OfTheGame};
    AdsManager& ads = Object::Create("AdsManager").Add<AdsManager>();
    std::vector<std::string> heard;
};

class RewardTest : public AdsManagerTest, public testing::WithParamInterface<Case> {};

TEST_P(RewardTest, HasExactlyOneAnswer) {
    const Case& c = GetParam();
    Start(c.rewarded, c.rewardedInterstitial, c.interstitial);
    for (int time = 0; time < 2; ++time) {  // every advert is followed by the next
        Ask();
        game.Step(60);
        EXPECT_THAT(Heard(), ElementsAre(c.answer));
        EXPECT_FALSE(ads.isShowingRewardAds);
        EXPECT_FALSE(Scenes::Find<AlphaLoading>()) << "the screen can be used again";
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Adverts, RewardTest,
                         testing::Values(Case{"Earn", "None", "None", "success"},      //
                                         Case{"EarnLate", "None", "None", "success"},  //
                                         Case{"Close", "Earn", "Close", "skip"},       //
                                         Case{"Fail", "Earn", "Close", "skip"},        //
                                         Case{"None", "Earn", "Close", "success"},     //
                                         Case{"None", "Close", "Close", "skip"},       //
                                         Case{"None", "Fail", "Close", "fail"},        //
                                         Case{"None", "None", "Close", "success"},     //
                                         Case{"None", "None", "Fail", "success"},      //
                                         Case{"None", "None", "None", "fail"}),
                         [](const auto& test) {
                             const Case& c = test.param;
                             return Format("{0}_{1}_{2}", c.rewarded, c.rewardedInterstitial, c.interstitial);
                         });

// What the service settings say when nobody has written them.
class WithoutANetwork : public AdsManagerTest {
protected:
    WithoutANetwork() { Start("", "", ""); }

    void TapCross() {
        const Object& cross = FindButton("Close")->object();
        const Vector2 place(cross.ToWorld() * Vector4(cross.LocalRect().Center(), 0, 1));
        Input::FeedTouch(0, TouchPhase::Began, place);
        game.Step();
        Input::FeedTouch(0, TouchPhase::Ended, place);
        game.Step();
    }
    void PressBackKey() {
        Input::FeedKey("Escape", true);
        game.Step();
        Input::FeedKey("Escape", false);
    }
};

TEST_F(WithoutANetwork, ARewardTakesFiveSeconds) {
    Time::SetScale(0);  // as while a play is paused
    Ask();
    game.Step(49, 0.1f);
    EXPECT_THAT(Heard(), IsEmpty());
    game.Step(4, 0.1f);
    EXPECT_THAT(Heard(), ElementsAre("success"));
    game.Step(20, 0.1f);
    EXPECT_FALSE(Scenes::Find<Canvas>()) << "the screen can be used again";
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(WithoutANetwork, WhoLeavesEarlyEarnsNothing) {
    for (const auto& [width, height] : {std::pair(360, 800), {768, 1024}, {1280, 590}}) {
        Screen::SetSize(width, height);
        for (const bool isByKey : {false, true}) {
            Ask();
            game.Step(45, 0.1f);
            isByKey ? PressBackKey() : TapCross();
            game.Step(20, 0.1f);
            EXPECT_THAT(Heard(), ElementsAre("skip")) << width;
        }
    }
}

TEST_F(WithoutANetwork, OnlyWhatEarnsSomethingIsThere) {
    game.Step(1000, 0.1f);
    AskForInterstitial(true);
    EXPECT_TRUE(ads.IsRewardedInterstitialAdReady()) << "a revival can be offered for it";
    EXPECT_THAT(Heard(), ElementsAre("none"));
}

TEST_F(AdsManagerTest, ThePageCanBeSetForOtherAdvertsToo) {
    Start("None", "Watch", "None");
    Ask();
    game.Step(49, 0.1f);
    EXPECT_THAT(Heard(), IsEmpty());
    game.Step(4, 0.1f);
    EXPECT_THAT(Heard(), ElementsAre("success"));
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(AdsManagerTest, AnAdvertCanLoadLateOrNever) {
    Ask();
    EXPECT_THAT(Heard(), ElementsAre("fail")) << "nothing is ready";
    ServiceSettings::Set("advert.loadTime", "2");
    Start("Earn", "None", "None");
    Ask();
    EXPECT_THAT(Heard(), ElementsAre("fail")) << "it is still loading";
    game.Step(25, 0.1f);
    Ask();
    EXPECT_THAT(Heard(), IsEmpty());
    game.Step(3);
    EXPECT_THAT(Heard(), ElementsAre("success"));
}

TEST_F(AdsManagerTest, ASecondRequestDoesNotTakeTheAnswerOfTheFirst) {
    Start("Earn", "Earn", "Close");
    game.Step(60, 0.1f);
    Ask("first ");
    Ask("second ");
    AskForInterstitial(true);
    ads.ShowRewardedInterstitialAd(Hear("third success"), Hear("third fail"), Hear("third skip"));
    EXPECT_THAT(Heard(), ElementsAre("second fail", "none", "third fail"));
    game.Step(60);
    EXPECT_THAT(Heard(), ElementsAre("first success"));
}

TEST_F(AdsManagerTest, ARewardOutlivesTheSceneAndAPause) {
    Start("Earn", "None", "None");
    Ask();
    Scenes::Load("Gallery");
    Engine::Pause(true);
    Engine::Pause(false);
    game.Step(5);
    EXPECT_EQ(Scenes::ActiveName(), "Gallery");
    EXPECT_THAT(Heard(), ElementsAre("success"));
}

TEST_F(AdsManagerTest, ACallerCanAskForTheNextAdvertAtOnce) {
    Start("Earn", "None", "None");
    ads.ShowRewardedAd([this] { Ask("next "); }, {}, {}, true);
    game.Step(10);
    EXPECT_THAT(Heard(), ElementsAre("next success"));
}

TEST_F(AdsManagerTest, InterstitialsKeepTheirDistance) {
    Start("Earn", "None", "Close");
    const struct {
        float wait;
        bool isMain;
        std::vector<std::string> told;
        const char* why;
    } steps[] = {
        {0, true, {"none"}, "the game has just begun"},           {5, true, {"shown", "closed"}, ""},
        {4.5f, true, {"none"}, "main places wait for 5 seconds"}, {1, true, {"shown", "closed"}, ""},
        {59, false, {"none"}, "other places wait for a minute"},  {1.5f, false, {"shown", "closed"}, ""},
    };
    for (const auto& [wait, isMain, told, why] : steps) {
        game.Step(static_cast<int>(wait * 10), 0.1f);
        AskForInterstitial(isMain);
        game.Step(3);
        EXPECT_EQ(Heard(), told) << why;
    }
    game.Step(600, 0.1f);
    Ask();
    game.Step(3);
    game.Step(45, 0.1f);
    AskForInterstitial(true);
    EXPECT_THAT(Heard(), ElementsAre("success", "none")) << "not right after a reward";
    game.Step(500, 0.1f);
    AskForInterstitial(false);
    EXPECT_THAT(Heard(), ElementsAre("none")) << "in other places, not within a minute";

    game.Step(60, 0.1f);
    GameConstants::MIN_SONG_PLAYS_FOR_INTERSTITIAL = 3;
    AskForInterstitial(true);
    Preferences::SetInt("number_time_play_song", 3);
    AskForInterstitial(true);
    EXPECT_THAT(Heard(), ElementsAre("none", "shown")) << "new players see none";
}

TEST_F(AdsManagerTest, PlayersWhoHavePaidOnlySeeWhatTheyAskFor) {
    Preferences::SetInt("remove_ads", 1);
    ServiceSettings::Set("advert.Banner", "true");
    Start("None", "None", "Close");
    game.Step(100, 0.1f);
    AskForInterstitial(true);
    Ask();
    EXPECT_THAT(Heard(), ElementsAre("none", "fail"));
    ads.showBannerView(false);
    game.Step(2);
    EXPECT_FALSE(ads.bannerView);
}

TEST_F(AdsManagerTest, PlayersWhoHavePaidAreOfferedRevivalsFromTheFirstLossOn) {
    Preferences::SetInt("remove_ads", 1);
    Start("None", "Earn", "None");
    EXPECT_TRUE(ads.IsRewardedInterstitialAdReady());
}

TEST_F(AdsManagerTest, AnOldAdvertIsReplacedAndNotShown) {
    Start("Earn", "None", "None");
    GameConstants::AD_EXPIRE_MINUTES = 0;
    Ask();
    EXPECT_THAT(Heard(), ElementsAre("fail"));
    GameConstants::AD_EXPIRE_MINUTES = 60;
    game.Step(2);
    Ask();
    game.Step(3);
    EXPECT_THAT(Heard(), ElementsAre("success"));
}

// AD_EXPIRE_MINUTES stands in for the hour.
TEST_F(AdsManagerTest, AnAdvertThatNobodyUsesIsFollowedByTheNext) {
    Start("Close", "None", "None");
    ServiceSettings::Set("advert.Rewarded", "Earn");
    game.Step(120, 1);
    Ask();
    game.Step(3);
    EXPECT_THAT(Heard(), ElementsAre("skip")) << "it is still good";

    Start("Close", "None", "None");
    ServiceSettings::Set("advert.Rewarded", "Earn");
    GameConstants::AD_EXPIRE_MINUTES = 0;
    game.Step(70, 1);
    GameConstants::AD_EXPIRE_MINUTES = 60;
    game.Step(2);
    Ask();
    game.Step(3);
    EXPECT_THAT(Heard(), ElementsAre("success"));
}

TEST_F(AdsManagerTest, WithoutANetworkTheyAreAskedForNowAndThen) {
    const auto requests = [] {
        const std::string events = Files::ReadText(Files::Path(Files::DataFolder(), "analytics.txt"));
        int count = 0;
        for (auto at = events.find("FailedToLoad:reward"); at != events.npos;
             at = events.find("FailedToLoad:reward", at + 1))
            ++count;
        return count;
    };
    Start("None", "None", "None");
    game.Step(600, 1);
    EXPECT_EQ(requests(), 2) << "one of each kind";
    GameConstants::AD_EXPIRE_MINUTES = 0;  // whatever a remote value says
    game.Step(600, 1);
    EXPECT_LE(requests(), 2 + 2 * 10);
    EXPECT_GE(requests(), 2 + 2 * 9);
}

TEST_F(AdsManagerTest, FailuresAreRecorded) {
    Start("Fail", "None", "None");
    Ask();
    game.Step(5);
    const std::string events = Files::ReadText(Files::Path(Files::DataFolder(), "analytics.txt"));
    for (const char* event : {"Ads:OnAdFailedToLoad:BannerView", "Ads:OnAdFailedToLoad:Interstitial",
                              "Ads:OnAdFailedToLoad:rewardedInterstitialAd", "Ads:OnAdFailedToShow:rewardBasedVideo"}) {
        EXPECT_THAT(events, HasSubstr(event));
    }
}

}  // namespace
