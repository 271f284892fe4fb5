#include "menus/home/ModeLocker.h"

#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/interface/Button.h"
#include "engine/objects/Describe.h"
#include "tests/content/Catalogues.h"

using namespace game;
using testing::HasSubstr;

namespace {

class Door : public Component {
public:
    int opened = 0;
    void Open() { ++opened; }
};
DESCRIBE(Door, BASE(Component) FIELDS(opened) HANDLERS(Open))

// The card of a mode, for a player who has opened the weeks 0 and 1 of three.
struct ModeCards : testing::Test {
    Game game{{{"scenes/Menu.xml", R"(<scene>
                   <object name="Door"><Door/></object>
                   <object name="Canvas"><Canvas/><object template="ui/SmallModeCard" name="Card">
                       <ModeLocker mode="StoryModeNoteUp" modeWarning="Warning"/><Button onClick="Door/Open"/>
                   </object></object>
                   <object template="ui/Warning"/>
               </scene>)"},
               {"scenes/ModeSelect4.xml", "<scene/>"},
               {"scenes/GameDownToUp.xml", "<scene/>"}},
              World::Assets::OfTheGameButScenes};
    LevelController& level = Object::Create("Level").Add<LevelController>();

    ModeCards() {
        level.PrepareListSong(Catalogue({{"a", 0}, {"b", 1}, {"c", 2}}));
        level.UnlockWeek(1, GameMode::StoryMode);
    }
    ModeLocker& Open() {
        game.Open("Menu");
        game.Step(2);
        return *Scenes::Find<ModeLocker>(Search::IncludeInactive);
    }
};

TEST_F(ModeCards, OpenOnceTheirWeekIsCleared) {
    const struct {
        int week;
        const char* closedBy;
    } cases[] = {{-1, ""}, {0, ""}, {1, "Beat singer of b in"}, {2, "Beat singer of c in"}, {9, "Beat singer of c in"}};
    for (const auto& [week, closedBy] : cases) {
        GameConstants::NOTE_UP_UNLOCK_WEEK = week;
        const ModeLocker& locker = Open();
        const bool isClosed = *closedBy;
        EXPECT_EQ(locker.lockIcon->IsActive(), isClosed) << week;
        locker.object().Get<Button>()->Click();
        EXPECT_EQ(Scenes::Find<Door>()->opened, !isClosed) << week;
        EXPECT_EQ(locker.modeWarning->object().IsActive(), isClosed) << week;
        EXPECT_THAT(locker.modeWarning->txtContent->text, HasSubstr(closedBy));
    }
}

TEST_F(ModeCards, OpenWithTheEndOfTheStory) {
    GameConstants::NOTE_UP_UNLOCK_WEEK = 2;
    level.StartGame(GameMode::StoryMode, "b", false);
    level.ClearWeek();
    level.NextSong();
    EXPECT_TRUE(Open().lockIcon->IsActive()) << "its last week has only been opened";
    level.ClearWeek();
    level.NextSong();
    EXPECT_FALSE(Open().lockIcon->IsActive());
    GameConstants::NOTE_UP_UNLOCK_WEEK = 99;
    level.weekBannerCount = 1;
    EXPECT_FALSE(Open().lockIcon->IsActive()) << "a week that is only announced can't be cleared";
    const auto catalogue = Catalogue({{"a", 0}, {"b", 1}, {"c", 2}, {"extra", 3}});
    catalogue->listSong[3].isFreePlayOnly = true;
    level.PrepareListSong(catalogue);
    level.SetGameMode(GameMode::FreePlay);
    EXPECT_FALSE(Open().lockIcon->IsActive()) << "nor can one for free play only";
}

TEST_F(ModeCards, NameTheLastWeekThatCanBeCleared) {
    const auto catalogue = Catalogue({{"a", 0}, {"b", 1}, {"extra", 2}, {"c", 3}});
    catalogue->listSong[2].isFreePlayOnly = true;
    GameConstants::NOTE_UP_UNLOCK_WEEK = 2;
    level.PrepareListSong(catalogue);
    EXPECT_EQ(Open().RequirementName(), "singer of b");
    EXPECT_TRUE(Open().lockIcon->IsActive());
    level.StartGame(GameMode::StoryMode, "b", false);
    level.ClearWeek();
    EXPECT_FALSE(Open().lockIcon->IsActive());
    catalogue->listSong[0].isFreePlayOnly = true;
    GameConstants::NOTE_UP_UNLOCK_WEEK = 0;
    level.PrepareListSong();
    EXPECT_EQ(Open().RequirementName(), "singer of b") << "the story begins there";
}

TEST_F(ModeCards, NameAWeekThatIsNotThereByItsNumber) {
    const ModeLocker& locker = Open();
    level.PrepareListSong(std::make_shared<SongData>());
    EXPECT_EQ(locker.RequirementName(), "Week 0");
}

TEST_F(ModeCards, AreHiddenWhileNoScenePlaysTheMode) {
    EXPECT_TRUE(Open().object().IsActive());
    std::filesystem::remove(game.DataFolder().parent_path() / "assets/scenes/GameDownToUp.xml");
    EXPECT_FALSE(Open().object().IsActive());
    EXPECT_THAT(game.problems, testing::Contains(HasSubstr("no scene GameDownToUp")));
}

}  // namespace
