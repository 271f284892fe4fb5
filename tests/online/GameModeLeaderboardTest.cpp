/*
 * Checks the client's side of the score boards: which modes have one, when a list is fetched or
 * reused, and which scores are worth sending. The registry keeps one board object per supported
 * mode, and the story's board is then tried against a local server. Fill changes only what the
 * server knows, so the tests can let the board's own list grow stale on purpose. Load and Posts
 * step the game until a callback has come.
 */
#include "online/leaderboards/GameModeLeaderboard.h"

#include "engine/storage/Preferences.h"
#include "online/leaderboards/GameModeLeaderboardRegistry.h"
#include "tests/OnlineGame.h"

using namespace game;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

TEST(GameModeLeaderboards, AreThereForFourModesAndEmptyForTheOthers) {
    const GameModeLeaderboardRegistry& registry = GameModeLeaderboardRegistry::Instance();
    for (const GameMode mode :
         {GameMode::StoryMode, GameMode::FreePlay, GameMode::FreePlayNoteUp, GameMode::SkylaneFreePlay}) {
        const auto leaderboard = registry.GetLeaderboard(mode);
        EXPECT_EQ(leaderboard->gameMode(), mode);
        EXPECT_EQ(leaderboard, registry.GetLeaderboard(mode)) << "its list is kept for all screens";
    }
    const auto none = registry.GetLeaderboard(GameMode::Challenge);
    // A mode without a board gets a new object at each call, unlike the four modes above, whose
    // object is shared.
    EXPECT_NE(none, registry.GetLeaderboard(GameMode::Challenge));
    // Each kind of answer adds a different amount, so the sum of 1 proves one empty list, no
    // failure, and no word at all about the posted score.
    int answers = 0;
    none->LoadTopPlayers([&](const auto& players) { answers += players.empty() ? 1 : 10; }, [&] { answers += 100; });
    none->PostScore(500, {}, [&] { answers += 100; });
    EXPECT_EQ(answers, 1);
}

// The board of the story, with a real server.
struct StoryBoard : testing::Test {
    OnlineGame game;
    const GameModeLeaderboardRegistry& registry = GameModeLeaderboardRegistry::Instance();
    const Shared<IGameModeLeaderboard> board = registry.GetLeaderboard(GameMode::StoryMode);
    int successes = 0, failures = 0;

    // Replaces the story's list on the server with players named by their index. Two neighbours
    // share each score: Fill(150, 10) gives 10 to players 0 and 1, and 84 to players 148 and 149.
    void Fill(int players, int lowestScore) {
        Json list(Json::Type::Array);
        for (int i = 0; i < players; ++i) {
            Json player(Json::Type::Object);
            player["name"] = std::to_string(i);
            player["score"] = lowestScore + i / 2;
            list.Add(player);
        }
        Json data = game.server.Data();
        data["boards"]["StoryMode"] = list;
        game.server.SetData(data);
    }
    void Load() {
        // Counting from here keeps callbacks of earlier calls from ending the wait; it also works
        // if the answer comes at once.
        const int before = successes + failures;
        board->LoadTopPlayers([this](const auto&) { ++successes; }, [this] { ++failures; });
        EXPECT_TRUE(game.StepUntil([&] { return successes + failures > before; }));
    }
    std::size_t Sent() const { return game.server.Requests("/leaderboard/player").size(); }

    void Post(int score) {
        board->PostScore(score, [this](const auto&) { ++successes; }, [this] { ++failures; });
    }
    // One callback comes, after the server was told.
    bool Posts(int score) {
        const std::size_t sent = Sent();
        const int before = successes + failures;
        Post(score);
        // Success and failure both count as an answer here, so callers that care which one it was
        // have to look at the counters.
        return game.StepUntil([&] { return successes + failures > before; }) && Sent() == sent + 1;
    }
    // What another board has asked for later is there, and still nobody was told.
    bool IsSilentAbout(int score) {
        const std::size_t sent = Sent();
        const int before = successes + failures;
        bool isLater = false;
        Post(score);
        // The other board's request goes out after the post, so once it is answered, a request for
        // the story would have shown up as well.
        registry.GetLeaderboard(GameMode::FreePlay)->LoadTopPlayers([&](const auto&) { isLater = true; }, {});
        return game.StepUntil([&] { return isLater; }) && Sent() == sent && successes + failures == before;
    }
};

TEST_F(StoryBoard, IsAskedForOnceAndHasTheBestFirst) {
    Fill(0, 0);
    Load();
    EXPECT_THAT(board->GetTopPlayers(), IsEmpty());
    Fill(150, 10);
    Load();
    // This second call is answered from the list that the first one brought, so there are three
    // successes but only two requests.
    Load();
    EXPECT_EQ(successes, 3);
    EXPECT_THAT(game.server.Requests("/leaderboard/"), SizeIs(2)) << "an empty list may have filled since";
    const auto players = board->GetTopPlayers();
    ASSERT_THAT(players, SizeIs(GameModeLeaderboard::MOST_PLAYERS));
    EXPECT_EQ(players[0].name, "148") << "of equals, the first one stays before the others";
    EXPECT_EQ(players[1].name, "149");
    // The best hundred of the 150 are players 50 to 149, and player 50 has 10 + 50 / 2 = 35.
    EXPECT_EQ(players.back().score, 35);
}

TEST_F(StoryBoard, TakesScoresThatGetOnItAndAreBetterThanTheLast) {
    EXPECT_TRUE(IsSilentAbout(0));
    EXPECT_TRUE(Posts(5)) << "nobody knows the list yet";
    EXPECT_THAT(board->GetTopPlayers(), SizeIs(1));
    EXPECT_TRUE(IsSilentAbout(5)) << "it stands there already";
    // The server now has 99 better players, but the board still holds its own short list, so a
    // score of 6 looks worth sending.
    Fill(99, 100);
    EXPECT_TRUE(Posts(6)) << "the hundredth";
    Fill(100, 100);
    EXPECT_TRUE(Posts(7)) << "the list that is known here has room";
    // The answer to the post brought the server's full list, on which 7 found no place. From now
    // on a score has to beat 100.
    EXPECT_EQ(board->GetTopPlayers().back().score, 100);
    EXPECT_TRUE(IsSilentAbout(100));
    EXPECT_TRUE(Posts(101));
    EXPECT_EQ(Preferences::GetInt("LeaderboardStoryMode"), 101);
    // The four are the posts of 5, 6, 7 and 101; the silent ones called nobody.
    EXPECT_EQ(successes, 4);
    EXPECT_EQ(failures, 0);
}

// The score is sent again another time, and the list stays.
TEST_F(StoryBoard, KeepsWhatItHasWhenAPostFails) {
    Fill(3, 100);
    Load();
    // A page, an error, an empty list and a missing list are all failed posts. That 500 goes out
    // each time shows that a failed score is not noted as sent.
    for (const char* answer : {"<html>", R"({"error": "no database"})", R"({"topPlayers": []})", "{}"}) {
        game.server.Answer("/leaderboard/player", Gives(answer));
        EXPECT_TRUE(Posts(500)) << answer;
    }
    GameConstants::IS_CALL_API_REQUEST = 0;
    board->PostScore(500, {}, [this] { ++failures; });
    // Four failures come from the loop and one from the switched-off post, which has failed before
    // any step of the game.
    EXPECT_EQ(failures, 5);
    EXPECT_THAT(board->GetTopPlayers(), SizeIs(3));
    GameConstants::IS_CALL_API_REQUEST = 1;
    // Without a prepared answer the server replies by itself again, so the same score now gets
    // through and joins the three players.
    game.server.Answer("/leaderboard/player");
    EXPECT_TRUE(Posts(500));
    EXPECT_THAT(board->GetTopPlayers(), SizeIs(4));
}

TEST_F(StoryBoard, FailsAtOnceWithoutServers) {
    GameConstants::IS_CALL_API_REQUEST = 0;
    // No step follows, so the failure has to be called before LoadTopPlayers returns.
    board->LoadTopPlayers({}, [this] { ++failures; });
    EXPECT_EQ(failures, 1);
}

}  // namespace
