#include "content/GameStatic.h"

#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr GameMode mode = GameMode::FreePlay;

// Songs "0" to "4", of which those at the given places are locked.
void ListSongs(const std::vector<int>& locked) {
    LevelController& levels = Object::Create("Levels").Add<LevelController>();
    GameConstants::ADS_TO_UNLOCK_SONG = 1;
    for (int i = 0; i < 5; ++i) {
        levels.listSong.push_back(std::make_shared<Song>(Song{.id = std::to_string(i)}));
        PlayerSaveData::SetSongUnlocked(mode, std::to_string(i), std::ranges::count(locked, i) == 0);
    }
}

std::string IdOf(const Shared<Song>& song) { return song ? song->id : "none"; }

std::vector<std::string> IdsOf(const std::vector<Shared<Song>>& songs) {
    std::vector<std::string> ids;
    for (const auto& song : songs) ids.push_back(song->id);
    return ids;
}

}  // namespace

TEST(GameStatic, FindsSongsByTheirPlace) {
    Game game;
    ListSongs({});
    EXPECT_EQ(IdOf(GameStatic::getSongByID("3")), "3");
    EXPECT_EQ(IdOf(GameStatic::getSongByID("x")), "none");
    const std::tuple<std::string, std::string, std::string> cases[] = {
        {"0", "1", "none"}, {"2", "3", "1"}, {"4", "none", "3"}, {"x", "none", "none"}};
    for (const auto& [id, next, previous] : cases) {
        EXPECT_EQ(IdOf(GameStatic::getNextSong(id)), next) << id;
        EXPECT_EQ(IdOf(GameStatic::getPreviousSong(id)), previous) << id;
    }
}

TEST(GameStatic, TellsWhatIsLocked) {
    const std::pair<std::vector<int>, int> cases[] = {{{}, 0}, {{0, 2}, 0}, {{1, 3, 4}, 0}, {{3}, 2}};
    for (const auto& [locked, first] : cases) {
        Game game;
        ListSongs(locked);
        EXPECT_EQ(GameStatic::getFirstSongLock(mode), first);
    }
    Game game;
    ListSongs({1, 3, 4});
    EXPECT_THAT(IdsOf(GameStatic::getListSongUnLocked(mode)), ElementsAre("0", "2"));
    EXPECT_THAT(IdsOf(GameStatic::getListSongLocked(mode)), ElementsAre("1", "3", "4"));
    EXPECT_THAT(GameStatic::getListSongIDToUnlock(mode, "", 2), ElementsAre("1", "3"));
    EXPECT_THAT(GameStatic::getListSongIDToUnlock(mode, "1", 9), ElementsAre("3", "4"));
    EXPECT_THAT(GameStatic::getListSongIDToUnlock(mode, "0", 0), IsEmpty());
}

TEST(GameStatic, RemembersTheLastTwoUnlockedSongs) {
    Game game;
    const std::pair<std::string, std::string> cases[] = {{"a", "a"}, {"b", "a,b"}, {"c", "b,c"}};
    for (const auto& [unlocked, stored] : cases) {
        GameStatic::setLastSongsUnlock(unlocked);
        EXPECT_EQ(Preferences::GetText("last_songs_unlock"), stored);
    }
    GameStatic::setListLastSongsUnlock("x,y,z");
    GameStatic::setLastSongsUnlock("w");
    EXPECT_THAT(GameStatic::getListLastSongsUnlock(), ElementsAre("y", "z", "w"))
        << "an older list loses one at a time";
}

TEST(GameStatic, EveryRecordStandsUnderItsKey) {
    Game game;
    GameStatic::countTotalNumberSongUnlock();
    GameStatic::setupStatusListSong(3);
    GameStatic::setRemoveAdsFlag(2);
    GameStatic::setBannedStatus(1);
    GameStatic::setClickAdsID(12, -1);
    const std::pair<std::string, int> numbers[] = {{"total_number_song_unlock", 1},
                                                   {"setup_song_data_version", 3},
                                                   {"remove_ads", 2},
                                                   {"is_banned", 1},
                                                   {"click_ads_12", -1}};
    for (const auto& [key, value] : numbers) EXPECT_EQ(Preferences::GetInt(key), value) << key;
    EXPECT_TRUE(GameStatic::isSetupStatusListSong(3));
    EXPECT_FALSE(GameStatic::isSetupStatusListSong(4));
    EXPECT_TRUE(GameStatic::isRemoveAds());
    EXPECT_TRUE(GameStatic::isClickAdsID(12));
    EXPECT_TRUE(GameStatic::isBanned());
    GameStatic::setBannedStatus(2);
    EXPECT_FALSE(GameStatic::isBanned());
    Preferences::SetInt("high_score_star_ugh", 3);
    EXPECT_EQ(GameStatic::getHighScoreStar("ugh"), 3);

    GameStatic::setLastSongID("ugh");
    GameStatic::setSongName("ugh", "Ugh!");
    GameStatic::setSingerName("ugh", "Juno");
    GameStatic::addSongExtra("s1");
    GameStatic::addSongExtra("s2");
    const std::pair<std::string, std::string> texts[] = {{"last_song_id", "ugh"},
                                                         {"song_name_ugh", "Ugh!"},
                                                         {"singer_name_ugh", "Juno"},
                                                         {"list_song_extra_id", "s1,s2"}};
    for (const auto& [key, value] : texts) EXPECT_EQ(Preferences::GetText(key), value) << key;
    EXPECT_EQ(Preferences::GetInt("recent_add_new_songs"), 1);
    EXPECT_THAT(GameStatic::getListSongsExtra(), ElementsAre("s1", "s2"));
}

TEST(GameStatic, UnreadableTextsCountAsNone) {
    Game game;
    GameStatic::setSongInfo("ugh", R"({"week":3})");
    EXPECT_EQ(GameStatic::getSongInfo("ugh").value()["week"].Int(), 3);
    GameStatic::logBuyCoin("small", 100, 250, "T1");
    EXPECT_EQ(Preferences::GetText("log_buy_coin_data"),
              R"([{"pack_id":"small","coin_add":100,"player_coin":250,"transaction_id":"T1"}])");
    for (const char* broken : {"", "<html>", "}", "7"}) {
        GameStatic::setSongInfo("ugh", broken);
        EXPECT_FALSE(GameStatic::getSongInfo("ugh")) << broken;
        Preferences::SetText("log_buy_coin_data", broken);
        EXPECT_EQ(GameStatic::getLogBuyCoinData().Write(), "[]") << broken;
    }
}

TEST(GameStatic, SongFilesAreLookedForInTheirFolderOnly) {
    Game game;
    const auto write = [](const std::string& name) { Files::Write(Files::Path(Files::DownloadFolder(), name), "…"); };
    EXPECT_FALSE(GameStatic::HasSongAudioFile({.id = "ugh"}));
    write("MusicData/ugh.mp3");
    write("MusicData/shared.mp3");
    write("ugh.json");
    write("secret.mp3");
    write("MusicData/secret.json");
    EXPECT_TRUE(GameStatic::HasSongAudioFile({.id = "ugh"}));
    EXPECT_TRUE(GameStatic::HasSongAudioFile({.id = "x", .fileId = "shared"}));
    EXPECT_FALSE(GameStatic::HasSongAudioFile({.id = "../secret"}));
    EXPECT_TRUE(GameStatic::hasSongData("ugh"));
    EXPECT_FALSE(GameStatic::hasSongData("MusicData/secret"));
}
