#include "common/SongUnlocks.h"

#include <algorithm>

#include "common/PlayerInfoController.h"
#include "content/GameStatic.h"
#include "content/ModeTraits.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/analytics/GameEventTrackers.h"
#include "ui/ToastManager.h"

namespace game {
namespace {

// What was opened for one direction of the notes is open for the other one, too.
bool IsPaidFor(GameMode mode, const Song& song) {
    const auto other = TraitsOf(mode).otherDirection;
    return PlayerSaveData::IsSongUnlocked(mode, song) || (other && PlayerSaveData::IsSongUnlocked(*other, song));
}

int AdvertsWatched(GameMode mode, const Song& song) {
    const auto other = TraitsOf(mode).otherDirection;
    return other ? PlayerSaveData::GetSongAdsWatched(mode, *other, song.id)
                 : PlayerSaveData::GetSongAdsWatched(mode, song.id);
}

void Unlock(GameMode mode, const Song& song) {
    PlayerSaveData::SetSongUnlocked(mode, song.id, 1);
    SongUnlocks::OnOpened(song);
}

}  // namespace

bool SongUnlocks::IsOpen(GameMode mode, const Song& song) {
    return song.unlock || song.songType == SongType::ADS || (song.IsOnline && AdvertPrice(song) == 0) ||
           IsPaidFor(mode, song);
}

int SongUnlocks::AdvertPrice(const Song& song) {
    return std::max(song.IsOnline ? song.costAds : GameConstants::ADS_TO_UNLOCK_SONG, 0);
}

int SongUnlocks::AdvertsRemaining(GameMode mode, const Song& song) {
    return song.unlock ? 0 : std::max(AdvertPrice(song) - AdvertsWatched(mode, song), 1);
}

void SongUnlocks::CountAdvert(GameMode mode, const Song& song) {
    PlayerSaveData::SetSongAdsWatched(mode, song.id, PlayerSaveData::GetSongAdsWatched(mode, song.id) + 1);
    if (AdvertsWatched(mode, song) >= AdvertPrice(song)) Unlock(mode, song);
    GameEventTrackers::Instance().customGameEvent.OnCustomEvent(std::string(TraitsOf(mode).advertEvent) + song.id);
}

bool SongUnlocks::HasCoinsFor(const Song& song) {
    const bool isEnough = PlayerSaveData::GetCoin() >= song.GetCoinUnlockPrice();
    if (!isEnough) ToastManager::Tell("Not enough coin!");
    return isEnough;
}

bool SongUnlocks::BuyWithCoins(GameMode mode, const Song& song) {
    if (IsOpen(mode, song)) return true;
    if (!HasCoinsFor(song)) return false;
    PlayerSaveData::SubtractCoin(song.GetCoinUnlockPrice());
    Unlock(mode, song);
    PlayerInfoController::Instance().UpdatePlayerCoin();
    return true;
}

void SongUnlocks::OnOpened(const Song& song) {
    GameStatic::setLastSongsUnlock(song.id);
    GameStatic::countTotalNumberSongUnlock();
    ToastManager::Tell("Unlocked successfully");
}

}  // namespace game
