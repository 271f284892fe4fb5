// What the game tells a player about versions and countries.
#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "menus/home/NoticeNewVersionController.h"
#include "tests/OnlineGame.h"
#include "tests/content/Catalogues.h"
#include "ui/CommonPopup.h"

using namespace game;
using testing::HasSubstr;

namespace {

constexpr const char* scene = R"(<scene><object name="Queue"><PopupQueue/></object>
    <object template="menus/notices/ForceUpdate"/><object template="menus/notices/ContactAdmin"/>
    <object name="NewVersion"><NoticeNewVersionController/></object><object template="ui/CommonPopup"/></scene>)";

struct Notices : testing::Test {
    OnlineGame game{{{"scenes/Menu.xml", scene}}, World::Assets::OfTheGameButScenes};
    LevelController& level = Object::Create("Level").Add<LevelController>();

    Notices() {
        level.object().KeepAcrossScenes();
        level.PrepareListSong(Catalogue({{"a", 0}, {"b", 1}, {"c", 2}}));
        GameConstants::CONTACT_ADMIN_COUNTRIES = "";
        PlayerSaveData::SetNumberTimePlayGame(1);
        Enter();
        PlayerSaveData::SetNumberTimePlayGame(2);
    }
    void Enter() {
        game.Open("Menu");
        game.Step(5);
    }
    static bool IsOpen(const char* notice) { return Scenes::FindObject(notice)->Find("Notice")->IsActive(); }
};

TEST_F(Notices, ForceAnUpdateOnWhoHasClearedEnough) {
    const struct {
        int enabled, weeks;
        const char* address;
        bool isOpen;
    } cases[] = {{1, 1, "https://example.org", true},
                 {0, 1, "https://example.org", false},
                 {1, -1, "https://example.org", false},
                 {1, 2, "https://example.org", false},
                 {1, 9, "https://example.org", false},
                 {1, -2, "https://example.org", false},
                 {1, 1, "", false},
                 {1, 1, "market:game", false}};
    for (const char* week : {"week0", "week1"}) PlayerSaveData::SetWeekComplete(GameMode::StoryMode, week, 1);
    for (const auto& [enabled, weeks, address, isOpen] : cases) {
        GameConstants::FORCE_UPDATE_ENABLED = enabled;
        GameConstants::FORCE_UPDATE_WEEKS = weeks;
        GameConstants::FORCE_UPDATE_URL = address;
        Enter();
        EXPECT_EQ(IsOpen("ForceUpdate"), isOpen) << enabled << " " << weeks << " " << address;
    }
}

TEST_F(Notices, GreetTheCountriesThatAreMeant) {
    const struct {
        const char* countries;
        const char* here;
        bool isOpen;
    } cases[] = {{"CN,SE", "SE", true}, {"CN", "SE", false}, {"", "", false}, {"SE", "", false}};
    for (const auto& [countries, here, isOpen] : cases) {
        GameConstants::CONTACT_ADMIN_COUNTRIES = countries;
        Json data = game.server.Data();
        data["country"] = here;
        game.server.SetData(data);
        const std::size_t before = game.server.Requests("/json").size();
        Enter();
        game.StepUntil([&] { return game.server.Requests("/json").size() > before; });
        EXPECT_EQ(game.StepUntil([&] { return IsOpen("ContactAdmin") == isOpen; }), true) << countries << here;
    }
}

TEST_F(Notices, OfferTheNewVersionOfASong) {
    Enter();
    NoticeNewVersionController& notice = *NoticeNewVersionController::ins;
    int goesOn = 0;
    const auto ask = [&](const char* weeks, Shared<Song> song) {
        goesOn = 0;
        GameConstants::NEW_VERSION_WEEK_IDS = weeks;
        notice.CheckAndShowNewGameVersionPopup(song, "https://example.org/new", [&] { ++goesOn; });
        return CommonPopup::ins->container->IsActive();
    };
    const auto song = std::make_shared<Song>();
    song->songName = "Alpha";
    song->singer = "Beta";
    EXPECT_FALSE(ask("", song)) << "no week is named, and this song has none";
    EXPECT_EQ(goesOn, 1);
    song->weekId = "week3";
    EXPECT_FALSE(ask("week1,week30", song));
    EXPECT_FALSE(ask("week1,week3", nullptr));
    EXPECT_EQ(goesOn, 1);

    ASSERT_TRUE(ask("week1,week3", song));
    EXPECT_THAT(CommonPopup::ins->messageText->text, HasSubstr("<color=#FF8000>Alpha</color>"));
    EXPECT_THAT(CommonPopup::ins->messageText->text, HasSubstr("<color=#FF8000>Beta</color>"));
    game.Step();
    CommonPopup::ins->button1->Click();
    EXPECT_EQ(goesOn, 0);
    EXPECT_THAT(Log::Recent(), HasSubstr("Opening https://example.org/new"));
    CommonPopup::ins->button2->Click();
    EXPECT_EQ(goesOn, 1);
    EXPECT_FALSE(CommonPopup::ins->container->IsActive());
}

}  // namespace
