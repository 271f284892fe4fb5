#include "content/LevelController.h"
#include "content/profile/AchievementProgressStore.h"
#include "content/profile/ServiceRegistry.h"
#include "core/GameConstants.h"
#include "engine/storage/Resources.h"
#include "meta/filters/CombinedFilter.h"
#include "meta/filters/MultipleFilter.h"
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
        {R"(<WeekFilter week="1"/>)", true, "Play at 1 week"},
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
         false, "Play at 1 week and unlock it in the Story Mode"},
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

TEST_F(Filters, TellHowAPlayStands) {
    struct Case {
        const char* filter;
        bool isBroken;
        const char *live, *final;
    };
    const Case cases[] = {
        {R"(<MissFilter totalMiss="5"/>)", true, "<color=#FF0000>Miss < 5: 5</color>"},
        {R"(<MissFilter totalMiss="6"/>)", false, "<color=#00FF00>Miss < 6: 5</color>"},
        {R"(<GoodFilter good="10" compareModes="EQUALS"/>)", false, "<color=#00FF00>Good = 10: 10</color>"},
        {R"(<GoodFilter good="9" compareModes="EQUALS"/>)", true, "<color=#FF0000>Good = 9: 10</color>"},
        {R"(<ScoreFilter score="5000" compareModes="MORE_THAN"/>)", false, "<color=#FF0000>Score > 5000: 5000</color>"},
        {R"(<AccuracyFilter accuracy="90"/>)", false, "<color=#FF0000>Accuracy < 90%: 92.27%</color>",
         "<color=#FF0000>Accuracy < 90: 92.27</color>"},
        {R"(<TopPercentFilter rating="10"/>)", false, "<color=#FF0000>10% of top players</color>",
         "<color=#00FF00>10% of top players</color>"},
        {R"(<CombinedFilter><filters>
                <MissFilter totalMiss="6"/><WeekFilter week="1"/><GoodFilter good="5"/>
            </filters></CombinedFilter>)",
         true, "<color=#00FF00>Miss < 6: 5</color>\n<color=#FF0000>Good < 5: 10</color>"},
        {R"(<OrFilter><orCollection>
                <CombinedFilter><filters><MissFilter totalMiss="6"/></filters></CombinedFilter>
                <CombinedFilter><filters><GoodFilter good="5"/></filters></CombinedFilter>
            </orCollection></OrFilter>)",
         false, "<color=#00FF00>Miss < 6: 5</color>\n<color=#FF0000>Good < 5: 10</color>"},
        {R"(<CombinedFilter/>)", false, ""},
        {R"(<OrFilter/>)", true, ""},
    };
    for (const auto& [filter, isBroken, live, final] : cases) {
        SCOPED_TRACE(filter);
        const auto read = std::dynamic_pointer_cast<IResultFilter>(Read(filter));
        ASSERT_TRUE(read);
        EXPECT_EQ(read->IsBroken(*play), isBroken);
        EXPECT_EQ(read->DescribeResult(*play), live);
        EXPECT_EQ(read->DescribeEventResult(MatchCondition(play)), final ? final : live);
    }
}

TEST_F(Filters, OnlyJudgePlaysThatHaveEnded) {
    for (const char* filter :
         {"<MissFilter totalMiss='9'/>", "<GameModeFilter playedInMode='false' gameMode='Food'/>",
          "<LimitLaneFilter limitLane='3'/>", "<WeekFilter week='1'/>", "<TopPercentFilter rating='50'/>"}) {
        const auto read = Read(filter);
        EXPECT_FALSE(read->IsMatch(nullptr)) << filter;
        EXPECT_FALSE(read->IsMatch(std::make_unique<PlayProgressCondition>(play).get())) << filter;
        EXPECT_TRUE(read->IsMatch(std::make_unique<MatchCondition>(play).get())) << filter;
    }
}

TEST_F(Filters, GiveNoRankToTwoPlayers) {
    const auto two = std::make_shared<TwoBopsterSongPlayRecord>();
    two->topPercent = 1;
    const MatchCondition condition(two);
    EXPECT_FALSE(Read("<MaxTopPercentFilter/>")->IsMatch(&condition));
    EXPECT_FALSE(Read("<TopPercentFilter rating='10'/>")->IsMatch(&condition));
    EXPECT_TRUE(Read("<GameModeFilter gameMode='TwoBopster'/>")->IsMatch(&condition));
}

TEST_F(Filters, CountWhatMeetsAllTargets) {
    const MatchCondition fits(play), fitsNot(std::make_shared<SongPlayRecord>());
    const std::string targets = "<targets><MissFilter totalMiss='9'/><WeekFilter week='1'/></targets>";
    struct Case {
        const char* mode;
        std::vector<bool> matches;
    };
    const Case cases[] = {{"LESS_THAN", {true, false, false, false}},
                          {"EQUALS", {false, true, false, false}},
                          {"MORE_THAN", {false, false, true, true}}};
    for (const char* kind : {"VolatineCountableFilter", "NoneVolatineCountableFilter"}) {
        for (const auto& [mode, matches] : cases) {
            SCOPED_TRACE(testing::Message() << kind << mode);
            const auto filter = Read(Format("<{0} count='2' compareModes='{1}'>{2}</{0}>", kind, mode, targets));
            filter->achievementId = std::string(kind) + mode;
            for (const bool isMatch : matches) {
                EXPECT_FALSE(filter->IsMatch(&fitsNot));
                EXPECT_EQ(filter->IsMatch(&fits), isMatch);
            }
            EXPECT_EQ(filter->Progress().Current, 4);
            EXPECT_EQ(filter->Progress().Target, 2);
        }
    }
}

TEST_F(Filters, CountOnAfterARestartIfTheyAreMeantTo) {
    for (const char* kind : {"VolatineCountableFilter", "NoneVolatineCountableFilter"}) {
        game.Write(std::string(kind) + ".xml",
                   Format("<{0} count='9'><targets><MissFilter totalMiss='9'/></targets></{0}>", kind));
    }
    const MatchCondition condition(play);
    const auto playAndCount = [&](const char* kind) {
        const auto filter = Resources::Load<BaseAchievementFilter>(kind);
        filter->achievementId = "nine";
        filter->IsMatch(&condition);
        return filter->Progress().Current;
    };
    for (const int count : {1, 2}) {
        EXPECT_EQ(playAndCount("VolatineCountableFilter"), 1);
        EXPECT_EQ(playAndCount("NoneVolatineCountableFilter"), count);
        game.Restart();
    }
}

// One that isn't asked can't count.
TEST_F(Filters, AskNoMoreThanTheyHaveTo) {
    const std::string no = "<MissFilter totalMiss='1'/>", yes = "<MissFilter totalMiss='9'/>",
                      count = "<VolatineCountableFilter><targets>" + yes + "</targets></VolatineCountableFilter>";
    struct Case {
        std::string filter;
        int counted;
    };
    const Case cases[] = {
        {"<CombinedFilter><filters>" + no + count + "</filters></CombinedFilter>", 0},
        {"<CombinedFilter><filters>" + yes + count + "</filters></CombinedFilter>", 1},
        {"<MultipleFilter><targets>" + no + count + "</targets></MultipleFilter>", 0},
        {"<MultipleFilter ConditionMode='OR'><targets>" + yes + count + "</targets></MultipleFilter>", 0},
        {"<MultipleFilter ConditionMode='OR'><targets>" + no + count + "</targets></MultipleFilter>", 1},
    };
    for (const auto& [filter, counted] : cases) {
        SCOPED_TRACE(filter);
        const auto read = Read(filter);
        const auto* combined = dynamic_cast<const CombinedFilter*>(read.get());
        const auto& members = combined ? combined->filters : dynamic_cast<const BaseTargetsFilter&>(*read).targets;
        members[1]->achievementId = "any";
        const MatchCondition condition(play);
        read->IsMatch(&condition);
        EXPECT_EQ(members[1]->Progress().Current, counted);
    }
}

TEST_F(Filters, KnowAWeekOfTheStoryThatWasSungWithoutAMiss) {
    const auto filter = Read(R"(<StoryModeWeekFilter>
        <weekFilter><WeekFilter week="1"/></weekFilter><missFilter><MissFilter totalMiss="1"/></missFilter>
    </StoryModeWeekFilter>)");
    struct Case {
        const char* song;
        int misses;
        bool isMatch = false;
        GameMode mode = GameMode::StoryMode;
        bool isTry = false;
    };
    const Case plays[] = {
        {"wash", 0},
        {"dry", 2},
        {"wash", 0},
        {"dry", 0, false, GameMode::StoryModeNoteUp},
        {"dry", 0, false, GameMode::StoryMode, true},
        {"dry", 0, true},
        {"wash", 1},
        {"dry", 0},
        {"wash", 0},
        {"dry", 0, true},
    };
    // From before the weeks changed their order.
    ServiceRegistry::Instance().AchievementStorage().AddNoMissedSong(filter->achievementId, 1, "tram");
    int i = 0;
    for (const auto& [song, misses, isMatch, mode, isTry] : plays) {
        play->songId = song;
        play->missCount = misses;
        play->isClearWeek = play->songId == "dry";
        play->isTryWeek = isTry;
        play->SetGameMode(mode);
        const MatchCondition condition(play);
        EXPECT_EQ(filter->IsMatch(&condition), isMatch) << "play " << i++;
    }
}

TEST_F(Filters, TellOfAModeThatTheStoryOpens) {
    GameConstants::CHALLENGE_UNLOCK_WEEK = 1;
    GameConstants::NOTE_UP_UNLOCK_WEEK = 9;
    EXPECT_EQ(StoryModeWeekFilter::UnlockChallengeModeFilter()->weekFilter->Week(), 1);
    EXPECT_EQ(StoryModeWeekFilter::UnlockNoteUpModeFilter()->weekFilter->Week(), 2) << "the last one there is";
    play->missCount = 100;
    play->isClearWeek = true;
    play->SetGameMode(GameMode::StoryMode);
    const MatchCondition condition(play);
    const auto filter = StoryModeWeekFilter::UnlockChallengeModeFilter();
    const auto clean = Read(R"(<StoryModeWeekFilter>
        <weekFilter><WeekFilter week="1"/></weekFilter><missFilter><MissFilter totalMiss="1"/></missFilter>
    </StoryModeWeekFilter>)");
    for (const char* song : {"wash", "dry"}) {
        play->songId = song;
        play->isClearWeek = play->songId == "dry";
        EXPECT_EQ(filter->IsMatch(&condition), play->isClearWeek);
        EXPECT_FALSE(clean->IsMatch(&condition)) << "which asks for more, and has no say in this";
    }
}

TEST_F(Filters, CanBeMetWhileTheirSongsAndWeeksAreThere) {
    const std::string there = "<WeekFilter week='2'/>", gone = "<WeekFilter week='3'/>";
    const auto combined = [](const std::string& filters) {
        return "<CombinedFilter><filters>" + filters + "</filters></CombinedFilter>";
    };
    const std::pair<std::string, bool> cases[] = {
        {there, true},
        {gone, false},
        {"<SongFilter targetSpecificSong='true' songId='gone'/>", false},
        {"<StoryModeWeekFilter><weekFilter>" + gone + "</weekFilter></StoryModeWeekFilter>", false},
        {"<MultipleFilter><targets>" + there + gone + "</targets></MultipleFilter>", false},
        {"<MultipleFilter ConditionMode='OR'><targets>" + there + gone + "</targets></MultipleFilter>", true},
        {combined(there + "<MissFilter/>"), true},
        {combined(there + gone), false},
        {"<OrFilter><orCollection>" + combined(gone) + combined(there) + "</orCollection></OrFilter>", true},
        {"<OrFilter><orCollection>" + combined(gone) + "</orCollection></OrFilter>", false},
    };
    for (const auto& [filter, canBeMet] : cases) EXPECT_EQ(Read(filter)->CanBeMet(), canBeMet) << filter;
}

TEST_F(Filters, FillInWhatTheyAreAbout) {
    struct Case {
        const char *filter, *text;
    };
    const Case cases[] = {
        {"<SongFilter targetSpecificSong='true' songId='tram'/>", "The tram, singer of tram, 2, ~mode~"},
        {"<SongFilter targetSpecificSong='true' songId='gone'/>", ", , , ~mode~"},
        {"<WeekFilter useWeekId='true' weekId='week1'/>", "~songName~, singer of wash, 1, ~mode~"},
        {"<WeekFilter week='7'/>", "~songName~, , , ~mode~"},
        {"<GameModeFilter gameMode='Food'/>", "~songName~, ~singer~, ~week~, <color=#00FF00>Song Kitchen</color>"},
        {"<StoryModeWeekFilter/>", "~songName~, ~singer~, ~week~, ~mode~"},
        {"<MultipleFilter><targets><WeekFilter week='2'/><MissFilter/><SongFilter "
         "songIndex='0'/></targets></MultipleFilter>",
         "The intro, singer of tram, 2, ~mode~"},
    };
    for (const auto& [filter, text] : cases) {
        const auto read = std::dynamic_pointer_cast<IKeywordFilter>(Read(filter));
        EXPECT_EQ(read->ApplyKeywords("~songName~, ~singer~, ~week~, ~mode~"), text) << filter;
    }
}

}  // namespace
