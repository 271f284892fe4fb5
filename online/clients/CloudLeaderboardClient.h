#pragma once

#include "content/delivery/BaseCloudClient.h"
#include "online/clients/Messages.h"
#include "online/leaderboards/IGameModeLeaderboard.h"

namespace game {

struct GetGameModeLeaderboardRequest : ExtendedRequest {
    explicit GetGameModeLeaderboardRequest(GameMode mode);

    std::string gameModeName;
    GameMode gameMode;
};
struct GetGameModeLeaderboardResponse {
    GameMode gameMode = GameMode::FreePlay;
    std::vector<LeaderboardPlayer> topPlayers;
};

// A score of the player of this device, under the name of this moment.
struct PostGameModeScoreRequest {
    PostGameModeScoreRequest(GameMode mode, int score);

    std::string gameModeName;
    GameMode gameMode;
    GamePlayer player;
    int score;
};
struct PostGameModeScoreResponse : GetGameModeLeaderboardResponse {};  // with this score

// The best players of each mode. See ApplicationClient::LeaderboardClient; all callbacks may be empty.
class ILeaderboardClient {
public:
    virtual ~ILeaderboardClient() = default;
    virtual void GetGameModeLeaderboard(const GetGameModeLeaderboardRequest& request,
                                        OnMessage<GetGameModeLeaderboardResponse> onSuccess, Action onFailed) = 0;
    virtual void PostGameModeScore(const PostGameModeScoreRequest& request,
                                   OnMessage<PostGameModeScoreResponse> onSuccess, Action onFailed) = 0;
};

}  // namespace game
