#include "content/profile/PlayerSaveData.h"

#include "content/songs/Song.h"
#include "core/GameConstants.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Preferences.h"
#include "tests/Game.h"

using namespace game;
using Save = PlayerSaveData;
using testing::IsEmpty;

namespace {

constexpr GameMode food = GameMode::Food;

}  // namespace

TEST(PlayerSaveData, EveryRecordStandsUnderItsKey) {
    const struct {
        std::string key;
        int (*read)();
        void (*write)(int value);
    } records[] = {
        {"PlayerCoin", Save::GetCoin, Save::SetCoin},
        {"NumTimeGetMoreCoinByAdsInDay", Save::GetNumTimeGetMoreCoinByAdsInDay, Save::SetNumTimeGetMoreCoinByAdsInDay},
        {"number_time_play_game", Save::GetNumberTimePlayGame, Save::SetNumberTimePlayGame},
        {"number_time_play_song", Save::GetNumberTimePlaySong, Save::SetNumberTimePlaySong},
        {"player_exp", Save::GetPlayerExp, nullptr},
        {"unlock_song_Food_ugh", [] { return int{Save::IsSongUnlocked(food, "ugh")}; },
         [](int value) { Save::SetSongUnlocked(food, "ugh", value); }},
        {"unlock_song_CharacterTest_bf_ugh", [] { return int{Save::IsCharacterTestSongUnlocked("ugh", "bf")}; },
         [](int value) { Save::SetCharacterTestSongUnlocked("ugh", "bf", value); }},
        {"ads_song_Food_ugh", [] { return Save::GetSongAdsWatched(food, "ugh"); },
         [](int value) { Save::SetSongAdsWatched(food, "ugh", value); }},
        {"ads_song_CharacterTest_bf_ugh", [] { return Save::GetCharacterTestSongAdsWatched("ugh", "bf"); },
         [](int value) { Save::SetCharacterTestSongAdsWatched("ugh", "bf", value); }},
        {"high_score_FreePlayNoteUpLandscape_ugh",
         [] { return Save::GetHighScore(GameMode::FreePlayNoteUpLandscape, "ugh"); },
         [](int value) { Save::SetHighScore(GameMode::FreePlayNoteUpLandscape, "ugh", value); }},
        {"favorite_song_StoryMode_ugh", [] { return int{Save::IsFavoriteSong(GameMode::StoryMode, "ugh")}; },
         [](int value) { Save::SetFavoriteSong(GameMode::StoryMode, "ugh", value); }},
        {"SongOption-Food-ugh", [] { return int{Save::GetSongOption(food, "ugh")}; },
         [](int value) { Save::SetSongOption(food, "ugh", value); }},
        {"WeekComplete-week 3-StoryModeNoteUp",
         [] { return int{Save::IsWeekComplete(GameMode::StoryModeNoteUp, "week 3")}; },
         [](int value) { Save::SetWeekComplete(GameMode::StoryModeNoteUp, "week 3", value); }},
        {"WeekUnlock-week 3-StoryMode", [] { return int{Save::IsWeekUnlock(GameMode::StoryMode, "week 3")}; },
         [](int value) { Save::SetWeekUnlock(GameMode::StoryMode, "week 3", value); }},
        {"unlock_char_bf", [] { return int{Save::IsCharUnlocked("bf")}; },
         [](int value) { Save::SetCharUnlocked("bf", value == 1); }},
        {"OP-UnlockCharacterbf", [] { return int{Save::IsItemUnlocked("OP-", "bf")}; },
         [](int value) { Save::SetItemUnlocked("OP-", "bf", value); }},
        {"login-day-spring", [] { return Save::GetLoginDay("spring"); },
         [](int value) { Save::SetLoginDay("spring", value); }},
        {"login-bonus-claimed-reward-spring-7", [] { return int{Save::IsLoginBonusClaimedReward("spring", 7)}; },
         [](int value) { Save::SetLoginBonusClaimedReward("spring", 7, value); }},
        {"is-show-dialog-adjust-latency-audio", [] { return int{Save::IsShowDialogAdjustLatencyAudio()}; },
         [](int value) { Save::SetShowDialogAdjustLatencyAudio(value == 1); }},
        {"IsConvertHighScoreOldToNew", [] { return int{Save::IsConvertHighScoreOldToNew()}; },
         [](int value) { Save::SetConvertHighScoreOldToNew(value == 1); }},
        {"is_enable_remote_config", nullptr, [](int value) { Save::SetEnableRemoteConfig(value == 1); }},
        {"IsEnableRemoteConfig_ENABLE_TO_LOAD_SONG_DATA", nullptr,
         [](int value) { Save::SetEnableRemoteConfigLoadSongData(value == 1); }},
        {"IsEnableRemoteConfig_CHARACTER_CLOUD_URL", nullptr,
         [](int value) { Save::SetEnableRemoteConfigCharacterCloudUrl(value == 1); }},
    };
    Game game;
    GameConstants::ADS_TO_UNLOCK_SONG = 1;
    for (const auto& [key, read, write] : records) {
        if (read) {
            EXPECT_EQ(read(), key == "PlayerCoin" ? 100 : 0) << key << " of a new player";
            Preferences::SetInt(key, 1);
            EXPECT_EQ(read(), 1) << key;
            Preferences::Delete(key);
        }
        if (write) {
            write(1);
            EXPECT_EQ(Preferences::GetInt(key, -1), 1) << key;
        }
    }
}

TEST(PlayerSaveData, CoinsStopAtTheLimitsOfTheirNumber) {
    constexpr int most = std::numeric_limits<int>::max();
    Game game;
    Save::SubtractCoin(130);
    EXPECT_EQ(Save::GetCoin(), -30) << "callers test the balance";
    Save::AddCoin(most);
    EXPECT_EQ(Save::GetCoin(), most - 30);
    Save::AddCoin(31);
    EXPECT_EQ(Save::GetCoin(), most);
    Save::SubtractCoin(-1);
    EXPECT_EQ(Save::GetCoin(), most);
}

TEST(PlayerSaveData, FindsWhatOlderVersionsStored) {
    const struct {
        GameMode mode;
        std::string songKey, scoreKey;
    } cases[] = {
        {GameMode::FreePlay, "ugh", "ugh"},
        {GameMode::SkylaneFreePlay, "-2bopsterugh", "-2bopsterugh"},
        {GameMode::FreePlayShottingGame, "shotting-ugh", "shotting-ugh"},
        {GameMode::CharacterTest, "ctest--ugh", "ctest-ugh"},
        {GameMode::FreePlayNoteUp, "ugh", "ugh"},
        {GameMode::StoryModeNoteUp, "ugh", "note-upugh"},
        {GameMode::TwoBopster, "ugh-2bopster", "-2bopsterugh"},
    };
    for (const auto& [mode, songKey, scoreKey] : cases) {
        Game game;
        GameConstants::ADS_TO_UNLOCK_SONG = 1;
        Preferences::SetInt("unlock_song_" + songKey, 1);
        Preferences::SetInt("ads_song_" + songKey, 2);
        Preferences::SetInt("high_score_" + scoreKey, 300);
        EXPECT_TRUE(Save::IsSongUnlocked(mode, "ugh")) << songKey;
        EXPECT_EQ(Save::GetSongAdsWatched(mode, "ugh"), 2) << songKey;
        EXPECT_EQ(Save::GetHighScore(mode, "ugh"), 300) << scoreKey;

        EXPECT_FALSE(Save::SetHighScore(mode, "ugh", 300)) << "no new best";
        EXPECT_TRUE(Save::SetHighScore(mode, "ugh", 301));
        EXPECT_EQ(Save::GetHighScore(mode, "ugh"), 301);
        EXPECT_EQ(Preferences::GetInt("high_score_" + scoreKey), 300) << "older records stay as they are";
    }
    Game game;
    GameConstants::ADS_TO_UNLOCK_SONG = 1;
    Preferences::SetInt("unlock_song_ctest-bf-ugh", 1);
    Preferences::SetInt("ads_song_ctest-bf-ugh", 2);
    EXPECT_TRUE(Save::IsCharacterTestSongUnlocked("ugh", "bf"));
    EXPECT_EQ(Save::GetCharacterTestSongAdsWatched("ugh", "bf"), 2);
}

TEST(PlayerSaveData, SongsForAdvertsAreFreeWhenNoneAreAskedFor) {
    Game game;
    const auto isFree = [](SongUnlockType type) {
        return Save::IsSongUnlocked(GameMode::FreePlay, Song{.id = "ugh", .unlockType = type});
    };
    for (const int adverts : {0, 1}) {
        GameConstants::ADS_TO_UNLOCK_SONG = adverts;
        EXPECT_EQ(isFree(SongUnlockType::ALL), adverts == 0);
        EXPECT_EQ(isFree(SongUnlockType::BY_ADS), adverts == 0);
        EXPECT_FALSE(isFree(SongUnlockType::BY_COIN));
        EXPECT_FALSE(isFree(SongUnlockType::BY_EVENT));
        EXPECT_EQ(Save::IsSongUnlocked(GameMode::FreePlay, "ugh"), adverts == 0) << "an id alone has no price";
    }
    Save::SetSongUnlocked(GameMode::FreePlay, "ugh", 1);
    EXPECT_TRUE(isFree(SongUnlockType::BY_COIN));
}

TEST(PlayerSaveData, DaysAreReadAsAnyVersionWroteThem) {
    Game game;
    ServiceSettings::Set("device.dayPattern", "d.M.yyyy");
    const std::pair<std::string, Date> cases[] = {
        {"2026-03-04", {2026, 3, 4}},
        {"4.3.2026", {2026, 3, 4}},
        {"03/04/2026", {2026, 3, 4}},
        {"", {}},
        {"31.2.2026", {}},
        {"yesterday", {}},
    };
    for (const auto& [text, day] : cases) {
        Preferences::SetText("lastTimeGetMoreCoin", text);
        EXPECT_EQ(Save::GetLastTimeGetMoreCoin(), day) << text;
        Save::SetLastTimeLogin(text);
        EXPECT_EQ(Preferences::GetText("last-time-login"), text);
        EXPECT_EQ(Save::GetLastTimeLogin(), day) << text;
    }
}

TEST(PlayerSaveData, KeepsChoicesAndReportsEachVersionOnce) {
    Game game;
    EXPECT_EQ(Save::GetCurrentGunId(), "gun-1");
    Save::SetCurrentGunId("gun-2");
    EXPECT_EQ(Preferences::GetText("current_gun_id"), "gun-2");

    EXPECT_EQ(Save::GetNoteColor("star"), (Color{1, 1, 1, 1}));
    Save::SetNoteColor("star", {0.25f, 0.5f, 0.75f, 0.5f});
    EXPECT_EQ(Save::GetNoteColor("star"), (Color{0.25f, 0.5f, 0.75f, 1})) << "notes are opaque";
    EXPECT_EQ(Preferences::GetFloat("NOTE-Color-G-star"), 0.5f);

    Preferences::SetText("LogCurrentEngineVersion", "4.3.9");
    EXPECT_FALSE(Save::IsCurrentVersionLogged());
    EXPECT_TRUE(Save::IsCurrentVersionLogged());
    EXPECT_EQ(Preferences::GetText("LogCurrentEngineVersion"), "4.4.0");
}
