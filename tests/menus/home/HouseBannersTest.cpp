// Banners of our own on the title, from the server to the player's fingers.
#include "content/profile/ServiceRegistry.h"
#include "core/GameConstants.h"
#include "engine/input/Input.h"
#include "engine/services/Application.h"
#include "engine/storage/JsonRecord.h"
#include "engine/storage/Preferences.h"
#include "menus/home/ExitGamePopup.h"
#include "menus/home/HomeController.h"
#include "meta/achievements/AchievementEventHandler.h"
#include "online/CloudAdsBannerController.h"
#include "online/CloudAdsBannerStorage.h"
#include "tests/OnlineGame.h"

using namespace game;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

RawCloudAdsBanner Banner(const std::string& id, const std::string& place, const std::string& text = "A text") {
    return {.id = id, .adsId = place, .text = text, .url = "https://example.org/" + id};
}

// The real title of a player who has been here before.
struct Title : testing::Test {
    OnlineGame game{{}, World::Assets::OfTheGame};

    Title() { Preferences::SetInt("number_time_play_game", 1); }

    void Serve(const std::vector<RawCloudAdsBanner>& banners) {
        CloudAdsBannerCollection list;
        list.banners = banners;
        Json sent = Json::ParseObject(ToJson(list));
        Json data = game.server.Data();
        data["banners"] = sent["banners"];
        game.server.SetData(data);
    }
    void Enter() {
        game.Open("Loading");
        EXPECT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "Home"; }));
        game.Step(60);
    }
    void EnterAgain() {
        game.Open("Home");
        game.Step(60);
    }
    static CloudAdsBannerItemController* Place(const char* name) {
        const auto banners = Scenes::Find<CloudAdsBannerController>();
        return banners ? banners->object().Find(name)->Get<CloudAdsBannerItemController>() : nullptr;
    }
    static std::string Shown() {
        std::string shown;
        for (const char* name : {"Strip", "Support", "News", "Update"}) {
            const auto* place = Place(name);
            if (place && place->object().IsActiveInHierarchy()) shown += std::string(shown.empty() ? "" : " ") + name;
        }
        return shown;
    }
    void WaitFor(const std::string& shown, const char* when = "") {
        game.StepUntil([&] { return Shown() == shown; });
        EXPECT_EQ(Shown(), shown) << when;
    }
    void LetAnswersCome() {
        int frames = 0;
        game.StepUntil([&] { return ++frames > 300; });
    }
    int Count(const char* what, const char* banner) {
        int count = 0;
        game.StepUntil([&] {
            Json data = game.server.Data();
            return (count = data[what][banner].Int()) > 0;
        });
        return count;
    }
};

TEST_F(Title, ShowsBannersAndTellsWhatBecameOfThem) {
    RawCloudAdsBanner support = Banner("c", "support");
    support.imageUrl = game.server.Url("/pictures/ui/button.png");
    Serve({Banner("a", "home-banner", "First"), Banner("b", "home-banner", "Second"), support});
    Enter();
    WaitFor("Strip Support");
    EXPECT_EQ(Count("views", "a"), 1);
    EXPECT_EQ(Count("views", "c"), 1);
    CloudAdsBannerItemController& strip = *Place("Strip");
    EXPECT_EQ(strip.content->text, "First");

    game.Step();
    strip.btnPrev->Click();
    EXPECT_EQ(strip.content->text, "Second") << "the last one is before the first";
    EXPECT_EQ(Count("views", "b"), 1);
    strip.OnClick();
    EXPECT_EQ(Count("clicks", "b"), 1);
    EXPECT_THAT(Log::Recent(), HasSubstr("Opening https://example.org/b"));

    game.server.Stop();
    EnterAgain();
    WaitFor("Strip", "they are kept on the device; the other place needs a picture");
    EXPECT_EQ(Place("Strip")->content->text, "First") << "the other one was tapped";

    game.server.Start();
    support.id = "d";
    Serve({support});
    GameConstants::CLOUD_BANNER_EXPIRE_HOURS = 0;
    EnterAgain();
    WaitFor("Support", "new ones have taken their place");
}

TEST_F(Title, OpensOnePanelAtATime) {
    RawCloudAdsBanner update = Banner("update", "force-update");
    update.gamePackageIds = {Application::Id()};
    update.gameVersion = "9";
    Serve({Banner("news", "home-fullscreen"), update});
    Enter();
    WaitFor("Update");
    Place("Update")->object().SetActive(false);
    WaitFor("News");

    Input::FeedKey("Escape", true);
    game.Step(30);
    EXPECT_EQ(Shown(), "");
    EXPECT_FALSE(Scenes::Find<ExitGamePopup>()->gShow->IsActive()) << "the back key closes a banner first";
}

TEST_F(Title, TellsOfAchievementsBeforeItOpensBanners) {
    Serve({Banner("news", "home-fullscreen")});
    Enter();
    WaitFor("News");
    const auto& achievements = AchievementEventHandler::Instance();
    achievements.achievementNotificationController->Show({achievements.achievementCollection->AllAchievements()[0]});
    EnterAgain();
    game.Step(60);
    EXPECT_EQ(Shown(), "") << "a finger would close the wrong one";
    WaitFor("News");
}

TEST_F(Title, HasNoBannersAtTheFirstVisit) {
    Preferences::SetInt("number_time_play_game", 0);
    Serve({Banner("a", "home-banner"), Banner("news", "home-fullscreen")});
    Enter();
    LetAnswersCome();
    EXPECT_EQ(Shown(), "");
    EXPECT_THAT(game.server.Requests("/adsBanners"), IsEmpty());
}

TEST_F(Title, IsAsEverWhenNothingGoodComes) {
    RawCloudAdsBanner broken = Banner("a", "home-banner", "");
    broken.imageUrl = game.server.Url("/broken.png");
    const struct {
        const char* what;
        std::function<void()> happens;
    } cases[] = {
        {"a page", [&] { game.server.Answer("/adsBanners", Gives("<html>")); }},
        {"an error", [&] { game.server.Answer("/adsBanners", Gives(R"({"error": "Busy"})", "500 Oh")); }},
        {"too much", [&] { game.server.Answer("/adsBanners", Gives(std::string(1 << 20, ' '))); }},
        {"half of it",
         [&] { game.server.Answer("/adsBanners", Says("HTTP/1.1 200 OK\r\nContent-Length: 99\r\n\r\n{")); }},
        {"neither words nor a picture",
         [&] {
             game.server.Answer("/adsBanners");
             game.server.Answer("/broken.png", Gives("<html>"));
             Serve({broken});
         }},
    };
    Enter();
    GameConstants::CLOUD_BANNER_EXPIRE_HOURS = 0;
    for (const auto& [what, happens] : cases) {
        happens();
        const std::size_t before = game.server.Requests("/adsBanners").size();
        EnterAgain();
        EXPECT_TRUE(game.StepUntil([&] { return game.server.Requests("/adsBanners").size() > before; })) << what;
        LetAnswersCome();
        WaitFor("", what);
    }
}

TEST_F(Title, AndTheModesStayClearWithoutANetwork) {
    game.server.Stop();
    Enter();
    WaitFor("");
    Scenes::Find<HomeController>()->EnterGame();
    game.Step(200);
    EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4");
    for (const char* notice : {"ForceUpdate", "ContactAdmin"}) {
        EXPECT_FALSE(Scenes::FindObject(notice)->Find("Notice")->IsActive()) << notice;
    }
}

TEST_F(Title, KeepsTheListForAPlayerWhoHasGoneOn) {
    std::atomic<bool> isSlow = true;
    game.server.Answer("/adsBanners", [&](WebServer::Caller& caller) {
        while (isSlow) std::this_thread::yield();
        caller.Send(AnswerWith(R"({"banners": [{"id": "a", "adsId": "home-banner", "text": "Late"}]})"));
    });
    Enter();
    EXPECT_TRUE(game.StepUntil([&] { return !game.server.Requests("/adsBanners").empty(); }));
    Scenes::Find<HomeController>()->EnterGame();
    game.Step(30);
    EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4");
    isSlow = false;
    const auto& store = ServiceRegistry::Instance().BannerStorage();
    EXPECT_TRUE(game.StepUntil([&] { return !store.LoadCollection()->Expired(); }));
}

}  // namespace
