#pragma once

#include <set>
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
    static inline bool isRatingAskedFor = false;
    static inline std::set<std::string> heardTalk;  // before and after songs, up to its end

    // --- Coins
    static int GetCoin();
    static void SetCoin(int amount);
    static void AddCoin(int amount);  // the balance stops at the limits of int
    static void SubtractCoin(int amount);

    // Coins for adverts, counted a day. Days are written as "2026-12-24"; Date() stands for never.
    static int GetNumTimeGetMoreCoinByAdsInDay();
    static void SetNumTimeGetMoreCoinByAdsInDay(int count);
    static Date GetLastTimeGetMoreCoin();
    static void SetLastTimeGetMoreCoin(std::string_view date);

    // --- Counters: starts of the game, and songs played
    static int GetNumberTimePlayGame();
    static void SetNumberTimePlayGame(int count);
    static void IncreaseNumberTimePlayGame();
    static int GetNumberTimePlaySong();
    static void SetNumberTimePlaySong(int count);
    static void IncreaseNumberTimePlaySong();
    static int GetPlayerExp();

    // --- Songs. Every mode has its own unlocks, scores and favourites. Values are 1 or 0.
    static bool IsSongUnlocked(GameMode mode, const Song& song);
    static bool IsSongUnlocked(GameMode mode, std::string_view songId);  // as if adverts unlocked every song
    static void SetSongUnlocked(GameMode mode, std::string_view songId, int value);
    static int GetSongAdsWatched(GameMode mode, std::string_view songId);  // towards unlocking it
    static int GetSongAdsWatched(GameMode mode, GameMode otherDirection, std::string_view songId);  // in both together
    static void SetSongAdsWatched(GameMode mode, std::string_view songId, int count);
    static int GetHighScore(GameMode mode, std::string_view songId);
    static bool SetHighScore(GameMode mode, std::string_view songId, int score);  // whether it is a new best
    static bool IsFavoriteSong(GameMode mode, std::string_view songId);
    static void SetFavoriteSong(GameMode mode, std::string_view songId, int value);
    static bool GetSongOption(GameMode mode, std::string_view option);  // the id of a song: its options are unlocked
    static void SetSongOption(GameMode mode, std::string_view option, int value);

    // In the character test, each character has its own songs.
    static bool IsCharacterTestSongUnlocked(std::string_view songId, std::string_view characterId);
    static void SetCharacterTestSongUnlocked(std::string_view songId, std::string_view characterId, int value);
    static int GetCharacterTestSongAdsWatched(std::string_view songId, std::string_view characterId);
    static void SetCharacterTestSongAdsWatched(std::string_view songId, std::string_view characterId, int count);

    // --- Weeks
    static bool IsWeekComplete(GameMode mode, std::string_view week);
    static void SetWeekComplete(GameMode mode, std::string_view week, int value);
    static bool IsWeekUnlock(GameMode mode, std::string_view week);
    static void SetWeekUnlock(GameMode mode, std::string_view week, int value);

    // --- Characters and things to choose from
    static bool IsCharUnlocked(std::string_view characterId);
    static void SetCharUnlocked(std::string_view characterId, bool unlocked);

    // The prefix is that of a collection: "" for player characters, "OP-" opponents, "GF-" girlfriends, "NOTE-" notes,
    // "MAP-" backgrounds, "SONG-" songs.
    static bool IsItemUnlocked(std::string_view prefix, std::string_view itemId);
    static void SetItemUnlocked(std::string_view prefix, std::string_view itemId, int value);

    static Color GetNoteColor(std::string_view noteId);  // opaque
    static void SetNoteColor(std::string_view noteId, Color color);
    static std::string GetCurrentGunId();
    static void SetCurrentGunId(std::string_view gunId);

    // --- Login bonus, with days written as above
    static Date GetLastTimeLogin();
    static void SetLastTimeLogin(std::string_view date);
    static int GetLoginDay(std::string_view bonusId);
    static void SetLoginDay(std::string_view bonusId, int days);
    static bool IsLoginBonusClaimedReward(std::string_view bonusId, int day);
    static void SetLoginBonusClaimedReward(std::string_view bonusId, int day, int value);

    // --- What happened once
    static bool IsShowDialogAdjustLatencyAudio();
    static void SetShowDialogAdjustLatencyAudio(bool shown);
    static bool IsConvertHighScoreOldToNew();
    static void SetConvertHighScoreOldToNew(bool converted);
    static bool IsCurrentVersionLogged();  // false once for every version

    // --- For the makers of the game. Remote values are always on, whatever is set.
    static bool IsEnableRemoteConfig() { return true; }
    static void SetEnableRemoteConfig(bool enabled);
    static bool IsEnableRemoteConfigLoadSongData() { return true; }
    static void SetEnableRemoteConfigLoadSongData(bool enabled);
    static bool IsEnableRemoteConfigCharacterCloudUrl() { return true; }
    static void SetEnableRemoteConfigCharacterCloudUrl(bool enabled);
    static std::string GetDebugOffsetTime();
    static void SetDebugOffsetTime(std::string_view ticks);
};

}  // namespace game
