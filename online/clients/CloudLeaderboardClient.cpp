#include "online/clients/CloudLeaderboardClient.h"

#include "content/delivery/ApplicationClient.h"
#include "engine/objects/Describe.h"

namespace game {
namespace {

GamePlayer CurrentPlayer() {
    GamePlayer player = GamePlayer::CurrentPlayer();
    player.name = player.Name();
    return player;
}

class CloudLeaderboardClient : public ILeaderboardClient, BaseCloudClient {
public:
    explicit CloudLeaderboardClient(Component& host)
        : BaseCloudClient(host, "/leaderboard", "server.leaderboardToken") {}

    void GetGameModeLeaderboard(const GetGameModeLeaderboardRequest& request,
                                OnMessage<GetGameModeLeaderboardResponse> onSuccess, Action onFailed) override {
        WebFields query = request.Query();
        query.emplace_back("gameModeName", request.gameModeName);
        SendRequest(Get("/", query), std::move(onSuccess), std::move(onFailed));
    }
    void PostGameModeScore(const PostGameModeScoreRequest& request, OnMessage<PostGameModeScoreResponse> onSuccess,
                           Action onFailed) override {
        SendRequest(Post("/player", request), std::move(onSuccess), std::move(onFailed));
    }
};

}  // namespace

GetGameModeLeaderboardRequest::GetGameModeLeaderboardRequest(GameMode mode)
    : gameModeName(EnumName(mode)), gameMode(mode) {}

PostGameModeScoreRequest::PostGameModeScoreRequest(GameMode mode, int points)
    : gameModeName(EnumName(mode)), gameMode(mode), player(CurrentPlayer()), score(points) {}

ILeaderboardClient& ApplicationClient::LeaderboardClient() {
    if (!leaderboardClient_) leaderboardClient_ = std::make_shared<CloudLeaderboardClient>(*this);
    return *leaderboardClient_;
}

DESCRIBE(GetGameModeLeaderboardResponse, FIELDS(gameMode, topPlayers))
DESCRIBE(PostGameModeScoreRequest, FIELDS(gameModeName, gameMode, player, score))
DESCRIBE(PostGameModeScoreResponse, BASE(GetGameModeLeaderboardResponse))

}  // namespace game
