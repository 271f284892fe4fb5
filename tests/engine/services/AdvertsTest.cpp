#include "engine/services/Adverts.h"

#include "engine/draw/Picture.h"
#include "engine/input/Input.h"
#include "engine/objects/Describe.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Files.h"
#include "engine/time/Time.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Records what the game notices of an advert.
class Bystander : public Component {
public:
    std::vector<std::string> told;
    int frames = 0;
    std::size_t touches = 0;

    void Watch(Advert& advert) {
        advert.onOpened.Add(*this, [this] { told.push_back("opened"); });
        advert.onRewarded.Add(*this, [this] { told.push_back("rewarded"); });
        advert.onClosed.Add(*this, [this] { told.push_back("closed"); });
        advert.onFailedToShow.Add(*this, [this](const std::string&) { told.push_back("failed"); });
    }
    std::vector<std::string> Told() { return std::exchange(told, {}); }

protected:
    void OnFrame() override {
        ++frames;
        touches += Input::Touches().size();
    }
    void OnPause(bool paused) override { told.push_back(paused ? "pause" : "resume"); }
};
DESCRIBE(Bystander, BASE(Component))

class AdvertsTest : public testing::Test {
protected:
    Shared<Advert> Load(AdvertKind kind, const std::string& ending) {
        ServiceSettings::Set("advert." + std::string(EnumName(kind)), ending);
        const auto advert = Adverts::Load(kind, "unit");
        game.Watch(*advert);
        world.Step();
        EXPECT_TRUE(advert->IsDone());
        return advert;
    }
    void Tap(Vector2 point) {
        Input::FeedTouch(0, TouchPhase::Began, point);
        world.Step();
        Input::FeedTouch(0, TouchPhase::Ended, point);
        world.Step();
    }

    static std::pair<std::string, std::string> Own(const std::string& path) {
        return {path, Files::ReadText("assets/" + path)};
    }

    World world{{Own("ui/TestAdvert.xml"), Own("ui/TestBanner.xml")}};
    Bystander& game = Object::Create("game").Add<Bystander>();
};

TEST_F(AdvertsTest, EndAsTheSettingsSay) {
    const struct {
        AdvertKind kind;
        std::string ending;
        std::vector<std::string> told;
    } cases[] = {
        {AdvertKind::Rewarded, "Earn", {"pause", "opened", "rewarded", "resume", "closed"}},
        {AdvertKind::Rewarded, "EarnLate", {"pause", "opened", "resume", "closed", "rewarded"}},
        {AdvertKind::RewardedInterstitial, "Close", {"pause", "opened", "resume", "closed"}},
        {AdvertKind::Interstitial, "Earn", {"pause", "opened", "resume", "closed"}},
        {AdvertKind::AppOpen, "Fail", {"failed"}},
    };
    for (const auto& [kind, ending, told] : cases) {
        const auto advert = Load(kind, ending);
        EXPECT_EQ(advert->error, "");
        ASSERT_TRUE(advert->CanShow());
        advert->Show();
        EXPECT_FALSE(advert->CanShow()) << "it can be shown once";
        world.Step(5);
        EXPECT_EQ(game.Told(), told) << EnumName(kind) << " " << ending;
    }
}

TEST_F(AdvertsTest, CanTakeTimeToLoad) {
    ServiceSettings::Set("advert.Rewarded", "Earn");
    ServiceSettings::Set("advert.loadTime", "2");
    const auto advert = Adverts::Load(AdvertKind::Rewarded, "unit");
    world.Step(19, 0.1f);
    EXPECT_FALSE(advert->IsDone() || advert->CanShow());
    world.Step(2, 0.1f);
    EXPECT_TRUE(advert->CanShow());
}

TEST_F(AdvertsTest, DoNotComeByThemselvesWithoutANetwork) {
    for (const AdvertKind kind : {AdvertKind::Interstitial, AdvertKind::AppOpen}) {
        const auto advert = Load(kind, "");
        EXPECT_NE(advert->error, "");
        EXPECT_FALSE(advert->CanShow());
        advert->Show();
        world.Step();
        EXPECT_THAT(game.Told(), ElementsAre("failed"));
    }
    const auto banner = Adverts::LoadBanner("unit");
    world.Step();
    EXPECT_TRUE(banner->IsDone() && !banner->error.empty());
}

TEST_F(AdvertsTest, HoldTheGameUntilThePlayerHasChosen) {
    const auto advert = Load(AdvertKind::Rewarded, "Ask");
    Input::FeedTouch(5, TouchPhase::Began, {600, 600});
    world.Step();
    advert->Show();
    advert->Destroy();
    world.Step();
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].phase, TouchPhase::Canceled) << "the game's touches are cancelled";

    const int frames = game.frames;
    const std::size_t touches = game.touches;
    const double now = Time::Now(), realNow = Time::RealNow();
    world.Step(60);
    Tap({360, 1000});
    Engine::Pause(true);
    Engine::Pause(false);
    EXPECT_THAT(game.Told(), ElementsAre("pause", "opened")) << "nothing else ends it";
    Tap({360, 580});
    EXPECT_THAT(game.Told(), ElementsAre("rewarded", "resume", "closed"));
    EXPECT_EQ(game.frames, frames);
    EXPECT_EQ(Time::Now(), now);
    EXPECT_GT(Time::RealNow(), realNow + 1);
    world.Step();
    EXPECT_EQ(game.frames, frames + 1);
    EXPECT_EQ(game.touches, touches) << "taps on an advert don't reach the game";

    const auto first = Load(AdvertKind::Interstitial, "Ask");
    const auto second = Load(AdvertKind::Interstitial, "Close");
    first->Show();
    second->Show();
    world.Step(2);
    Tap({360, 440});
    world.Step();
    EXPECT_THAT(game.Told(), ElementsAre("failed", "pause", "opened", "resume", "closed")) << "one at a time";
    EXPECT_THAT(world.problems, IsEmpty());
}

TEST_F(AdvertsTest, ABannerLiesAlongTheLowerEdge) {
    const auto lowerEdge = [&] {
        world.Step();
        const Pixels picture = Picture::Capture();
        return picture.At(10, picture.height - 10).Hex();
    };
    ServiceSettings::Set("advert.Banner", "true");
    auto banner = Adverts::LoadBanner("unit");
    world.Step();
    ASSERT_EQ(banner->error, "");
    EXPECT_EQ(banner->Size(), Vector2(720, 112));
    banner->Show();
    const std::string paper = lowerEdge();
    EXPECT_NE(paper, "000000");
    banner->Hide();
    EXPECT_EQ(lowerEdge(), "000000");
    banner->Show();
    EXPECT_EQ(lowerEdge(), paper);
    banner = nullptr;
    EXPECT_EQ(lowerEdge(), "000000") << "it is removed when it is dropped";
}

}  // namespace
