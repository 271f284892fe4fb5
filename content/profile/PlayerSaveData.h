#pragma once

#include <string>
#include <string_view>

#include "core/GameMode.h"
#include "engine/base/Color.h"
#include "engine/base/Date.h"

namespace game {

struct Song;

// What the player has: coins, unlocked songs and characters, best scores. Every call reads or writes the preferences;
// the keys are a stored format. Callers test the balance before they spend, and refresh what shows it.
class PlayerSaveData {
public:
    // --- Of this run only
    static inline bool isFirstHomeEntry = true;
    static inline bool isTutorialPlay = false;
    static inline bool isFreeReplayShown = false;
    static inline bool isLoginBonusPopupShown = false;

    // --- Coins
    static int GetCoin();
    static void SetCoin(int amount);
    static void AddCoin(int amount);
    static void SubtractCoin(int amount);

    // Coins for adverts, counted a day
    static int GetNumTimeGetMoreCoinByAdsInDay();
    static void SetNumTimeGetMoreCoinByAdsInDay(int count);
    static Date GetLastTimeGetMoreCoin();
    static void SetLastTimeGetMoreCoin(std::string_view date);

    // --- Counters: starts of the game, and songs played
    static int GetNumberTimePlayGame();
    static void IncreaseNumberTimePlayGame();
    static int GetNumberTimePlaySong();
    static void IncreaseNumberTimePlaySong();

    // --- Songs
    static bool IsSongUnlocked(GameMode mode, const Song& song);
    static bool IsSongUnlocked(GameMode mode, std::string_view songId);  // without looking at how it is unlocked
    static int GetHighScore(GameMode mode, std::string_view songId);
    static bool SetHighScore(GameMode mode, std::string_view songId, int score);  // whether it is a new best

    static bool IsCurrentVersionLogged();  // false once for every version
    static void SetDebugOffsetTime(std::string_view ticks);
};

}  // namespace game
