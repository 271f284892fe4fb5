#include "common/PlayerInfo.h"

#include "common/AdvertOffers.h"
#include "common/PlayerInfoController.h"
#include "content/profile/GameClock.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"

namespace game {
namespace {

// The adverts of a day are counted from zero. A clock that is set back doesn't start a new day, but the day after does:
// it may have been years ahead.
void ResetDailyAdsCoinCount() {
    const Date today = GameClock::Now().Midnight();
    const bool isLater = today.DaysSince(PlayerSaveData::GetLastTimeGetMoreCoin()) >= 1;
    if (isLater) PlayerSaveData::SetNumTimeGetMoreCoinByAdsInDay(0);
    PlayerSaveData::SetLastTimeGetMoreCoin(today.Text("yyyy-MM-dd"));
}

void CountAdvertOfToday() {
    PlayerSaveData::SetNumTimeGetMoreCoinByAdsInDay(PlayerSaveData::GetNumTimeGetMoreCoinByAdsInDay() + 1);
}

}  // namespace

void PlayerInfo::OnStart() {
    PlayerInfoController::Instance().Register(*this);
    if (GameConstants::IS_COIN_SYSTEM_ENABLED < 1) object().SetActive(false);
}

void PlayerInfo::OnEnable() { StartRoutine(BeginEachDay()); }

Routine PlayerInfo::BeginEachDay() {
    for (;;) {
        ResetDailyAdsCoinCount();
        UpdateCoinInfo();
        co_yield GameClock::Tomorrow();
    }
}

void PlayerInfo::OnDestroy() { PlayerInfoController::Instance().Unregister(*this); }

void PlayerInfo::UpdateCoinInfo() {
    getMoreCoinButton->SetActive(GameConstants::COIN_ADS_ENABLE >= 1 && GameConstants::COIN_ADS_AMOUNT > 0 &&
                                 PlayerSaveData::GetNumTimeGetMoreCoinByAdsInDay() < GameConstants::COIN_ADS_PER_DAY);
    coinText->text = std::to_string(PlayerSaveData::GetCoin());
}

void PlayerInfo::OnAddMoreCoin() { OfferCoins(GameConstants::COIN_ADS_AMOUNT, CountAdvertOfToday); }

DESCRIBE(PlayerInfo,
         BASE(Component) FIELDS(coinText, getMoreCoinButton) HANDLERS(UpdateCoinInfo, UpdateInfo, OnAddMoreCoin))

}  // namespace game
