/*
 * Sends the game's messages to a local server and checks both the answers and the exact requests
 * that arrive there. The clients come from ApplicationClient, and a Heard object collects what
 * each request brings. A request only moves on while the game is stepped, so the tests call
 * WaitFor before they look at a result. Later tests replace the server's answers with broken, slow
 * or missing ones to show that each request still ends with one callback.
 */
#include <gmock/gmock.h>

#include "content/delivery/ApplicationClient.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"
#include "engine/services/ServiceSettings.h"
#include "online/clients/CloudAdsBannerClient.h"
#include "online/clients/CloudLeaderboardClient.h"
#include "online/clients/CloudSupporterClient.h"
#include "tests/OnlineGame.h"

using namespace game;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
using testing::StartsWith;

namespace {

// What came of one request, and how often.
template <class Message>
struct Heard {
    int successes = 0, failures = 0;
    Message message;

    // The returned function keeps a pointer to this object, so the object has to stay in place
    // until the answer has come.
    OnMessage<Message> OnSuccess() {
        return [this](const Message& came) {
            ++successes;
            message = came;
        };
    }
    Action OnFailed() {
        return [this] { ++failures; };
    }
    bool Any() const { return successes + failures > 0; }
};

struct Clients : testing::Test {
    OnlineGame game;
    ILeaderboardClient& boards() { return ApplicationClient::Instance().LeaderboardClient(); }
    ISupporterClient& support() { return ApplicationClient::Instance().SupporterClient(); }
    IAdsBannerClient& banners() { return ApplicationClient::Instance().AdsBannerClient(); }

    // Steps a few frames more after the first callback, so that a wrong second one would be
    // counted too.
    template <class Message>
    void WaitFor(const Heard<Message>& heard) {
        EXPECT_TRUE(game.StepUntil([&] { return heard.Any(); }));
        game.Step(5);
        EXPECT_EQ(heard.successes + heard.failures, 1) << "each request is answered once";
    }
    // Asks the server directly, without the list that a leaderboard object would keep, so it shows
    // what the server has now.
    GetGameModeLeaderboardResponse Board(GameMode mode) {
        Heard<GetGameModeLeaderboardResponse> heard;
        boards().GetGameModeLeaderboard(GetGameModeLeaderboardRequest(mode), heard.OnSuccess(), heard.OnFailed());
        WaitFor(heard);
        EXPECT_EQ(heard.successes, 1);
        return heard.message;
    }
};

TEST_F(Clients, APostedScoreStandsOnItsBoardUnderTheNewestName) {
    IPlayerDataStore& store = ServiceRegistry::Instance().UserDataStorage();
    // Both scores come from the same device, so they share one row. The second post is lower but
    // carries a new name, which gives "Juno" with 120 in the end.
    for (const auto& [name, score] : {std::pair("Kit & Đỏ", 120), std::pair("Juno", 90)}) {
        store.SetPlayerName(name);
        Heard<PostGameModeScoreResponse> posted;
        boards().PostGameModeScore({GameMode::StoryMode, score}, posted.OnSuccess(), posted.OnFailed());
        WaitFor(posted);
        ASSERT_THAT(posted.message.topPlayers, SizeIs(1));
    }
    // After the restart the row can only come from what the server has stored.
    game.server.Stop();
    game.server.Start();
    const auto board = Board(GameMode::StoryMode);
    ASSERT_THAT(board.topPlayers, SizeIs(1));
    EXPECT_EQ(board.topPlayers[0].name, "Juno");
    EXPECT_EQ(board.topPlayers[0].score, 120) << "the best one counts";
    EXPECT_TRUE(board.topPlayers[0].IsMainPlayer());
    EXPECT_THAT(Board(GameMode::FreePlay).topPlayers, IsEmpty());
    EXPECT_THAT(game.server.Requests("/leaderboard/")[0],
                StartsWith(Format("GET /leaderboard/?os=android&deviceId={0}&gamePackageId=untitled"
                                  "&gameModeName=StoryMode HTTP",
                                  Device::Id())));
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Clients, ARowWithoutAnIdIsNotThePlayersOwn) {
    // The row has a name and a score but no id, and a missing id must not be taken for the
    // player's own.
    game.server.Answer("/leaderboard/", Gives(R"({"topPlayers": [{"name": "Kit", "score": 5}]})"));
    const auto board = Board(GameMode::StoryMode);
    ASSERT_THAT(board.topPlayers, SizeIs(1));
    EXPECT_EQ(board.topPlayers[0].Name(), "Kit");
    EXPECT_FALSE(board.topPlayers[0].IsMainPlayer());
}

TEST_F(Clients, SupportKnowsWhoHasWritten) {
    Heard<FollowUsResponse> followed;
    FollowUsRequest follow;
    follow.email = "kit@example.org";
    support().FollowUs(follow, followed.OnSuccess(), followed.OnFailed());
    WaitFor(followed);
    EXPECT_TRUE(followed.message.success && followed.message.subscribed);

    Heard<GeneralResponse> left;
    // Leaving only ends the subscription: the address stays known, as the next answer shows.
    support().Unsubscribe(left.OnSuccess(), left.OnFailed());
    WaitFor(left);
    Heard<GetUserInformationResponse> known;
    support().GetUserInformation(known.OnSuccess(), known.OnFailed());
    WaitFor(known);
    EXPECT_EQ(known.message.email, "kit@example.org");
    EXPECT_FALSE(known.message.subscribed);

    Heard<SendFeedbackResponse> sent;
    support().SendFeedback({{.type = FeedbackType::Bug, .email = "kit@example.org", .content = "\"Hey\"\nthere"}},
                           sent.OnSuccess(), sent.OnFailed());
    WaitFor(sent);
    EXPECT_TRUE(sent.message.success);
    // Compares the whole body, so the order of the fields counts as well. The client adds the
    // user's id and the package name, and the quotes and the line break in the text have to arrive
    // escaped.
    EXPECT_THAT(game.server.Requests("/supporter/feedback")[0],
                EndsWith("\r\n\r\n{\"feedback\":{\"userId\":\"" + Device::Id() +
                         R"(","type":1,"gamePackageId":"untitled",)"
                         R"("email":"kit@example.org","content":"\"Hey\"\nthere"}})"));
    EXPECT_THAT(Log::Recent(), Not(HasSubstr("kit@"))) << "nothing personal stands in the log";
}

TEST_F(Clients, BannersComeAndAreReported) {
    Json data = game.server.Data();
    // The package name has to be the one the client sends in its request, here "untitled".
    data["banners"].Add(Json::Parse(R"({"id": "b1", "adsId": "home-banner", "gamePackageIds": ["untitled"]})"));
    game.server.SetData(data);
    Heard<CloudAdsBannerCollection> fetched;
    banners().GetAdsBanners(fetched.OnSuccess(), fetched.OnFailed());
    WaitFor(fetched);
    ASSERT_THAT(fetched.message.banners, SizeIs(1));
    EXPECT_FALSE(fetched.message.Expired());
    EXPECT_THAT(game.server.Requests("/adsBanners")[0],
                StartsWith("GET /adsBanners?gamePackageId=untitled&os=android "));

    // One string carries both ids, separated by a comma, and the server counts a view for each of
    // them.
    banners().OnAdsBannerViewed({.rawBannerIds = "b1,b2"});
    banners().OnAdsBannerClicked({.bannerId = "b2"});
    const auto count = [&](const char* what, const char* id) { return game.server.Data()[what][id].Int(); };
    // These two reports take no callbacks, so the test watches the server's counters instead.
    EXPECT_TRUE(game.StepUntil([&] { return count("views", "b2") == 1 && count("clicks", "b2") == 1; }));
    EXPECT_EQ(count("views", "b1"), 1);
}

// Whatever comes back, each request ends with one call.
TEST_F(Clients, ABadAnswerIsAFailureAndNeverAnEmptyMessage) {
    // The body decides, not the status: a proper object is a message even with status 500, while
    // an object with "error" is a failure. Text that is no object, breaks off, is far too long or
    // is nested without end must fail as well, without leaving a half-filled message.
    const struct {
        const char* what;
        WebServer::Talk talk;
        bool isMessage;
    } cases[] = {
        {"a message", Gives(R"({"email": "a@b.c"})"), true},
        {"a message with an error status", Gives(R"({"email": "a@b.c"})", "500 Oh"), true},
        {"an error object", Gives(R"({"error": "no database"})", "500 Oh"), false},
        {"a login page", Gives("<html>Please log in</html>"), false},
        {"a page for what is missing", Gives("<html>lost</html>", "404 Not Found"), false},
        {"no object", Gives(R"(["email"])"), false},
        {"half a message", Gives(R"({"email": "a@b.c", "subscr)"), false},
        {"an empty answer", Gives(""), false},
        {"half an answer", Says("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\n{\"email\": \"a@b.c\"}"), false},
        {"a huge answer", Gives(R"({"email": ")" + std::string(1000000, 'a') + "\"}"), false},
        {"brackets without end", Gives(std::string(200000, '{')), false},
        {"a closed connection", Says(""), false},
    };
    for (const auto& [what, talk, isMessage] : cases) {
        game.server.Answer("/supporter/user-information", talk);
        Heard<GetUserInformationResponse> heard;
        support().GetUserInformation(heard.OnSuccess(), heard.OnFailed());
        WaitFor(heard);
        EXPECT_EQ(heard.successes, isMessage ? 1 : 0) << what;
        // After a failure the message is still as it was built, so its email is empty.
        EXPECT_EQ(heard.message.email, isMessage ? "a@b.c" : "") << what;
        // Callers may leave out both callbacks; such a request has to run to its end without
        // calling anything.
        support().GetUserInformation({}, {});
    }
    // Bodies hold personal data, so they must not reach the log, not even when they cannot be
    // read.
    EXPECT_THAT(Log::Recent(), Not(HasSubstr("a@b.c")));
}

TEST_F(Clients, ASilentOrEndlessServerIsGivenUp) {
    // Shortens the wait for a silent server, so that the test itself does not take long.
    ServiceSettings::Set("message.maxSilence", "1");
    // Sends 300 bytes every 100 milliseconds, so the promised 200000 would take over a minute. The
    // server is never silent for long, which means that a limit on silence alone would not end
    // this request. The loop stops once the caller hangs up.
    const auto drip = [](WebServer::Caller& caller) {
        caller.Send("HTTP/1.1 200 OK\r\nContent-Length: 200000\r\n\r\n");
        while (caller.IsThere()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
            caller.Send(std::string(300, ' '));
        }
    };
    for (const WebServer::Talk& talk : {SaysNothing(), WebServer::Talk(drip)}) {
        game.server.Answer("/supporter/user-information", talk);
        Heard<GetUserInformationResponse> heard;
        support().GetUserInformation(heard.OnSuccess(), heard.OnFailed());
        WaitFor(heard);
        EXPECT_EQ(heard.failures, 1);
    }
}

TEST_F(Clients, AServerThatStopsOrIsNotThereFails) {
    game.server.Answer("/supporter/user-information", SaysNothing());
    Heard<GetUserInformationResponse> interrupted, refused, unnamed;
    support().GetUserInformation(interrupted.OnSuccess(), interrupted.OnFailed());
    // Waits until the request has reached the server; otherwise the stop would refuse a new
    // connection instead of breaking an open one.
    EXPECT_TRUE(game.StepUntil([&] { return !game.server.Requests("/supporter/user-information").empty(); }));
    game.server.Stop();
    WaitFor(interrupted);
    // The server is still stopped, so this request finds nobody at a valid address.
    support().GetUserInformation(refused.OnSuccess(), refused.OnFailed());
    WaitFor(refused);
    ServiceSettings::Set("server.host", "");
    support().GetUserInformation(unnamed.OnSuccess(), unnamed.OnFailed());
    WaitFor(unnamed);
    // Each of the three has been answered once, so a sum of 3 failures leaves no room for a
    // success.
    EXPECT_EQ(interrupted.failures + refused.failures + unnamed.failures, 3);
}

TEST_F(Clients, NothingIsSentWhileTheSwitchIsOff) {
    GameConstants::IS_CALL_API_REQUEST = 0;
    EXPECT_FALSE(ApplicationClient::SendsMessages());
    Heard<GetUserInformationResponse> heard;
    // Asked while the switch is off, this request is dropped without a callback, and turning the
    // switch on afterwards must not revive it.
    support().GetUserInformation(heard.OnSuccess(), heard.OnFailed());
    GameConstants::IS_CALL_API_REQUEST = 1;
    Board(GameMode::StoryMode);  // by when the first would have come, too
    EXPECT_FALSE(heard.Any());
    EXPECT_THAT(game.server.Requests("/supporter/user-information"), IsEmpty());
}

TEST_F(Clients, AnAnswerOutlivesTheSceneThatAskedForIt) {
    game.Write("scenes/Next.xml", "<scene/>");
    Heard<GetUserInformationResponse> heard;
    support().GetUserInformation(heard.OnSuccess(), heard.OnFailed());
    // The scene changes while the request is under way, and the callback still has to come. The
    // object that it writes to belongs to the test, not to the scene.
    game.Open("Next");
    WaitFor(heard);
    EXPECT_EQ(heard.successes, 1);
}

}  // namespace
