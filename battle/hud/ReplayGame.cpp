#include "battle/hud/ReplayGame.h"

#include "battle/GameController.h"
#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "media/AudioManager2.h"
#include "online/AdsManager.h"
#include "ui/AlphaLoading.h"

namespace game {

void ReplayGame::OnEnable() {
    const bool isFree = btnFreeRevival && IsFree();
    if (btnFreeRevival) btnFreeRevival->SetActive(isFree);
    if (btnRevival) btnRevival->SetActive(!isFree);
    if (!txtCountDown) return;
    txtCountDown->object().SetActive(!isFree);
    if (!isFree) txtCountDown->StartRun(3, [this](bool) { ShowAdsRewardToRevival(); }, {});
}

bool ReplayGame::IsFree() {
    if (LevelController::ins->gameMode == GameMode::Food) return false;
    const bool isNewPlayer = PlayerSaveData::GetNumberTimePlayGame() <= GameConstants::FREE_REVIVAL_MAX_PLAYS;
    return (isNewPlayer && !PlayerSaveData::isFreeReplayShown) || HasSongJustBegun();
}

bool ReplayGame::HasSongJustBegun() {
    return GameController::THIS->musicController->GetCurrentTimePlay() <=
           static_cast<float>(GameConstants::FREE_REVIVAL_MAX_SECONDS);
}

void ReplayGame::FreeRevival() {
    Close();
    GameController::THIS->Revival(HasSongJustBegun());
    AudioManager2::Instance().StopBGM();
}

void ReplayGame::ShowAdsRewardToRevival() {
    Close();
    const Ref play = GameController::THIS;
    const Action giveUp = [play] {
        if (play) play->gameOver();
        AlphaLoading::Instance().EndLoading(0.5f);
    };
    AdsManager::ins->ShowRewardedInterstitialAd(
        [play] {
            if (play) play->Revival(false);
            AlphaLoading::Instance().EndLoading(0.5f);
            AudioManager2::Instance().StopBGM();
        },
        giveUp, giveUp);
}

void ReplayGame::Skip() {
    Close();
    GameController::THIS->gameOver();
}

void ReplayGame::Close() {
    object().SetActive(false);
    if (txtCountDown) txtCountDown->Stop();
}

DESCRIBE(ReplayGame, BASE(Component) FIELDS(txtCountDown, btnRevival, btnFreeRevival)
                         HANDLERS(FreeRevival, ShowAdsRewardToRevival, Skip))

}  // namespace game
