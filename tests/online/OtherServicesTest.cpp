/*
 * Checks three smaller online helpers against a local server: announcements with their backup, the
 * lookup of the player's country, and the watch over the connection. Announcements and Country
 * each ask one question, step the game until it is settled and return the result as text that is
 * easy to compare. The tests then change settings or the server's answers and ask again.
 */
#include "engine/services/ServiceSettings.h"
#include "online/GSHelper.h"
#include "online/GeoCountry.h"
#include "online/NetworkConnectionStatus.h"
#include "tests/OnlineGame.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
using testing::StartsWith;

namespace {

// Has no behaviour of its own and only gives the country lookup a component to run its routine on.
class Caller : public Component {};
DESCRIBE(Caller, BASE(Component))

struct OtherServices : testing::Test {
    OnlineGame game;

    // "none", or the texts of the banners; each question is answered once.
    std::vector<std::string> Announcements() {
        std::vector<std::string> texts;
        int calls = 0;
        GSHelper::RQGetAdsData("untitled.Android", "home-fullscreen", [&](const std::optional<BannerDataList>& found) {
            ++calls;
            // No value means that the question failed, which differs from an empty list: that one
            // would leave the texts empty.
            if (!found) texts.emplace_back("none");
            for (const BannerData& banner : found.value_or(BannerDataList()).list) texts.push_back(banner.text);
        });
        EXPECT_TRUE(game.StepUntil([&] { return calls > 0; }));
        game.Step(5);
        EXPECT_EQ(calls, 1);
        return texts;
    }

    std::string Country() {
        std::string found;
        auto& caller = Object::Create("Caller").Add<Caller>();
        const Routine asking = caller.StartRoutine(GeoCountry::GetCurrentGeoCountry(
            [&](bool isKnown, const std::string& country) { found += (isKnown ? "known: " : "unknown: ") + country; }));
        // Waits for the routine and not for the callback, because with requests switched off there
        // is no callback to wait for.
        EXPECT_TRUE(game.StepUntil([&] { return asking.IsDone(); }));
        return found;
    }
};

TEST_F(OtherServices, AnnouncementsComeFromTheHostedServiceOrItsBackup) {
    Json data = game.server.Data();
    data["announcements"].Add(Json::Parse(R"({"gameId": "Android", "text": "A new week!"})"));
    game.server.SetData(data);
    EXPECT_THAT(Announcements(), ElementsAre("A new week!"));

    // From here on the hosted service turns the game down, so the later answers depend on the
    // backup alone.
    ServiceSettings::Set("hosted.secret", "wrong");
    EXPECT_THAT(Announcements(), ElementsAre("none")) << "it says that it has no such function";
    GameConstants::USE_BACKUP_SERVER = 1;
    EXPECT_THAT(Announcements(), ElementsAre("A new week!"));
    // One request in all: the backup was left alone while the hosted service answered, and also
    // while the backup was switched off.
    EXPECT_THAT(game.server.Requests("/backup/ads_master.json"), ElementsAre(StartsWith("GET ")));

    // The backup is the last resort, so when its answer is of no use either, the caller hears
    // "none" exactly once.
    for (const auto& talk : {Gives("{}"), Gives(""), Gives("<html>"), Gives(R"({"error": 1})", "500 Oh"), Says("")}) {
        game.server.Answer("/backup/ads_master.json", talk);
        EXPECT_THAT(Announcements(), ElementsAre("none"));
    }
    for (const char* secret : {"hostedKey", "hostedSecret"}) {
        EXPECT_THAT(Log::Recent(), Not(HasSubstr(data[secret].Text())));
    }
}

TEST_F(OtherServices, TheCountryIsAsGoodAsTheAnswer) {
    EXPECT_EQ(Country(), "known: SE");
    // The status in the body decides whether the country counts as known, and the code is handed
    // on as it came, even with "fail" or when it is missing. With an HTTP error the body is not
    // used, so "VN" is lost in the third row.
    const struct {
        WebServer::Talk talk;
        std::string found;
    } cases[] = {
        {Gives(R"({"status": "success"})"), "known: "},
        {Gives(R"({"status": "fail", "countryCode": "VN"})"), "unknown: VN"},
        {Gives(R"({"status": "success", "countryCode": "VN"})", "503 Busy"), "unknown: "},
        {Gives("<html>"), "unknown: "},
        {Says(""), "unknown: "},
    };
    for (const auto& [talk, found] : cases) {
        game.server.Answer("/json", talk);
        EXPECT_EQ(Country(), found);
    }
    GameConstants::IS_CALL_API_REQUEST = 0;
    EXPECT_EQ(Country(), "") << "nobody is asked, and nobody called";
}

TEST_F(OtherServices, TheNetworkIsGoneAfterSoManyFailuresInARow) {
    auto& status = Object::Create("Network").Add<NetworkConnectionStatus>();
    status.checkNetworkURL = game.server.Url("/json");
    // A short pause between checks keeps the test quick; three failures in a row are needed before
    // the connection counts as lost.
    status.checkNetworkTime = 0.01f;
    status.checkNetworkCount = 3;
    game.Step();
    EXPECT_EQ(NetworkConnectionStatus::ins, &status);
    EXPECT_THAT(game.server.Requests("/json"), IsEmpty()) << "it is not active";

    status.SetActive(true);
    // More than five checks went well, which is past the limit of three, so good answers do not
    // use it up.
    EXPECT_TRUE(game.StepUntil([&] { return game.server.Requests("/json").size() > 5; }));
    EXPECT_TRUE(status.isConnected);
    game.server.Stop();
    EXPECT_TRUE(game.StepUntil([&] { return !status.isConnected; }));
    EXPECT_FALSE(status.isChecking) << "it gives up";

    int answers = 0;
    // Adds 1 for no connection and 100 for a connection, so 101 means one answer of each kind.
    const auto count = [&](bool isConnected) { answers += isConnected ? 100 : 1; };
    status.checkNetwork(count);
    EXPECT_TRUE(game.StepUntil([&] { return answers == 1; }));
    game.server.Start();
    status.checkNetwork(count);
    EXPECT_TRUE(game.StepUntil([&] { return answers == 101; }));
    EXPECT_FALSE(status.isConnected) << "a single question changes nothing";
    // Starts the checks again after they had given up, and only these bring the status back.
    status.SetActive(true);
    EXPECT_TRUE(game.StepUntil([&] { return status.isConnected; }));
}

}  // namespace
