// Walks the whole map of challenges, as players will.
#include <set>

#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "engine/storage/Json.h"
#include "engine/storage/Resources.h"
#include "meta/challenges/BaseChallenge.h"
#include "meta/filters/BaseCountableFilter.h"
#include "tests/Game.h"

using namespace game;
using testing::IsEmpty;

namespace {

struct ChallengeRoad : testing::Test {
    Game game{{}, World::Assets::OfTheGame};
    LevelController& level = Object::Create("Level").Add<LevelController>();
    const Json words = Json::Parse(Resources::Load<TextAsset>("TextTranslator")->text);
    std::set<std::string> places;

    void Walk(const BaseChallenge& challenge) {
        SCOPED_TRACE("The challenge " + challenge.id);
        ASSERT_TRUE(places.insert(challenge.id).second) << "It stands on the map twice, or follows itself";
        EXPECT_EQ(challenge.NextChallenges().size(), challenge.nextChallenges.size()) << "One that follows is missing";
        EXPECT_FALSE(challenge.challengeAchievements.empty()) << "Nobody gets past it";
        std::set<std::string> goals;
        for (const auto& goal : challenge.challengeAchievements) {
            ASSERT_TRUE(goal);
            EXPECT_TRUE(goals.insert(goal->id).second) << "Two goals are called " << goal->id;
            Check(*goal);
        }
        for (const auto& next : challenge.NextChallenges()) Walk(*next);
    }

    void Check(const ChallengeAchievement& goal) const {
        SCOPED_TRACE("Its goal " + goal.id);
        for (const std::string& text : {goal.title, goal.content}) {
            EXPECT_TRUE(words.Has(text)) << "\"" << text << "\" is not in TextTranslator.json";
        }
        const Shared<Song> song = level.GetSong(goal.SongId());
        ASSERT_TRUE(song) << "Its song is missing";
        for (const GameMode mode : goal.GameModes()) {
            EXPECT_TRUE(TraitsOf(mode).challengeScene) << "Nothing plays a challenge in the mode " << EnumName(mode);
            EXPECT_TRUE(song->hasNoteUpMode || !TraitsOf(mode).needsNoteUp) << "Its song has no rising notes";
        }
        for (const auto& filter : goal.filters) {
            ASSERT_TRUE(filter);
            EXPECT_FALSE(dynamic_cast<const BaseCountableFilter*>(filter.get())) << "A goal can't count plays";
            EXPECT_NE(filter->Description(), "") << "The player doesn't learn what to do";
        }
        EXPECT_FALSE(goal.IsBroken({})) << "It is lost before the first note";
    }
};

TEST_F(ChallengeRoad, CanBeTravelledToItsEnds) {
    level.PrepareListSong(Resources::Load<SongData>("songs/SongData"));
    level.SetGameMode(GameMode::Challenge);
    Walk(*Resources::Load<ChallengeRoadMap>("challenges/Map")->start);
    for (const std::string& path : Resources::List("challenges", typeid(GeneralChallenge))) {
        const bool isOnMap = path == "challenges/Map" || places.contains(path.substr(path.find('/') + 1));
        EXPECT_TRUE(isOnMap) << path << " follows no other challenge";
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

}  // namespace
