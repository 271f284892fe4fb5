/*
 * Keeps the player's progress as single entries in Preferences: coins, play counts, songs, weeks,
 * items, colours, login days and switches. Nothing is held in memory, and the key is the only link
 * between a getter and its setter, so both must build it alike. Unlocks, adverts and best scores
 * of songs can also stand under older keys: reading takes the higher value, writing goes to the
 * newer key. Days are text that GetDay parses, and flags are numbers that count as set above 0.
 */
#include "content/profile/PlayerSaveData.h"

#include <algorithm>

#include "content/GameStatic.h"
#include "core/GameConstants.h"
#include "core/storage/SetAndSave.h"
#include "engine/services/Device.h"

namespace game {
namespace {

// Setters that take an int value can therefore clear a flag by writing 0.
bool IsSet(std::string_view key) { return Preferences::GetInt(key) > 0; }

// Older versions kept unlocks and adverts of songs under these keys, and best scores under those below. They are still
// read, but never written.
std::string MakeModeSongKey(GameMode mode, std::string_view songId) {
    // Modes without a case share the bare song id, so an older unlock for one of them counts for
    // the others too. CharacterTest passes an empty character here; entries for a certain
    // character are looked up by the CharacterTest methods further down.
    switch (mode) {
        case GameMode::SkylaneFreePlay:
            return GameStatic::MakeKeyForSkylaneMode(songId);
        case GameMode::FreePlayShottingGame:
            return GameStatic::MakeKeyForShottingGameMode(songId);
        case GameMode::CharacterTest:
            return GameStatic::MakeKeyForCharacterTestMode(songId, "");
        case GameMode::TwoBopster:
            return GameStatic::MakeKeyForTwoBopsterMode(songId);
        default:
            return std::string(songId);
    }
}

// Best scores have a mapping of their own that cannot be merged with the one above:
// StoryModeNoteUp has a prefix here but falls under the default there, and SkylaneFreePlay reads
// the same older score as TwoBopster.
std::string MakeLegacyHighScoreKey(GameMode mode, std::string_view songId) {
    switch (mode) {
        case GameMode::SkylaneFreePlay:
        case GameMode::TwoBopster:
            return Format("{0}{1}", GameStatic::PREFIX_TWO_BOPSTER, songId);
        case GameMode::FreePlayShottingGame:
            return Format("{0}{1}", GameStatic::PREFIX_SHOTTING_GAME, songId);
        case GameMode::CharacterTest:
            return Format("{0}{1}", GameStatic::PREFIX_CHARACTER_TEST, songId);
        case GameMode::StoryModeNoteUp:
            return Format("{0}{1}", GameStatic::PREFIX_NOTE_UP, songId);
        default:
            return std::string(songId);
    }
}

// What stands behind "high_score_", "unlock_song_" … since then.
std::string SongKey(GameMode mode, std::string_view songId) { return Format("{0}_{1}", EnumName(mode), songId); }
// The character stands before the song: song "tutorial" with character "gf" gives
// "CharacterTest_gf_tutorial", and the unlock lies under "unlock_song_CharacterTest_gf_tutorial".
// Another order would no longer find what players have stored.
std::string CharacterTestSongKey(std::string_view songId, std::string_view characterId) {
    return Format("CharacterTest_{0}_{1}", characterId, songId);
}

// Lets older progress count without copying it. With 3 under the newer key and 5 under the older
// one the result is 5, and it stays 5 until the newer entry goes above that.
int GetHigher(const std::string& record, const std::string& key, const std::string& olderKey) {
    return std::max(Preferences::GetInt(record + key), Preferences::GetInt(record + olderKey));
}

// One entry above 0 is enough, whichever key it has. Writing 0 to the newer key does not lock a
// song that is unlocked under the older one.
bool HasUnlocked(GameMode mode, std::string_view songId) {
    return GetHigher("unlock_song_", SongKey(mode, songId), MakeModeSongKey(mode, songId)) > 0;
}

// Older versions wrote days as the device does.
Date GetDay(std::string_view key) {
    const std::string text = Preferences::GetText(key);
    // The first pattern that fits wins, so the fixed one, which does not depend on the device, is
    // tried before the others.
    for (const std::string& pattern :
         {std::string("yyyy-MM-dd"), Device::DayPattern(), std::string(Date::dayPattern)}) {
        if (const auto day = Date::Parse(text, pattern)) return *day;
    }
    // Text that fits none of the patterns gives a default Date, not an error, so callers get a
    // Date in every case.
    return {};
}

}  // namespace

// The starting amount is only a fallback for reading; it is not stored until SetCoin is first
// called.
int PlayerSaveData::GetCoin() { return Preferences::GetInt("PlayerCoin", GameConstants::DEFAULT_PLAYER_COIN); }
void PlayerSaveData::SetCoin(int amount) { Preferences::SetInt("PlayerCoin", amount); }
// The sum is made in double, which holds the sum of two ints exactly: 2,147,483,647 + 1 would
// overflow as int before Truncate could bring it back into one.
void PlayerSaveData::AddCoin(int amount) { SetCoin(Truncate<int>(static_cast<double>(GetCoin()) + amount)); }
void PlayerSaveData::SubtractCoin(int amount) { SetCoin(Truncate<int>(static_cast<double>(GetCoin()) - amount)); }

// Nothing here ties the count to a day. The day is a separate entry, read by
// GetLastTimeGetMoreCoin, and a caller that finds a new day has to set the count back itself.
int PlayerSaveData::GetNumTimeGetMoreCoinByAdsInDay() { return Preferences::GetInt("NumTimeGetMoreCoinByAdsInDay"); }
void PlayerSaveData::SetNumTimeGetMoreCoinByAdsInDay(int count) {
    Preferences::SetInt("NumTimeGetMoreCoinByAdsInDay", count);
}
Date PlayerSaveData::GetLastTimeGetMoreCoin() { return GetDay("lastTimeGetMoreCoin"); }
// The text is stored unchecked. GetDay tries yyyy-MM-dd first, so a day written that way is read
// back alike on any device.
void PlayerSaveData::SetLastTimeGetMoreCoin(std::string_view date) {
    Preferences::SetText("lastTimeGetMoreCoin", date);
}

int PlayerSaveData::GetNumberTimePlayGame() { return Preferences::GetInt("number_time_play_game"); }
void PlayerSaveData::SetNumberTimePlayGame(int count) { SetAndSave("number_time_play_game", count); }
void PlayerSaveData::IncreaseNumberTimePlayGame() { SetNumberTimePlayGame(GetNumberTimePlayGame() + 1); }
int PlayerSaveData::GetNumberTimePlaySong() { return Preferences::GetInt("number_time_play_song"); }
void PlayerSaveData::SetNumberTimePlaySong(int count) { SetAndSave("number_time_play_song", count); }
void PlayerSaveData::IncreaseNumberTimePlaySong() { SetNumberTimePlaySong(GetNumberTimePlaySong() + 1); }
int PlayerSaveData::GetPlayerExp() { return Preferences::GetInt("player_exp"); }

// Songs of the types ALL and BY_ADS go through the overload below, which opens them when no
// adverts are asked for. Songs of other types need a stored unlock, so an advert limit of 0 does
// not give them away.
bool PlayerSaveData::IsSongUnlocked(GameMode mode, const Song& song) {
    const bool isForAdverts = song.unlockType == SongUnlockType::ALL || song.unlockType == SongUnlockType::BY_ADS;
    return isForAdverts ? IsSongUnlocked(mode, song.id) : HasUnlocked(mode, song.id);
}
// With a limit of 0 or less the answer is yes without a look at the entries. The id says nothing
// about the unlock type, so this fits only songs that adverts can unlock; for others, pass the
// Song.
bool PlayerSaveData::IsSongUnlocked(GameMode mode, std::string_view songId) {
    return GameConstants::ADS_TO_UNLOCK_SONG <= 0 || HasUnlocked(mode, songId);
}
void PlayerSaveData::SetSongUnlocked(GameMode mode, std::string_view songId, int value) {
    SetAndSave("unlock_song_" + SongKey(mode, songId), value);
}

// The higher of the two counts, not their sum, because the newer one is meant to go on from the
// older. When a caller adds 1 to a result of 2 from the older key and stores 3, the next result is
// 3 and not 5.
int PlayerSaveData::GetSongAdsWatched(GameMode mode, std::string_view songId) {
    return GetHigher("ads_song_", SongKey(mode, songId), MakeModeSongKey(mode, songId));
}
// What an older version has counted stands in both.
int PlayerSaveData::GetSongAdsWatched(GameMode mode, GameMode otherDirection, std::string_view songId) {
    // Each of the two counts below can include the older one, so it is taken off once. With 2 from
    // the older version, 3 for one direction and 4 for the other, the total is 3 + 4 - 2 = 5: the
    // two older adverts, one more and two more. This holds only if both modes lead to the same
    // older key.
    const int older = Preferences::GetInt("ads_song_" + MakeModeSongKey(mode, songId));
    return GetSongAdsWatched(mode, songId) + GetSongAdsWatched(otherDirection, songId) - older;
}
void PlayerSaveData::SetSongAdsWatched(GameMode mode, std::string_view songId, int count) {
    SetAndSave("ads_song_" + SongKey(mode, songId), count);
}

int PlayerSaveData::GetHighScore(GameMode mode, std::string_view songId) {
    return GetHigher("high_score_", SongKey(mode, songId), MakeLegacyHighScoreKey(mode, songId));
}
// Returns whether this is a new record. An equal score is none, and the older key counts too: with
// 900 there, a score of 800 returns false and nothing is written.
bool PlayerSaveData::SetHighScore(GameMode mode, std::string_view songId, int score) {
    if (GetHighScore(mode, songId) >= score) return false;
    SetAndSave("high_score_" + SongKey(mode, songId), score);
    return true;
}

// Favourites have no older key, so writing 0 does take one back, unlike with unlocks.
bool PlayerSaveData::IsFavoriteSong(GameMode mode, std::string_view songId) {
    return IsSet("favorite_song_" + SongKey(mode, songId));
}
void PlayerSaveData::SetFavoriteSong(GameMode mode, std::string_view songId, int value) {
    SetAndSave("favorite_song_" + SongKey(mode, songId), value);
}

// An option belongs to a whole mode and not to a song, so it stays when the player picks another
// song.
bool PlayerSaveData::GetSongOption(GameMode mode, std::string_view option) {
    return IsSet(Format("SongOption-{0}-{1}", EnumName(mode), option));
}
void PlayerSaveData::SetSongOption(GameMode mode, std::string_view option, int value) {
    Preferences::SetInt(Format("SongOption-{0}-{1}", EnumName(mode), option), value);
}

// The unlock belongs to the pair, so a song can be open with one character and closed with
// another. A limit of 0 or less opens all pairs, as it does for songs that adverts unlock.
bool PlayerSaveData::IsCharacterTestSongUnlocked(std::string_view songId, std::string_view characterId) {
    return GameConstants::ADS_TO_UNLOCK_SONG <= 0 ||
           GetHigher("unlock_song_", CharacterTestSongKey(songId, characterId),
                     GameStatic::MakeKeyForCharacterTestMode(songId, characterId)) > 0;
}
void PlayerSaveData::SetCharacterTestSongUnlocked(std::string_view songId, std::string_view characterId, int value) {
    SetAndSave("unlock_song_" + CharacterTestSongKey(songId, characterId), value);
}
// Counted for the pair too: adverts watched for a song with one character do not bring it nearer
// with another.
int PlayerSaveData::GetCharacterTestSongAdsWatched(std::string_view songId, std::string_view characterId) {
    return GetHigher("ads_song_", CharacterTestSongKey(songId, characterId),
                     GameStatic::MakeKeyForCharacterTestMode(songId, characterId));
}
void PlayerSaveData::SetCharacterTestSongAdsWatched(std::string_view songId, std::string_view characterId, int count) {
    SetAndSave("ads_song_" + CharacterTestSongKey(songId, characterId), count);
}

// Complete and unlocked are separate entries, and neither sets the other: completing a week opens
// the next one only if the caller also calls SetWeekUnlock. In both keys the week stands before
// the mode, the other way round than in song keys.
bool PlayerSaveData::IsWeekComplete(GameMode mode, std::string_view week) {
    return IsSet(Format("WeekComplete-{0}-{1}", week, EnumName(mode)));
}
void PlayerSaveData::SetWeekComplete(GameMode mode, std::string_view week, int value) {
    Preferences::SetInt(Format("WeekComplete-{0}-{1}", week, EnumName(mode)), value);
}
bool PlayerSaveData::IsWeekUnlock(GameMode mode, std::string_view week) {
    return IsSet(Format("WeekUnlock-{0}-{1}", week, EnumName(mode)));
}
void PlayerSaveData::SetWeekUnlock(GameMode mode, std::string_view week, int value) {
    Preferences::SetInt(Format("WeekUnlock-{0}-{1}", week, EnumName(mode)), value);
}

bool PlayerSaveData::IsCharUnlocked(std::string_view characterId) {
    return IsSet(Format("unlock_char_{0}", characterId));
}
void PlayerSaveData::SetCharUnlocked(std::string_view characterId, bool unlocked) {
    SetAndSave(Format("unlock_char_{0}", characterId), unlocked);
}
// "UnlockCharacter" is in the key for each kind of item, and the prefix alone keeps the kinds
// apart: "NOTE-" with the id "fire" gives "NOTE-UnlockCharacterfire". These entries are not the
// ones that IsCharUnlocked reads.
bool PlayerSaveData::IsItemUnlocked(std::string_view prefix, std::string_view itemId) {
    return IsSet(Format("{0}UnlockCharacter{1}", prefix, itemId));
}
void PlayerSaveData::SetItemUnlocked(std::string_view prefix, std::string_view itemId, int value) {
    Preferences::SetInt(Format("{0}UnlockCharacter{1}", prefix, itemId), value);
}

// Each channel falls back to 1, so a note without stored colours is white.
Color PlayerSaveData::GetNoteColor(std::string_view noteId) {
    return {Preferences::GetFloat(Format("NOTE-Color-R-{0}", noteId), 1),
            Preferences::GetFloat(Format("NOTE-Color-G-{0}", noteId), 1),
            Preferences::GetFloat(Format("NOTE-Color-B-{0}", noteId), 1), 1};
}
// Alpha is not stored; GetNoteColor returns 1 for it whatever is passed here.
void PlayerSaveData::SetNoteColor(std::string_view noteId, Color color) {
    Preferences::SetFloat(Format("NOTE-Color-R-{0}", noteId), color.r);
    Preferences::SetFloat(Format("NOTE-Color-G-{0}", noteId), color.g);
    Preferences::SetFloat(Format("NOTE-Color-B-{0}", noteId), color.b);
}
std::string PlayerSaveData::GetCurrentGunId() {
    return Preferences::GetText("current_gun_id", GameConstants::DEFAULT_GUN_ID);
}
void PlayerSaveData::SetCurrentGunId(std::string_view gunId) { Preferences::SetText("current_gun_id", gunId); }

Date PlayerSaveData::GetLastTimeLogin() { return GetDay("last-time-login"); }
void PlayerSaveData::SetLastTimeLogin(std::string_view date) { Preferences::SetText("last-time-login", date); }
// Each bonus has its own count by its id, so a bonus with a new id does not take over the days of
// another. SetLastTimeLogin does not change it.
int PlayerSaveData::GetLoginDay(std::string_view bonusId) {
    return Preferences::GetInt(Format("login-day-{0}", bonusId));
}
void PlayerSaveData::SetLoginDay(std::string_view bonusId, int days) {
    Preferences::SetInt(Format("login-day-{0}", bonusId), days);
}
// One flag for each day of each bonus, so a reward can stay open after the login count has moved
// on.
bool PlayerSaveData::IsLoginBonusClaimedReward(std::string_view bonusId, int day) {
    return IsSet(Format("login-bonus-claimed-reward-{0}-{1}", bonusId, day));
}
void PlayerSaveData::SetLoginBonusClaimedReward(std::string_view bonusId, int day, int value) {
    Preferences::SetInt(Format("login-bonus-claimed-reward-{0}-{1}", bonusId, day), value);
}

bool PlayerSaveData::IsShowDialogAdjustLatencyAudio() { return IsSet("is-show-dialog-adjust-latency-audio"); }
// The bool is stored as 1 or 0, which is what IsSet tests.
void PlayerSaveData::SetShowDialogAdjustLatencyAudio(bool shown) {
    Preferences::SetInt("is-show-dialog-adjust-latency-audio", shown);
}
bool PlayerSaveData::IsConvertHighScoreOldToNew() { return IsSet("IsConvertHighScoreOldToNew"); }
void PlayerSaveData::SetConvertHighScoreOldToNew(bool converted) {
    Preferences::SetInt("IsConvertHighScoreOldToNew", converted);
}

// Asking changes the answer: the first call in a new version stores that version and returns
// false, later calls return true. The caller therefore has to do its logging on that one false,
// and a second place that asks would find it used up.
bool PlayerSaveData::IsCurrentVersionLogged() {
    if (Preferences::GetText("LogCurrentEngineVersion") == GameConstants::GAME_VERSION) return true;
    Preferences::SetText("LogCurrentEngineVersion", GameConstants::GAME_VERSION);
    return false;
}

void PlayerSaveData::SetEnableRemoteConfig(bool enabled) { Preferences::SetInt("is_enable_remote_config", enabled); }
void PlayerSaveData::SetEnableRemoteConfigLoadSongData(bool enabled) {
    Preferences::SetInt("IsEnableRemoteConfig_ENABLE_TO_LOAD_SONG_DATA", enabled);
}
void PlayerSaveData::SetEnableRemoteConfigCharacterCloudUrl(bool enabled) {
    Preferences::SetInt("IsEnableRemoteConfig_CHARACTER_CLOUD_URL", enabled);
}
// Kept as text because an int is too small: one hour is already 36,000,000,000 ticks. Empty text
// means no offset, and GameClock turns the text into seconds.
std::string PlayerSaveData::GetDebugOffsetTime() { return Preferences::GetText("debug-offset-time"); }
void PlayerSaveData::SetDebugOffsetTime(std::string_view ticks) { Preferences::SetText("debug-offset-time", ticks); }

}  // namespace game
