#include "content/LevelController.h"
#include "engine/storage/Resources.h"
#include "meta/DataTransaction.h"
#include "meta/challenges/BaseChallenge.h"
#include "tests/Game.h"
#include "tests/content/Catalogues.h"

using namespace game;
using testing::SizeIs;

namespace {

class Challenges : public testing::Test {
protected:
    Challenges() { level.PrepareListSong(Catalogue({{"first", 0}, {"second", 0}})); }

    Game game{{{"map.xml", R"(<ChallengeRoadMap start="start"/>)"},
               {"start.xml", R"(<GeneralChallenge id="start" nextChallenges="left, missing, right">
                    <challengeAchievements>
                        <ChallengeAchievement id="any" title="Beat the ~singer~">
                            <songFilter><SongFilter targetSpecificSong="true" songId="second"/></songFilter>
                        </ChallengeAchievement>
                        <ChallengeAchievement id="second" gameModes="FreePlay, FreePlayNoteUp">
                            <filters><SongFilter targetSpecificSong="true" songId="second"/></filters>
                        </ChallengeAchievement>
                    </challengeAchievements></GeneralChallenge>)"},
               {"left.xml", R"(<EmptyChallenge id="left" nextChallenges="start"/>)"},
               {"right.xml", R"(<GeneralChallenge id="right"/>)"}}};
    LevelController& level = Object::Create("Level").Add<LevelController>();
    Shared<BaseChallenge> start = Resources::Load<ChallengeRoadMap>("map")->start;
};

TEST_F(Challenges, AreReadFromFilesWithTheirGoalsInside) {
    ASSERT_THAT(start->NextChallenges(), SizeIs(2)) << "a missing file leaves no hole";
    ASSERT_THAT(start->challengeAchievements, SizeIs(2));
    const ChallengeAchievement& any = *start->challengeAchievements[0];
    EXPECT_EQ(any.Title(), "Beat the singer of second");
    EXPECT_EQ(any.SongId(), "second");
    EXPECT_THAT(any.GameModes(), testing::ElementsAre(GameMode::FreePlay));
    EXPECT_THAT(start->challengeAchievements[1]->GameModes(), SizeIs(2));
}

TEST_F(Challenges, WithoutAGoalLeadNowhere) {
    BaseChallenge& right = *start->NextChallenges()[1];
    right.CanPlay = true;
    EXPECT_FALSE(right.LeadsOn());
}

TEST_F(Challenges, PassWithTheGoalThatIsPlayed) {
    const auto record = std::make_shared<SongPlayRecord>();
    record->songId = "first";
    const FinishedGameActivity finished(record);
    EXPECT_FALSE(start->IsMatch(finished)) << "nothing was chosen yet";

    const ChallengeAchievement& goal = *start->challengeAchievements[1];
    start->SetPlaying(start->challengeAchievements[1]);
    EXPECT_FALSE(start->IsMatch(finished));
    EXPECT_FALSE(start->IsGotOver());

    goal.SetGotOverByAds("start");
    record->songId = "second";
    EXPECT_FALSE(start->IsMatch(LostGameActivity(record)));
    EXPECT_TRUE(start->IsMatch(finished));
    EXPECT_TRUE(start->IsGotOver());
    EXPECT_FALSE(goal.IsGotOverByAds("start")) << "who has played it needed no advert";
    EXPECT_FALSE(goal.IsGotOver("right")) << "stored for each challenge that has the goal";
}

}  // namespace
