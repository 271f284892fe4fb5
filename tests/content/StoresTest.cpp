/*
 * Checks the stores that remember a player's choices, progress and download times. The tests reach
 * them through the ServiceRegistry and work from both sides: they write through a store and look
 * at the entry in Preferences, or write the entry and ask the store. The spelling of the keys is
 * thus under test too, since a changed key would no longer find what was saved under the old one.
 * A Game has to exist before the stores are used.
 */
#include "content/LevelController.h"
#include "content/profile/AchievementProgressStore.h"
#include "content/profile/AssetCacheTimeStore.h"
#include "content/profile/ChallengeStorage.h"
#include "content/profile/GameIntroStore.h"
#include "content/profile/GamePlayer.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"
#include "core/GameConstants.h"
#include "engine/services/Device.h"
#include "engine/storage/Files.h"
#include "engine/storage/JsonRecord.h"
#include "engine/storage/Preferences.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

ServiceRegistry& stores() { return ServiceRegistry::Instance(); }

// Some hours and a half ago; how many hours is written into `hours`.
Date LongAgo(const Date& now, int& hours) {
    // The minute is half an hour away from that of `now`, so the age is some full hours and about
    // thirty minutes. At 10:50 the time is 03:20, and the cast cuts the half hour off. A test may
    // then take a few minutes without the age slipping over a full hour.
    const Date time{2020, 1, 2, 3, (now.minute + 30) % 60};
    hours = static_cast<int>(now.HoursSince(time));
    return time;
}

}  // namespace

TEST(PlayerDataStore, KnowsWhatIsInUse) {
    using Store = IPlayerDataStore;
    // The second column is the id that the store gives while the key has no entry. The map has no
    // check for a custom one, hence the null pointer, which has to be tested before the call.
    const struct {
        std::string key, first;
        std::string (Store::*id)() const;
        bool (Store::*isCustom)() const;
    } choices[] = {
        {"MAP-InUseCharacter", "default-map", &Store::GetInUseMapId, nullptr},
        {"SONG-InUseCharacter", "default-song", &Store::GetInUseSongId, &Store::IsCustomSongInUse},
        {"NOTE-InUseCharacter", "default-note", &Store::GetInUseNoteId, &Store::IsCustomNoteInUse},
        {"InUseCharacter", "default-bf", &Store::GetInUseCharacterId, &Store::IsCustomCharacterInUse},
        {"OP-InUseCharacter", "default-op", &Store::GetInUseOpponentId, &Store::IsCustomOpponentInUse},
        {"GF-InUseCharacter", "default-gf", &Store::GetInUseGirlfriendId, &Store::IsCustomGirlfriendInUse},
        {"healthbar-InUseCharacter", "default-health-bar", &Store::GetInUseHealthBarId, &Store::IsCustomHealthBarInUse},
        {"toucheffect-InUseCharacter", "default-touch-effect", &Store::GetInUseTouchEffectId,
         &Store::IsCustomTouchEffectInUse},
        {"combotext-InUseCharacter", "default-combo-text", &Store::GetInUseComboTextId, &Store::IsCustomComboTextInUse},
    };
    Game game;
    Store& store = stores().UserDataStorage();
    for (const auto& [key, first, id, isCustom] : choices) {
        EXPECT_EQ((store.*id)(), first);
        if (isCustom) EXPECT_FALSE((store.*isCustom)()) << key;
        // Written past the store, right after the same getter gave the default: a store that held
        // on to its first answer would fail here.
        Preferences::SetText(key, "mine");
        EXPECT_EQ((store.*id)(), "mine") << key;
        if (isCustom) EXPECT_TRUE((store.*isCustom)()) << key;
    }
    store.ClearInUseCharacters();
    for (const auto& [key, first, id, isCustom] : choices) {
        // Only the three singers go back to their defaults. The map and the song have clearing
        // methods of their own, used below.
        const bool isSinger = key == "InUseCharacter" || key == "OP-InUseCharacter" || key == "GF-InUseCharacter";
        EXPECT_EQ((store.*id)(), isSinger ? first : "mine") << key;
    }
    store.ClearInUseMap();
    EXPECT_EQ(store.GetInUseMapId(), "default-map");
    store.ClearInUseSong();
    EXPECT_EQ(store.GetInUseSongId(), "default-song");
}

TEST(PlayerDataStore, CountsWeeksForEachEvent) {
    Game game;
    LevelController& levels = Object::Create("Levels").Add<LevelController>();
    IPlayerDataStore& store = stores().UserDataStorage();
    levels.eventId = "xmas";
    store.SetStoryWeekUnlock(3);
    store.SetNoteUpWeekUnlock(2);
    EXPECT_EQ(Preferences::GetInt("xmascurrent-week-unlock"), 3);
    EXPECT_EQ(Preferences::GetInt("current-week-unlock_xmasnote-up"), 2);
    // The event id is part of both keys, so another id leads to other entries. Nothing was saved
    // under those, and both counts are 0.
    levels.eventId = "";
    EXPECT_EQ(store.GetStoryWeekUnlock(), 0);
    EXPECT_EQ(store.GetNoteUpWeekUnlock(), 0);
}

TEST(PlayerDataStore, DownloadsGetOld) {
    const struct {
        std::string key;
        // A reference to the game's own limit, so that the loop can change it although the table
        // is const. The first and the last row share one limit.
        int& hours;
        // The table is filled before there is a Game, so the rows hold functions that look up the
        // store when they are called in the loop.
        std::function<bool()> isExpired;
        std::function<void(Date)> setTime;
    } downloads[] = {
        {"CachedSongDataKey", GameConstants::SONG_DATA_CACHE_HOURS,
         [] { return stores().UserDataStorage().IsSongDataCacheExpired(); },
         [](Date time) { stores().UserDataStorage().SetSongDataCacheTime(time); }},
        {"CachedSongDataAdsKey", GameConstants::SONG_DATA_ADS_CACHE_HOURS,
         [] { return stores().UserDataStorage().IsAdsSongDataCacheExpired(); },
         [](Date time) { stores().UserDataStorage().SetAdsSongDataCacheTime(time); }},
        {"SongAssetKey_ugh", GameConstants::CACHED_ITEM_HOURS,
         [] { return stores().UserDataStorage().IsSongAssetExpired("ugh"); },
         [](Date time) { stores().UserDataStorage().SetSongAssetTime("ugh", time); }},
        {"CachedAssetDataKey/httpsexample.orga.png", GameConstants::SONG_DATA_CACHE_HOURS,
         [] { return stores().CachedAssetStorage().IsCacheExpired("https://example.org/a.png"); },
         [](Date time) { stores().CachedAssetStorage().SetCacheTime(time, "https://example.org/a.png"); }},
    };
    for (const auto& [key, limit, isExpired, setTime] : downloads) {
        Game game;
        EXPECT_TRUE(isExpired()) << key;
        // Text that is no date counts as expired, just as a lacking entry does.
        Preferences::SetText(key, "a while ago");
        EXPECT_TRUE(isExpired()) << key;
        setTime({2999, 1, 1});
        EXPECT_TRUE(isExpired()) << key << ": the clock was set back";

        int hours = 0;
        // Cached assets are timed in UTC and the others in local time. The age has to be taken
        // from the same clock, or it would be off by the offset of the time zone.
        const Date time = LongAgo(key.starts_with("CachedAsset") ? Date::UtcNow() : Date::Now(), hours);
        setTime(time);
        EXPECT_EQ(Preferences::GetText(key), time.Text("MM/dd/yyyy HH:mm"));
        // If the age is 50000 and a half hours, a limit of 50001 is not reached yet, while one of
        // 50000 is passed.
        limit = hours + 1;
        EXPECT_FALSE(isExpired()) << key;
        limit = hours;
        EXPECT_TRUE(isExpired()) << key;
    }
    stores().UserDataStorage().ClearSongAssetTime("ugh");
}

TEST(GamePlayer, IsShownUnderTheNameOfTheMoment) {
    Game game;
    IPlayerDataStore& store = stores().UserDataStorage();
    EXPECT_EQ(GamePlayer::CurrentPlayer().Name(), "Anonymous");
    EXPECT_FALSE(store.HasPlayerName());
    store.SetPlayerName("Juno");
    EXPECT_EQ(Preferences::GetText("PlayerNameKey"), "Juno");
    EXPECT_TRUE(store.HasPlayerName());
    EXPECT_EQ(GamePlayer::CurrentPlayer().Name(), "Juno");
    // The record keeps its own field: the JSON still says "Anonymous", while Name() already takes
    // "Juno" from the store.
    EXPECT_EQ(ToJson(GamePlayer::CurrentPlayer()),
              Format(R"({"name":"Anonymous","playerId":"{0}","gamePackageId":"{1}"})", Device::Id(), "untitled"));

    // A new GamePlayer counts as the player of this device until it gets another id, so its own
    // "Kit" shows only after playerId has changed.
    GamePlayer other;
    other.name = "Kit";
    EXPECT_EQ(other.Name(), "Juno") << "the server may still have an older name";
    other.playerId = "another device";
    EXPECT_FALSE(other.IsMainPlayer());
    EXPECT_EQ(other.Name(), "Kit");
}

TEST(ChallengeStorage, AWinReplacesAnAdvert) {
    Game game;
    IChallengeStorage& store = stores().ChallengeStorage();
    // A win and an advert have an entry each, named by both ids, so clearing the advert leaves the
    // win as it was.
    store.SetGotOver("c", "g");
    store.SetGotOverByAds("c", "g");
    EXPECT_EQ(Preferences::GetInt("ChallengeStorage_GetOver_c_g"), 1);
    EXPECT_EQ(Preferences::GetInt("ChallengeStorage_GetOverByAds_c_g"), 1);
    EXPECT_TRUE(store.IsGotOverByAds("c", "g"));
    store.ClearGotOverByAds("c", "g");
    EXPECT_TRUE(store.IsGotOver("c", "g"));
    EXPECT_FALSE(store.IsGotOverByAds("c", "g"));

    EXPECT_FALSE(store.IsAllUnlocked());
    store.UnlockAll();
    EXPECT_EQ(Preferences::GetInt("UnlockAllChallengeKey"), 1);
    EXPECT_TRUE(store.IsAllUnlocked());
    EXPECT_FALSE(store.IsGotOver("other", "g"));
}

TEST(AchievementProgressStore, KeepsProgress) {
    Game game;
    IAchievementProgressStore& store = stores().AchievementStorage();
    // A song that is added twice is kept once. The list belongs to the week and not to the first
    // argument: "y" in week 3 gets the "a" that "x" put there, while "x" has nothing in week 4.
    EXPECT_THAT(store.AddNoMissedSong("x", 3, "a"), ElementsAre("a"));
    EXPECT_THAT(store.AddNoMissedSong("x", 3, "a"), ElementsAre("a"));
    EXPECT_THAT(store.AddNoMissedSong("y", 3, "b"), ElementsAre("a", "b"));
    EXPECT_THAT(store.AddNoMissedSong("x", 3, ""), ElementsAre("a", "b"));
    EXPECT_EQ(Preferences::GetText("NoMissedSongsInWeekKey_3"), "a,b");
    store.RemoveNoMissedSong("x", 3, "a");
    EXPECT_EQ(Preferences::GetText("NoMissedSongsInWeekKey_3"), "b");
    EXPECT_THAT(store.GetNoMissedSongs("x", 4), IsEmpty());

    store.IncrementCounter("x");
    store.IncrementCounter("x");
    EXPECT_EQ(Preferences::GetInt("AchievementCounterKey_x"), 2);
    EXPECT_EQ(store.GetCounter("x"), 2);

    store.SetCollected("x");
    EXPECT_TRUE(store.IsCollected("x"));
    EXPECT_THAT(Files::ReadText(Files::Path(Files::DataFolder(), "analytics.txt")),
                HasSubstr("OnCollectedAchievement:x"));
    // The entry is not read as "anything but zero": 2 does not count as collected.
    Preferences::SetInt("AchievementStorage_Collected_x", 2);
    EXPECT_FALSE(store.IsCollected("x"));
}

TEST(GameIntroStore, AnotherAddressIsAnotherVideo) {
    Game game;
    IGameIntroStore& store = stores().GameIntroStorage();
    store.SetWatched({.url = "https://example.org/1"});
    // The address is part of the key, so the flag holds for that one video.
    EXPECT_EQ(Preferences::GetInt("gameintro-https://example.org/1"), 1);
    EXPECT_TRUE(store.IsWatched({.url = "https://example.org/1"}));
    EXPECT_FALSE(store.IsWatched({.url = "https://example.org/2"}));
}
