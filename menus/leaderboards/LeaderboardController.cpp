#include "menus/leaderboards/LeaderboardController.h"

#include "content/profile/PlayerDataStore.h"
#include "content/profile/PlayerSaveData.h"
#include "content/profile/ServiceRegistry.h"
#include "core/text/TextTranslator.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/ScrollArea.h"
#include "engine/objects/Describe.h"
#include "menus/leaderboards/LeaderboardItemController.h"
#include "online/leaderboards/GameModeLeaderboardRegistry.h"
#include "ui/SceneLoading.h"

namespace game {
namespace {

Shared<IGameModeLeaderboard> Board() {
    return GameModeLeaderboardRegistry::Instance().GetLeaderboard(LeaderboardController::gameMode);
}

}  // namespace

void LeaderboardController::OnBackButtonClicked() { LoadScene(sceneNames().SCENE_MODE_SELECT); }

// The way back stays open while the list is on its way: the loading overlay doesn't wait for it.
void LeaderboardController::OnStart() {
    SceneController::OnStart();
    background->color = backgroundColor;
    modeName->text = Translated(EnumText(gameMode));
    SceneLoading::Instance().EndLoading();
    if (playerNamePopup) {
        playerNamePopup->onClose = [this] { LoadBoard(); };
        playerNamePopup->onPlayerNameChanged = [this](const std::string&) { LoadBoard(); };
        if (!ServiceRegistry::Instance().UserDataStorage().HasPlayerName()) {
            return playerNamePopup->object().SetActive(true);
        }
    }
    LoadBoard();
}

void LeaderboardController::LoadBoard() {
    if (waiting->IsActive()) return;
    waiting->SetActive(true);
    Board()->LoadTopPlayers(
        [self = Ref(this)](const auto& players) {
            if (self) self->ShowPlayers(players);
        },
        [self = Ref(this)] {
            if (self) self->ShowFailure();
        });
}

void LeaderboardController::ShowPlayers(const IGameModeLeaderboard::Players& players) {
    waiting->SetActive(false);
    nobody->SetActive(players.empty());
    leaderboardContainer->DestroyChildrenNow();
    const Object* own = nullptr;
    int rank = 0;
    for (const LeaderboardPlayer& player : players) {
        Object& row = Instantiate(leaderboardPlayerPrefab->Root(), leaderboardContainer.Get());
        row.Get<LeaderboardItemController>()->Show(player, ++rank);
        if (player.IsMainPlayer()) own = &row;
    }
    if (own) {
        Canvas::UpdateAll();
        leaderboardContainer->GetInParents<ScrollArea>()->CenterOn(*own);
    }
    if (gameMode == GameMode::StoryMode) PostHighScore();
}

void LeaderboardController::ShowFailure() {
    waiting->SetActive(false);
    somethingWentWrong->ShowWarning(Translated("Could not load the leaderboard, please try again later!"));
}

// The best one may come from a time without a network.
void LeaderboardController::PostHighScore() {
    Board()->PostScore(PlayerSaveData::GetHighScore(GameMode::StoryMode, "mode-story"),
                       [self = Ref(this)](const auto& players) {
                           if (self) self->ShowPlayers(players);
                       },
                       {});
}

DESCRIBE(LeaderboardController,
         BASE(SceneController) FIELDS(background, modeName, leaderboardPlayerPrefab, leaderboardContainer, waiting,
                                      nobody, somethingWentWrong, playerNamePopup) HANDLERS(OnBackButtonClicked))

}  // namespace game
