#include "online/leaderboards/GameModeLeaderboard.h"

#include <algorithm>

#include "content/delivery/ApplicationClient.h"
#include "engine/base/Format.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Preferences.h"
#include "online/clients/CloudLeaderboardClient.h"

namespace game {
namespace {

// While no messages are sent, nobody would be called back.
ILeaderboardClient* Client(const Action& onFailure) {
    if (ApplicationClient::SendsMessages()) return &ApplicationClient::Instance().LeaderboardClient();
    if (onFailure) onFailure();
    return nullptr;
}

}  // namespace

void GameModeLeaderboard::LoadTopPlayers(OnPlayers onSuccess, Action onFailure) {
    if (!cachedTopPlayers.empty()) return onSuccess(cachedTopPlayers);
    ILeaderboardClient* client = Client(onFailure);
    if (!client) return;
    const auto keep = [=, this](const GetGameModeLeaderboardResponse& answer) {
        Keep(answer.topPlayers);
        onSuccess(cachedTopPlayers);
    };
    client->GetGameModeLeaderboard(GetGameModeLeaderboardRequest(gameMode()), keep, onFailure);
}

void GameModeLeaderboard::PostScore(int score, OnPlayers onSuccess, Action onFailure) {
    if (score <= Preferences::GetInt(LastScoreKey()) || !CanEnter(score)) return;
    ILeaderboardClient* client = Client(onFailure);
    if (!client) return;
    const auto keep = [=, this](const PostGameModeScoreResponse& answer) {
        if (answer.topPlayers.empty()) {  // not even this player: whoever answers has not taken the score
            if (onFailure) onFailure();
            return;
        }
        Keep(answer.topPlayers);
        Preferences::SetInt(LastScoreKey(), score);
        if (onSuccess) onSuccess(cachedTopPlayers);
    };
    client->PostGameModeScore({gameMode(), score}, keep, onFailure);
}

int GameModeLeaderboard::GetMinimumScoreToEnter() const {
    return cachedTopPlayers.size() < MOST_PLAYERS ? 0 : cachedTopPlayers.back().score;
}

bool GameModeLeaderboard::CanEnter(int score) const { return score > GetMinimumScoreToEnter(); }

void GameModeLeaderboard::Keep(const Players& players) {
    Players best;
    for (const LeaderboardPlayer& player : players) {  // of equals, the first one stays before the others
        best.insert(std::ranges::upper_bound(best, player.score, std::greater(), &LeaderboardPlayer::score), player);
        if (best.size() > MOST_PLAYERS) best.pop_back();
    }
    cachedTopPlayers = std::move(best);
}

std::string GameModeLeaderboard::LastScoreKey() const { return Format("Leaderboard{0}", EnumName(gameMode())); }

DESCRIBE(LeaderboardPlayer, BASE(GamePlayer) FIELDS(score))

}  // namespace game
