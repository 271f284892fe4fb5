#include "online/BannerAds.h"

#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "core/remote/RemoteConfig.h"
#include "engine/services/Adverts.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Files.h"
#include "online/AdsManager.h"
#include "tests/OnlineGame.h"
#include "tests/content/Catalogues.h"

using namespace game;
using testing::AnyOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr const char* scene = R"(<scene>
    <object name="Title"><BannerAds id="home-fullscreen" gShow="Seen" image="Image" text="Text"/>
        <object name="Seen" active="false"><object name="Image"><RawImage/></object><object name="Text"><Text/></object></object>
    </object>
    <object name="Result"><BannerAds id="result-Singer of A" gShow="Seen" image="Image" text="Text"/>
        <object name="Seen" active="false"><object name="Image"><RawImage/></object><object name="Text"><Text/></object></object>
    </object>
</scene>)";

struct Announcements : testing::Test {
    OnlineGame game{{{"scenes/Title.xml", scene}, {"scenes/Other.xml", "<scene/>"}}};
    LevelController& level = Object::Create("Level").Add<LevelController>();
    RemoteConfig& remote = Object::Create("Remote").Add<RemoteConfig>();

    Announcements() {
        level.object().KeepAcrossScenes();
        level.PrepareListSong(Catalogue({{"a", 0}, {"b", 1}}));
        game.Step();
        GameConstants::BANNERS_FROM_SERVER = 1;
    }
    void Serve(const std::string& list) {
        Json data = game.server.Data();
        data["announcements"] = Json::Parse(list);
        game.server.SetData(data);
    }
    bool Open() {
        game.Open("Title");
        return game.StepUntil([] { return BannerAds::listBanner.has_value(); }) && (game.Step(2), true);
    }
    static BannerAds& Place(const char* name) { return *Scenes::FindObject(name)->Get<BannerAds>(); }
    static std::string Shown(const char* name) {
        const BannerAds& place = Place(name);
        return place.gShow->IsActive() ? place.text->text : "";
    }
};

TEST_F(Announcements, FindTheirPlaces) {
    Serve(R"([{"gameId": "Android", "adsId": "home-fullscreen", "text": "For all"},
              {"gameId": "untitled.Android", "adsId": "home-fullscreen", "text": "For us"},
              {"gameId": "other.iOS", "week": "SINGER OF A", "text": "Of a week"}])");
    ASSERT_TRUE(Open());
    EXPECT_EQ(Shown("Title"), "For us");
    EXPECT_EQ(Shown("Result"), "Of a week");
    game.Open("Title");
    game.Step(3);
    EXPECT_EQ(Shown("Title"), "") << "once a run is enough";
    EXPECT_EQ(Shown("Result"), "Of a week");
    EXPECT_THAT(game.server.Requests("/api/Time/current/zone"), IsEmpty());
}

// The last week of the game isn't among those that it has: the first page of the announced ones is its own,
// wherever the list names it.
TEST_F(Announcements, NameTheWeeksToCome) {
    Serve(R"([{"gameId": "Android", "week": "singer of a"},
              {"gameId": "app.android", "week": "Sea", "text": "First"}, {"gameId": "Android", "week": "Sea"},
              {"gameId": "Android", "week": "singer of b", "text": "Last"},
              {"gameId": "app.iOS", "week": "Moon"}, {"gameId": "Android", "week": ""}])");
    ASSERT_TRUE(Open());
    std::vector<std::string> weeks;
    for (const BannerData& banner : BannerAds::listWeekBanner) weeks.push_back(banner.week + ": " + banner.text);
    EXPECT_THAT(weeks, ElementsAre("singer of b: Last", "Sea: First"));
    EXPECT_EQ(level.weekBannerCount, 2);
}

TEST_F(Announcements, AreNotFetchedUnlessTheyAreWanted) {
    GameConstants::BANNERS_FROM_SERVER = 0;
    game.Open("Title");
    game.Step(10);
    EXPECT_FALSE(BannerAds::bannerFetchStarted);
    EXPECT_THAT(game.server.Requests("/callback/"), IsEmpty());
}

TEST_F(Announcements, CanComeWithTheRemoteValues) {
    GameConstants::BANNERS_FROM_REMOTE_CONFIG = 1;
    Files::Write((game.DataFolder() / "remote.json").string(),
                 R"({"banner": {"list": [{"gameId": "Android", "adsId": "home-fullscreen", "text": "Remote"}]}})");
    ASSERT_TRUE(Open());
    EXPECT_EQ(Shown("Title"), "Remote");
}

TEST_F(Announcements, CountTapsForTheirDay) {
    const auto hits = [&](std::size_t count) {
        std::vector<std::string> keys;
        game.StepUntil([&] {
            Json data = game.server.Data();
            keys.clear();
            for (const Json& hit : data["hits"]) keys.push_back(hit.Name());
            return keys.size() == count;
        });
        return keys;
    };
    Json data = game.server.Data();
    data["today"] = Json::Parse(R"({"year": 2025, "month": 3, "day": 5, "timeZone": "Europe/Amsterdam"})");
    game.server.SetData(data);
    game.Open("Title");
    Place("Title").SetData({.url = "file:///etc/passwd"});
    Place("Title").OnClick();
    EXPECT_THAT(hits(1), ElementsAre("home-fullscreen-2025-3-5"));
    EXPECT_THAT(Log::Recent(), HasSubstr("is no web address"));

    game.server.Answer("/api/Time/current/zone", Gives("<html>"));
    Place("Result").id = "result-../a?b=c";
    const auto today = [] {
        const Date now = Date::Now();
        return Format("result-../a?b=c-{0}-{1}-{2}", now.year, now.month, now.day);
    };
    const std::string before = today();  // which may be another day
    Place("Result").OnClick();
    EXPECT_THAT(hits(2), ElementsAre("home-fullscreen-2025-3-5", AnyOf(before, today())));
}

// The week screen shows one after the other in the same place.
TEST_F(Announcements, ShowThePictureOfTheLastOneOnly) {
    std::atomic<bool> isSlow = true;
    game.Open("Title");
    BannerAds& place = Place("Title");
    place.SetData({.imageUrl = game.server.Url("/pictures/ui/button.png")});
    EXPECT_TRUE(game.StepUntil([&] { return place.image->object().IsActive(); }));

    game.server.Answer("/slow.png", [&](WebServer::Caller& caller) {
        while (isSlow) std::this_thread::yield();
        caller.Send(AnswerWith("late"));
    });
    place.SetData({.imageUrl = game.server.Url("/slow.png")});
    EXPECT_FALSE(place.image->object().IsActive()) << "that is another one's";
    place.SetData({.imageUrl = game.server.Url("/pictures/ui/button.png")});
    isSlow = false;
    EXPECT_TRUE(game.StepUntil([&] { return place.image->object().IsActive(); }));
    place.SetData({.imageUrl = game.server.Url("/nothing.png"), .text = "Words"});
    game.StepUntil([&] { return game.server.Requests("/nothing.png").size() == 1; });
    game.Step(10);
    EXPECT_FALSE(place.image->object().IsActive());
}

TEST_F(Announcements, LeaveNoAdvertBesideThem) {
    auto& ads = Object::Create("Ads").Add<AdsManager>();
    ads.isShowBanner = true;
    Serve(R"([{"gameId": "Android", "adsId": "home-fullscreen", "text": "Big"}])");
    ASSERT_TRUE(Open());
    EXPECT_EQ(Shown("Title"), "Big");
    EXPECT_FALSE(AdsManager::ins->isShowBanner);
    game.Open("Other");
    EXPECT_TRUE(AdsManager::ins->isShowBanner) << "also when the player goes on without closing it";
}

}  // namespace
