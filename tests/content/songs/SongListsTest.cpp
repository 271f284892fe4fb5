#include "content/songs/SongLists.h"

#include "content/songs/Weeks.h"
#include "core/GameConstants.h"
#include "tests/content/Catalogues.h"

using namespace game;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

namespace {

std::string PricesOf(const SongList& songs) {
    std::string text;
    for (const auto& song : songs) text += Format("{0}:{1} ", EnumName(song->unlockType), song->numCoinUnlock);
    return text;
}

}  // namespace

TEST(SongLists, EveryFifthSongCostsCoinsAndTheOthersAdverts) {
    Game game;
    SongList songs;
    for (int i = 0; i < 12; ++i) songs.push_back(std::make_shared<Song>(Song{.unlockType = SongUnlockType::ALL}));
    *songs[2] = {.unlockType = SongUnlockType::BY_COIN, .numCoinUnlock = 50};
    *songs[3] = {.unlockType = SongUnlockType::BY_COIN};
    ArrangeSongs(songs);
    EXPECT_EQ(PricesOf(songs),
              "ALL:-1 BY_ADS:-1 BY_COIN:50 BY_ADS:-1 BY_ADS:-1 BY_COIN:120 BY_ADS:-1 BY_ADS:-1 BY_ADS:-1 BY_ADS:-1 "
              "BY_COIN:180 BY_ADS:-1 ");
    GameConstants::SONG_UNLOCK_COIN_BASE = 200;
    ArrangeSongs(songs);
    EXPECT_EQ(songs[5]->numCoinUnlock, 200) << "a price of an earlier run is not the catalogue's own";
    GameConstants::IS_COIN_SYSTEM_ENABLED = 0;
    ArrangeSongs(songs);
    EXPECT_EQ(PricesOf({songs[0], songs[2], songs[3], songs[5]}), "ALL:-1 BY_ADS:50 BY_ADS:-1 ALL:-1 ")
        << "nobody could pay for them";
}

TEST(SongLists, RemoteValuesOrderTheWeeks) {
    Game game;
    const SongList songs =
        Catalogue({{"a", 0}, {"b", 1}, {"c", 2}, {"d", 2}, {"e", 3}, {"f", 12}, {"h", 13}, {"g", 3}, {"i", 12}})
            ->Songs();
    const std::pair<int, std::string> cases[] = {{123456789, "a0 b1 c2 d2 e3 g3 f4 i4 h5 "},
                                                 {312, "c0 d0 a1 b2 e3 g3 f4 i4 h5 "},
                                                 {3312, "c0 d0 a1 b2 e3 g3 f4 i4 h5 "},
                                                 {-40, "e0 g0 a1 b2 c3 d3 f4 i4 h5 "},
                                                 {123456789, "a0 b1 c2 d2 e3 g3 f4 i4 h5 "}};
    for (const auto& [order, expected] : cases) {
        GameConstants::WEEK_SORT_ORDER = order;
        std::string text;
        for (const auto& song : ArrangeSongs(songs)) text += Format("{0}{1} ", song->id, song->week);
        EXPECT_EQ(text, expected) << order;
    }
}

TEST(SongLists, KeepAWeekThatTheCatalogueNumbersTwice) {
    Game game;
    const auto catalogue = Catalogue({{"a", 0}, {"b", 1}, {"c", 2}});
    catalogue->listSong[2].weekId = "week0";
    EXPECT_EQ(IdsOf(ArrangeSongs(catalogue->Songs())), "a c b");
    EXPECT_EQ(catalogue->listSong[2].week, 0);
}

TEST(SongLists, RecommendTheWeekFirstAndNoSongTwice) {
    Game game;
    std::vector<SongInWeek> all;
    for (int i = 0; i < 30; ++i) all.push_back({Format("{0}", i), i / 3});
    const auto catalogue = Catalogue(all);
    catalogue->listNewSongsID = {"0", "1", "20", "21", "22", "23"};
    catalogue->listHotSongsID = {"20", "21"};
    const SongList songs = catalogue->Songs();
    for (int round = 0; round < 20; ++round) {
        const SongList more = RecommendSongs(*songs[1], songs, *catalogue);
        const std::set<Shared<Song>> different(more.begin(), more.end());
        EXPECT_EQ(more.size(), 10u);
        EXPECT_EQ(different.size(), 10u);
        EXPECT_THAT(IdsOf({more[0], more[1]}), "0 2");
        EXPECT_THAT(different, Not(Contains(songs[1])));
        for (std::size_t i = 2; i < 5; ++i) EXPECT_THAT(catalogue->listNewSongsID, Contains(more[i]->id));
    }
    EXPECT_EQ(RecommendSongs(*songs[1], {songs.begin(), songs.begin() + 4}, *catalogue).size(), 3u);
}

TEST(Weeks, FollowEachOtherAsTheCatalogueSays) {
    const std::vector<WeekInfo> weeks = ListWeeks(Catalogue({{"a", 0}, {"b", 1}, {"c", 1}, {"d", 3}})->Songs());
    ASSERT_EQ(weeks.size(), 3u);
    EXPECT_EQ(weeks[1].weekName, "singer of b");

    const auto inOrder = RelateWeeks(weeks, {});
    EXPECT_THAT(inOrder[0].previousWeeksId, IsEmpty());
    EXPECT_THAT(inOrder[0].nextWeeksId, ElementsAre("week1"));
    EXPECT_THAT(inOrder[1].previousWeeksId, ElementsAre("week0"));
    EXPECT_THAT(inOrder[2].nextWeeksId, IsEmpty());
    EXPECT_THAT(inOrder[2].nextWeeksIdCanUnlock, IsEmpty());

    const auto branched = RelateWeeks(weeks, {{.weekId = "week0",
                                               .nextWeeksId = {"week3", "unknown", "week1"},
                                               .nextWeeksIdCanUnlock = {"week3", "unknown", "week1"}}});
    EXPECT_THAT(branched[0].nextWeeksId, ElementsAre("week1", "week3"));
    EXPECT_THAT(branched[0].nextWeeksIdCanUnlock, ElementsAre("week3", "week1")) << "the first one is played next";
}
