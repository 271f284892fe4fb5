// Walks the whole map of challenges, as players will.
#include <set>

#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "engine/base/Text.h"
#include "engine/interface/Canvas.h"
#include "engine/storage/Json.h"
#include "engine/storage/Resources.h"
#include "menus/challenges/ChallengeAchievementItemController.h"
#include "meta/challenges/BaseChallenge.h"
#include "meta/filters/BaseCountableFilter.h"
#include "tests/Game.h"

using namespace game;
using testing::IsEmpty;

namespace {

// Members are built in the order in which they stand here. The world has to be open before texts
// and templates are loaded, the canvas must exist before the cell is put on it, and the label is
// found inside the cell.
struct ChallengeRoad : testing::Test {
    Game game{{}, World::Assets::OfTheGame};
    LevelController& level = Object::Create("Level").Add<LevelController>();
    Json words = Json::Parse(Resources::Load<TextAsset>("TextTranslator")->text);
    Object& canvas = Object::Create("Canvas").Add<Canvas>().object();
    Object& cell = Instantiate(Resources::Load<Template>("menus/challenges/Goal")->Root(), &canvas);
    Text& label = *cell.Get<ChallengeAchievementItemController>()->txtTitle;
    // Ids of the challenges that Walk has reached. The test compares them with the files at the
    // end.
    std::set<std::string> places;

    // Goes depth first and takes each id only once. An ASSERT leaves just the function it stands
    // in, so an id that comes again ends this branch while the others go on. Without it, a
    // challenge that leads back to itself would be walked without end.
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

    void Check(const ChallengeAchievement& goal) {
        SCOPED_TRACE("Its goal " + goal.id);
        // Both texts must be keys of the table. The ASSERT leaves before the title is looked up
        // below.
        for (const std::string& text : {goal.title, goal.content}) {
            ASSERT_TRUE(words.Has(text)) << "\"" << text << "\" is not in TextTranslator.json";
        }
        for (const Json& translation : words[goal.title]) CheckTitle(translation.Text(), translation.Name());
        const Shared<Song> song = level.GetSong(goal.SongId());
        ASSERT_TRUE(song) << "Its song is missing";
        for (const GameMode mode : goal.GameModes()) {
            EXPECT_TRUE(TraitsOf(mode).challengeScene) << "Nothing plays a challenge in the mode " << EnumName(mode);
            // Fails only when the mode needs rising notes and the song has none.
            EXPECT_TRUE(song->hasNoteUpMode || !TraitsOf(mode).needsNoteUp) << "Its song has no rising notes";
        }
        for (const auto& filter : goal.filters) {
            ASSERT_TRUE(filter);
            EXPECT_FALSE(dynamic_cast<const BaseCountableFilter*>(filter.get())) << "A goal can't count plays";
            EXPECT_NE(filter->Description(), "") << "The player doesn't learn what to do";
        }
        EXPECT_FALSE(goal.IsBroken({})) << "It is lost before the first note";
    }

    // A word that is longer than its line gets broken somewhere.
    void CheckTitle(const std::string& title, std::string_view language) {
        const Vector2 room = label.object().Size();
        label.text = title;
        EXPECT_LE(label.WantedSize(room.x).y, room.y) << title;
        if (language == "ja" || language == "zh-CN") return;  // without blanks
        // The height above can't show a word that was cut in two, as both halves may still fit
        // into the room. So each word is measured alone against the width of the line.
        for (const std::string& word : Split(title, ' ')) {
            label.text = word;
            EXPECT_LE(label.WantedSize(0).x, room.x) << title;
        }
    }
};

TEST_F(ChallengeRoad, CanBeTravelledToItsEnds) {
    // Check asks the level for the song of a goal, so the list has to be prepared before the walk.
    level.PrepareListSong(Resources::Load<SongData>("catalogue/SongData"));
    level.SetGameMode(GameMode::Challenge);
    Walk(*Resources::Load<ChallengeRoadMap>("challenges/Map")->start);
    for (const std::string& path : Resources::List("challenges", typeid(GeneralChallenge))) {
        // The id is what follows the first slash: "challenges/abc" gives "abc". The map lies in
        // the same folder but is no stop on the way, so it is let through by its path.
        const bool isOnMap = path == "challenges/Map" || places.contains(path.substr(path.find('/') + 1));
        EXPECT_TRUE(isOnMap) << path << " follows no other challenge";
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

}  // namespace
