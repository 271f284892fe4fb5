#include "content/LevelController.h"
#include "content/profile/AchievementProgressStore.h"
#include "content/profile/ServiceRegistry.h"
#include "core/GameConstants.h"
#include "engine/storage/Resources.h"
#include "meta/filters/CombinedFilter.h"
#include "meta/filters/StoryModeWeekFilter.h"
#include "tests/Game.h"
#include "tests/content/Catalogues.h"

using namespace game;
using testing::IsEmpty;

namespace {

class Filters : public testing::Test {
protected:
    Filters() {
        const auto catalogue = Catalogue({{"intro", 0}, {"wash", 1}, {"dry", 1}, {"tram", 2}});
        for (Song& song : catalogue->listSong) song.songName = "The " + song.id;
        level.PrepareListSong(catalogue);
        play->songId = "wash";
        play->week = 1;
        play->weekId = "week1";
        play->difficulty = DifficultMode::hard;
        play->score = 5000;
        play->perfectCount = 40;
        play->goodCount = 10;
        play->coolCount = 3;
        play->missCount = 5;
        play->accuracy = 92.27f;
        play->topPercent = 9;
        play->date = {2026, 12, 26, 20, 59};  // a Saturday
        for (const int lane : {2, 0, 2, 3}) play->AddPressedLane(lane);
    }

    // From a file, as designers write them.
    Shared<BaseAchievementFilter> Read(const std::string& xml) {
        const std::string name = "filter" + std::to_string(files_++);
        game.Write(name + ".xml", xml);
        return Resources::Load<BaseAchievementFilter>(name);
    }

    Game game;
    LevelController& level = Object::Create("Level").Add<LevelController>();
    const Shared<SongPlayRecord> play = std::make_shared<SongPlayRecord>();

private:
    int files_ = 0;
};

TEST_F(Filters, JudgeAPlay) {
    struct Case {
        const char* filter;
        bool isMet;
        const char* description = "";
    };
    const Case cases[] = {
        {R"(<MissFilter totalMiss="5"/>)", false, "Miss <color=#FF0000><</color> 5"},
        {R"(<MissFilter totalMiss="6"/>)", true, "Miss <color=#FF0000><</color> 6"},
        {R"(<MissFilter totalMiss="0" compareModes="EQUALS"/>)", false, "No miss"},
        {R"(<ScoreFilter score="5000" compareModes="MORE_THAN"/>)", false, "Score <color=#FF0000>></color> 5000"},
        {R"(<AccuracyFilter accuracy="92.25" compareModes="MORE_THAN"/>)", true,
         "Accuracy <color=#FF0000>></color> 92.25"},
        {R"(<PerfectFilter perfect="39" compareModes="MORE_THAN"/>)", true, "Perfect <color=#FF0000>></color> 39"},
        {R"(<GoodFilter good="10" compareModes="EQUALS"/>)", true, "Good <color=#FF0000>=</color> 10"},
        {R"(<CoolFilter cool="3"/>)", false, "Cool <color=#FF0000><</color> 3"},
        {R"(<TopPercentFilter rating="9"/>)", false, "Get into 9% of top players"},
        {R"(<TopPercentFilter rating="9.5"/>)", true, "Get into 9.5% of top players"},
        {R"(<MaxTopPercentFilter/>)", false, "Get into 1% of top players"},
        {R"(<SongFilter targetSpecificSong="true" songId="wash"/>)", true, "Play The wash song"},
        {R"(<SongFilter songIndex="2"/>)", false, "Play The dry song"},
        {R"(<SongFilter targetSpecificSong="true" songId="gone"/>)", false, ""},
        {R"(<WeekFilter week="1"/>)", true, "Play at 1st week"},
        {R"(<WeekFilter week="0"/>)", false, "Play at 0 week"},
        {R"(<WeekFilter weekId="week1" useWeekId="true" week="2"/>)", true, "Play at week1 week"},
        {R"(<GameModeFilter gameMode="StoryMode"/>)", false, "Finish song in <color=#00FF00>Story Mode</color> mode"},
        {R"(<GameModeFilter gameMode="StoryMode" playedInMode="false"/>)", true,
         "Finish song in <color=#00FF00>Story Mode</color> mode"},
        {R"(<DifficultyModeFilter difficultMode="hard"/>)", true, "Play in hard mode"},
        {R"(<LimitLaneFilter limitLane="3"/>)", true, "Only press on 3 lanes"},
        {R"(<LimitLaneFilter limitLane="4"/>)", false, "Only press on 4 lanes"},
        {R"(<PlayAtDayOfWeekFilter dayOfWeek="Saturday" fromHour="18" toHour="20"/>)", true,
         "Playing from 18 to 20 on Saturday"},
        {R"(<PlayAtDayOfWeekFilter dayOfWeek="Saturday" fromHour="20.5" toHour="23"/>)", false,
         "Playing from 20.5 to 23 on Saturday"},
        {R"(<PlayAtDayOfWeekFilter dayOfWeek="Friday" toHour="23"/>)", false, "Playing from 0 to 23 on Friday"},
        {R"(<ActionEventFilter eventId="ring-the-bell"/>)", false, "Hit ring-the-bell"},
        {R"(<StoryModeWeekFilter><weekFilter><WeekFilter week="1"/></weekFilter>
                <missFilter><MissFilter totalMiss="1"/></missFilter></StoryModeWeekFilter>)",
         false, "Play at 1st week and unlock it in the Story Mode"},
        {R"(<StoryModeWeekFilter/>)", false, ""},
        {R"(<CombinedFilter><filters><MissFilter totalMiss="6"/><LimitLaneFilter limitLane="3"/></filters></CombinedFilter>)",
         true, "Miss <color=#FF0000><</color> 6 & Only press on 3 lanes"},
        {R"(<CombinedFilter/>)", true, ""},
        {R"(<OrFilter><orCollection>
                <CombinedFilter><filters><MissFilter totalMiss="1"/></filters></CombinedFilter>
                <CombinedFilter><filters><DifficultyModeFilter difficultMode="hard"/></filters></CombinedFilter>
            </orCollection></OrFilter>)",
         true, "Miss <color=#FF0000><</color> 1\nPlay in hard mode"},
        {R"(<OrFilter/>)", false, ""},
        {R"(<MultipleFilter ConditionMode="OR"><targets><MissFilter totalMiss="1"/><WeekFilter week="1"/></targets></MultipleFilter>)",
         true, ""},
        {R"(<MultipleFilter><targets><MissFilter totalMiss="1"/><WeekFilter week="1"/></targets></MultipleFilter>)",
         false, ""},
        {R"(<MultipleFilter/>)", false, ""},
    };
    for (const auto& [filter, isMet, description] : cases) {
        SCOPED_TRACE(filter);
        const auto read = Read(filter);
        ASSERT_TRUE(read);
        const MatchCondition condition(play);
        EXPECT_EQ(read->IsMatch(&condition), isMet);
        EXPECT_EQ(read->Description(), description);
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

}  // namespace
