#include "online/RewardFullAutoShow.h"

#include "engine/services/ServiceSettings.h"
#include "online/AdsManager.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Offer {
    Game game{{}, World::Assets::OfTheGame};
    Object& screen = Object::Create("Offer");
    RewardFullAutoShow* component = nullptr;
    std::vector<std::string> heard;

    explicit Offer(const char* advert) {
        ServiceSettings::Set("advert.RewardedInterstitial", advert);
        Object::Create("AdsManager").Add<AdsManager>().Init(true);
        game.Step(3);
        screen.SetActive(false);
        component = &screen.Add<RewardFullAutoShow>();
        component->txtCountDown = Object::Create("Seconds", &screen).Add<TimeCountDown>();
        component->onAutoRun.Add(*component, [this] { heard.push_back("reward"); });
        component->onSkip.Add(*component, [this] { heard.push_back("skip"); });
        screen.SetActive(true);
    }
};

TEST(RewardFullAutoShow, ShowsItsAdvertAfterThreeSecondsAndEndsInOneWay) {
    const struct {
        const char *advert, *answer;
    } cases[] = {{"Earn", "reward"}, {"Close", "skip"}, {"Fail", "skip"}};
    for (const auto& [advert, answer] : cases) {
        Offer offer(advert);
        offer.game.Step(29, 0.1f);
        EXPECT_THAT(offer.heard, IsEmpty());
        offer.game.Step(60, 0.1f);
        EXPECT_THAT(offer.heard, ElementsAre(answer)) << advert;
        EXPECT_FALSE(offer.screen.IsActive());
    }
}

TEST(RewardFullAutoShow, HidesAtOnceWithoutAnAdvert) {
    const Offer offer("None");
    EXPECT_THAT(offer.heard, ElementsAre("skip"));
    EXPECT_FALSE(offer.screen.IsActive());
}

TEST(RewardFullAutoShow, AsksForOneAdvertWhenThePlayerDoesNotWait) {
    Offer offer("Earn");
    offer.component->ShowAdsReward();
    offer.game.Step(60, 0.1f);
    EXPECT_THAT(offer.heard, ElementsAre("reward"));
}

}  // namespace
