#include <SDL.h>

#include "engine/base/Date.h"
#include "engine/input/Input.h"
#include "engine/services/Analytics.h"
#include "engine/services/Application.h"
#include "engine/services/AssetPacks.h"
#include "engine/services/Device.h"
#include "engine/services/Haptics.h"
#include "engine/services/RemoteValues.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::MatchesRegex;

namespace {

std::string DataFile(const std::string& name) { return Files::Path(Files::DataFolder(), name); }

TEST(ServiceSettings, AreReadFromATable) {
    World world;
    Files::Write(DataFile("services.txt"),
                 "# name   value\n\n"
                 "leaderboard.address\thttps://example.org/a#b c  # where scores go\r\n"
                 "  limit 2.5\n"
                 "empty   # nothing\n"
                 "advert.AppOpen Perhaps");
    EXPECT_EQ(ServiceSettings::Text("leaderboard.address"), "https://example.org/a#b c");
    EXPECT_EQ(ServiceSettings::Get("limit", 1.0f), 2.5f);
    for (const char* name : {"empty", "missing", "#"}) {
        EXPECT_EQ(ServiceSettings::Text(name), "");
        EXPECT_EQ(ServiceSettings::Get(name, 7), 7);
    }
    EXPECT_THAT(world.problems, IsEmpty());
    EXPECT_NE(Adverts::Load(AdvertKind::AppOpen, "unit")->error, "");
    EXPECT_THAT(world.problems, ElementsAre(HasSubstr("services.txt: advert.AppOpen can't be \"Perhaps\"")));
}

TEST(ServiceSettings, OfThePlayerReplaceSingleLinesOfTheRelease) {
    World world;
    world.Write("../services.txt", "server.host https://example.org\ndevice.language fr\npack.mobileData Ask\n");
    Files::Write(DataFile("services.txt"), "device.language ko\npack.mobileData\n");
    EXPECT_EQ(ServiceSettings::Text("server.host"), "https://example.org");
    EXPECT_EQ(ServiceSettings::Text("device.language"), "ko");
    EXPECT_EQ(ServiceSettings::Text("pack.mobileData"), "");
}

TEST(Analytics, KeepsALineForEachEvent) {
    World world;
    Analytics::Design("FreePlay:PlaySong:two\nlines");
    Analytics::Design("Level", 2.5f);
    Analytics::Progression(ProgressionStatus::Complete, "StoryMode_song_index_3", 0);
    Analytics::Resource(ResourceFlow::Sink, "Coin", 120, "BonusCoin", "UnlockCharacter");
    Analytics::AdvertShown(AdvertKind::Rewarded, "Test", "unit-1");
    EXPECT_THAT(Files::ReadText(DataFile("analytics.txt")),
                MatchesRegex("....-..-.. ..:..:..\tdesign\tFreePlay:PlaySong:two lines\t\n"
                             ".*\tdesign\tLevel\t2.5\n"
                             ".*\tprogression\tComplete\tStoryMode_song_index_3\t0\n"
                             ".*\tresource\tSink\tCoin\t120\tBonusCoin\tUnlockCharacter\n"
                             ".*\tadvert\tRewarded\tTest\tunit-1\n"));

    const std::string full(2000000, 'x');
    Files::Write(DataFile("analytics.txt"), full);
    Analytics::Design("new");
    EXPECT_LT(Files::ReadText(DataFile("analytics.txt")).size(), 100u) << "a full file is set aside";
    EXPECT_EQ(Files::ReadText(DataFile("analytics.old.txt")), full);
    EXPECT_THAT(world.problems, IsEmpty());
}

TEST(RemoteValues, HoldAsLongAsTheFileIsThere) {
    World world;
    const auto originOfFetch = [&] {
        const auto fetch = RemoteValues::Fetch("production", {{"game", "duelody"}});
        world.Step();
        EXPECT_TRUE(fetch->IsDone());
        return fetch->value;
    };
    EXPECT_FALSE(RemoteValues::IsReady());
    EXPECT_EQ(RemoteValues::Get("MAXHEL"), std::nullopt);
    EXPECT_EQ(originOfFetch(), ValueOrigin::Default);

    Files::Write(DataFile("remote.json"),
                 R"({"MAXHEL": 50, "IDS": "bf,zirovu", "banner": {"z": [1, true], "a": "\n"}})");
    EXPECT_TRUE(RemoteValues::IsReady());
    EXPECT_EQ(RemoteValues::Get("MAXHEL"), "50");
    EXPECT_EQ(RemoteValues::Get("IDS"), "bf,zirovu");
    EXPECT_EQ(RemoteValues::Get("banner"), R"({"z":[1,true],"a":"\n"})");
    EXPECT_EQ(RemoteValues::Get("other"), std::nullopt);
    EXPECT_EQ(originOfFetch(), ValueOrigin::Remote);

    EXPECT_THAT(world.problems, IsEmpty());
    Files::Write(DataFile("remote.json"), "[50]");
    EXPECT_FALSE(RemoteValues::IsReady());
    EXPECT_EQ(RemoteValues::Get("MAXHEL"), std::nullopt);
    EXPECT_THAT(world.problems, ElementsAre(HasSubstr("remote.json"))) << "logged once";
    Files::Delete(DataFile("remote.json"));
    EXPECT_FALSE(RemoteValues::IsReady());

    world.Write("../remote.json", R"({"MAXHEL": 40})");
    EXPECT_EQ(RemoteValues::Get("MAXHEL"), "40") << "it came with the game";
    Files::Write(DataFile("remote.json"), R"({"IDS": "bf"})");
    EXPECT_EQ(RemoteValues::Get("MAXHEL"), std::nullopt) << "the player's own replaces it";
}

TEST(AssetPacks, ComeFromTheirFolder) {
    World world;
    Files::Write(DataFile("packs/week1/maps/tutorial.txt"), "map");
    Files::Write(DataFile("packs/broken"), "no bundle");
    Files::Write(DataFile("secret/a.txt"), "");
    const struct {
        std::string name;
        PackError error;
    } cases[] = {
        {"week1", PackError::None},           {"broken", PackError::Unreadable},
        {"week2", PackError::NoSuchPack},     {"", PackError::NoSuchPack},
        {"../secret", PackError::NoSuchPack}, {std::string(300, 'w'), PackError::NoSuchPack},
    };
    for (const auto& [name, error] : cases) {
        EXPECT_EQ(AssetPacks::IsDownloaded(name), error != PackError::NoSuchPack) << name;
        const auto request = AssetPacks::Request(name);
        EXPECT_FALSE(request->IsDone());
        world.Step();
        EXPECT_TRUE(request->IsDone());
        EXPECT_EQ(request->error, error) << name;
        EXPECT_EQ(request->bundle && request->bundle->Load<TextAsset>("tutorial")->text == "map",
                  error == PackError::None);
    }
}

TEST(AssetPacks, WaitForWifiOrConsent) {
    World world;
    Files::Write(DataFile("packs/week1/maps/tutorial.txt"), "map");
    ServiceSettings::Set("pack.mobileData", "Denied");
    const auto request = AssetPacks::Request("week1"), canceled = AssetPacks::Request("week1");
    const auto ask = [&] {
        const auto question = AssetPacks::AskForMobileData();
        world.Step();
        return question->value;
    };
    EXPECT_EQ(ask(), Consent::Denied);
    EXPECT_EQ(request->status, PackStatus::WaitingForWifi);
    canceled->Cancel();
    EXPECT_EQ(canceled->error, PackError::Canceled);
    ServiceSettings::Set("pack.mobileData", "Accepted");
    EXPECT_EQ(ask(), Consent::Accepted);
    world.Step();
    EXPECT_TRUE(request->IsDone());
    EXPECT_EQ(request->error, PackError::None);
    EXPECT_EQ(canceled->error, PackError::Canceled);
}

TEST(AssetPacks, MayTakeTimeAndAskThePlayer) {
    World world({}, World::Assets::OfTheGame);
    Files::Write(DataFile("packs/week1/maps/tutorial.txt"), "map");
    ServiceSettings::Set("pack.loadTime", "2");
    ServiceSettings::Set("pack.mobileData", "Ask");
    const auto request = AssetPacks::Request("week1");
    for (const Consent chosen : {Consent::Denied, Consent::Accepted}) {
        const auto consent = AssetPacks::AskForMobileData();
        world.Step(30, 0.1f);
        EXPECT_FALSE(consent->IsDone());
        EXPECT_EQ(request->status, PackStatus::WaitingForWifi);
        const float height = chosen == Consent::Accepted ? 590 : 475;  // of its button
        Input::FeedTouch(0, TouchPhase::Began, {360, height});
        Input::FeedTouch(0, TouchPhase::Ended, {360, height});
        world.Step(2);
        ASSERT_TRUE(consent->IsDone());
        EXPECT_EQ(consent->value, chosen);
        EXPECT_FALSE(Scenes::FindObject("TestQuestion"));
    }
    world.Step(10, 0.1f);
    EXPECT_EQ(request->status, PackStatus::Downloading);
    EXPECT_NEAR(request->progress, 0.5f, 0.06f);
    world.Step(11, 0.1f);
    EXPECT_TRUE(request->bundle);
}

TEST(Device, KeepsItsId) {
    std::string id;
    {
        World world;
        id = Device::Id();
        EXPECT_THAT(id, MatchesRegex("[0-9a-f-]*"));
        EXPECT_EQ(id.size(), 36u);
        EXPECT_EQ(Device::Id(), id);
        EXPECT_EQ(Files::ReadText(DataFile("device-id.txt")), id);
    }
    World world;
    Files::Write(DataFile("device-id.txt"), id);
    EXPECT_EQ(Device::Id(), id);
}

TEST(Device, WritesDaysInAWayThatDateReads) {
    World world;
    const std::string pattern = Device::DayPattern();
    const Date day{2026, 3, 14};
    EXPECT_EQ(Date::Parse(day.Text(pattern), pattern), day) << pattern;
}

TEST(Device, KnowsTheDaysOfEachRegion) {
    const std::pair<const char*, const char*> cases[] = {
        {"%d/%m/%y", "d/M/yyyy"},              // Britain
        {"%m/%d/%Y", "M/d/yyyy"},              // the United States
        {"%-d.%-m.%Y", "d.M.yyyy"},            // Czechia
        {"%e.%m.%Y", "d.M.yyyy"},              // Bulgaria
        {"%d. %m. %Y", "d. M. yyyy"},          // Slovenia
        {"%Y.%m.%d.", "yyyy.M.d."},            // Latvia
        {"%Oy/%Om/%Od", "yyyy/M/d"},           // Iran
        {"%d/%m/%Ey", "d/M/yyyy"},             // Thailand
        {"%F", "yyyy-M-d"},                    // Taiwan, in Latin letters
        {"%d. %b %Y", "d/M/yyyy"},             // Norway
        {"%A, %B %d, %Y", "M/d/yyyy"},         // Hong Kong, in English
        {"%Y年%m月%d日 %A", "yyyy/M/d"},       // and in Chinese
        {"%a, %Y.eko %bren %da", "yyyy/M/d"},  // the Basque Country
        {"%OC%Oy %b %Od %A", "yyyy/M/d"},      // Myanmar
    };
    for (const auto& [format, pattern] : cases) EXPECT_EQ(Device::DayPatternOf(format), pattern) << format;
}

TEST(Application, OpensWebAddressesOnly) {
    World world;
    for (const char* url : {"file:///etc/passwd", "javascript:alert(1)", "--help", "example.org", ""}) {
        world.problems.clear();
        EXPECT_FALSE(Application::OpenAddress(url));
        EXPECT_THAT(world.problems, ElementsAre(HasSubstr("no web address"))) << url;
    }
    world.problems.clear();
    EXPECT_FALSE(Application::OpenAddress("https://example.org/?a=1")) << "there is no browser without a screen";
    EXPECT_THAT(world.problems, IsEmpty());
}

TEST(Haptics, AreFeltInAGameController) {
    World world;
    EXPECT_FALSE(Haptics::Play(Haptic::Failure)) << "there is no game controller";

    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
    static std::vector<int> felt;
    SDL_VirtualJoystickDesc pad{};
    pad.version = SDL_VIRTUAL_JOYSTICK_DESC_VERSION;
    pad.type = SDL_JOYSTICK_TYPE_GAMECONTROLLER;
    pad.naxes = 6;
    pad.nbuttons = 15;
    pad.Rumble = [](void*, Uint16 low, Uint16) {
        felt.push_back(low);
        SDL_version sdl;
        SDL_GetVersion(&sdl);
        return sdl.patch < 50 ? 0 : 1;  // success; from 2.32.50 on, SDL 3 is behind it, and takes a 0 for a failure
    };
    const int index = SDL_JoystickAttachVirtualEx(&pad);
    SDL_GameController* controller = SDL_GameControllerOpen(index);
    ASSERT_TRUE(controller) << SDL_GetError();
    EXPECT_TRUE(Haptics::Play(Haptic::MediumImpact));
    Haptics::Stop();
    Haptics::SetEnabled(false);
    EXPECT_FALSE(Haptics::Play(Haptic::Failure));
    EXPECT_THAT(felt, ElementsAre(testing::Gt(0), 0));
    SDL_GameControllerClose(controller);
    SDL_JoystickDetachVirtual(index);
    SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
}

}  // namespace
