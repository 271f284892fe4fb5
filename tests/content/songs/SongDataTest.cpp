#include "content/songs/SongData.h"

#include "core/GameConstants.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(SongData, IsReadFromOneFile) {
    Game game({{"catalogue/SongData.xml", R"(<SongData listHotSongsID="lumi, moon" cloudSongDataUrl="http://a">
        <listSong>
            <item id="lumi" songName="Lumi" week="2" unlockType="BY_COIN" numCoinUnlock="90"/>
            <item id="moon" isIncludeInBuild="false">
                <songUrlCollection>
                    <songUrls><item assetUrl="http://a/moon"/><item difficultMode="hell" assetUrl="http://a/hell"/></songUrls>
                </songUrlCollection>
            </item>
        </listSong>
        <eventData eventId="fest"><listWeekSetting><item weekName="Dusk" hardMode="hard"/></listWeekSetting></eventData>
        <weeksRelationships><item weekId="w1" nextWeeksId="w2, w3"/></weeksRelationships>
        <modInfos><item modId="first" tags="calm"/></modInfos>
    </SongData>)"}});
    std::vector<Shared<Song>> songs;
    {
        const auto catalogue = Resources::Load<SongData>("catalogue/SongData");
        ASSERT_TRUE(catalogue);
        EXPECT_THAT(game.problems, IsEmpty());
        EXPECT_THAT(catalogue->listHotSongsID, ElementsAre("lumi", "moon"));
        EXPECT_EQ(catalogue->eventData.GetWeekSetting(0)->hardMode, DifficultMode::hard);
        EXPECT_THAT(catalogue->weeksRelationships.at(0).nextWeeksId, ElementsAre("w2", "w3"));
        songs = catalogue->Songs();
    }
    Resources::ReleaseUnused();
    game.Step();
    ASSERT_EQ(songs.size(), 2) << "they keep their catalogue";
    EXPECT_EQ(songs[0]->unlockType, SongUnlockType::BY_COIN);
    EXPECT_EQ(songs[1]->songUrlCollection.GetAssetUrl(DifficultMode::easy), "http://a/moon");
    EXPECT_EQ(songs[1]->songUrlCollection.GetAssetUrl(DifficultMode::hell), "http://a/hell");
}

TEST(SongData, TellsWhatCanBePlayedOffline) {
    Game game;
    GameConstants::MAX_WEEKS_IN_GAME = 1;
    const SongUrlCollection urls{{{DifficultMode::normal, "http://a/stage"}}};
    const auto catalogue = std::make_shared<SongData>();
    catalogue->listSong = {{.id = "far", .isIncludeInBuild = false, .songUrlCollection = urls},
                           {.id = "near"},
                           {.id = "held back", .week = 2},
                           {.id = "loaded", .isIncludeInBuild = false, .songUrlCollection = urls}};
    Files::Write(catalogue->listSong[3].GetLocalAssetPath(DifficultMode::normal), "stage");
    std::vector<std::string> ids;
    for (const auto& song : catalogue->listSongOffline()) ids.push_back(song->id);
    EXPECT_THAT(ids, ElementsAre("near", "loaded"));
}
