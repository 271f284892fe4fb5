#include "content/LevelController.h"
#include "engine/interface/Button.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "menus/challenges/ChallengeController.h"
#include "menus/songs/SelectMode.h"
#include "meta/DataTransaction.h"
#include "tests/content/Catalogues.h"
#include "ui/CommonPopup.h"
#include "ui/Toast.h"

using namespace game;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr const char* scene = R"(<scene>
    <object name="Scene"><SceneController/></object>
    <object template="menus/challenges/ChallengeMap" active="false"/>
    <object template="ui/CommonPopup"/>
</scene>)";

// A challenge with one goal of the same id.
std::string Challenge(const std::string& id, const std::string& next, const std::string& modes = "",
                      const std::string& song = "s") {
    return Format(R"(<GeneralChallenge id="{0}" nextChallenges="{1}"><challengeAchievements>
                         <ChallengeAchievement id="{0}" title="{0}" difficultMode="hard" gameModes="{2}">
                             <songFilter><SongFilter targetSpecificSong="true" songId="{3}"/></songFilter>
                         </ChallengeAchievement>
                     </challengeAchievements></GeneralChallenge>)",
                  id, next, modes, song);
}

// a is followed by b, and b by c, d and e. e leads back to b, and d to f.
class ChallengeMap : public testing::Test {
protected:
    ChallengeMap() {
        const auto songs = Catalogue({{"first", 0}, {"s", 0}, {"later", 1}});
        songs->listSong[1].isFreePlayOnly = true;
        level.PrepareListSong(songs);
        level.SetGameMode(GameMode::StoryMode);
    }

    ChallengeController& Open() {
        game.Open("Menu");
        auto& map = *Scenes::Find<ChallengeController>(Search::IncludeInactive);
        map.Show();
        game.Step(2);
        return map;
    }
    static std::vector<ChallengeItemController*> Places() { return Scenes::FindAll<ChallengeItemController>(); }
    static ChallengeItemController& Place(std::string_view id) {
        for (ChallengeItemController* place : Places()) {
            if (place->Challenge().id == id) return *place;
        }
        throw std::runtime_error("No such place");
    }
    static void Pass(const std::string& id) { Place(id).Challenge().challengeAchievements[0]->SetGotOver(id); }
    static void TapGoalOf(const std::string& id) {
        Place(id).object().GetInChildren<ChallengeAchievementItemController>()->OnClick();
    }
    static ChallengeAchievementDetail& Panel() { return *Scenes::Find<ChallengeAchievementDetail>(); }
    void Wait(float seconds) { game.Step(static_cast<int>(seconds * 60) + 1); }

    Game game{{{"scenes/Menu.xml", scene},
               {"scenes/ModeSelect4.xml", "<scene/>"},
               {"scenes/GameChallenge.xml", "<scene/>"},
               {"scenes/GameChallengeShooting.xml", "<scene/>"},
               {"challenges/Map.xml", R"(<ChallengeRoadMap start="a"/>)"},
               {"a.xml", Challenge("a", "b", "FreePlayShottingGame, FreePlay")},
               {"b.xml", Challenge("b", "c, d, e")},
               {"c.xml", Challenge("c", "")},
               {"d.xml", Challenge("d", "f")},
               {"e.xml", Challenge("e", "b", "", "gone")},
               {"f.xml", Challenge("f", "")}},
              World::Assets::OfTheGameButScenes};
    LevelController& level = Object::Create("Level").Add<LevelController>();
};

TEST_F(ChallengeMap, GrowsDownwardsAndOpensWithEachPassedGoal) {
    const auto map = [&] {
        std::string text;
        for (const ChallengeItemController* place : Places()) {
            text += place->Challenge().id;
            if (place->left->color.a == 1) text += '<';
            if (place->right->color.a == 1) text += '>';
            if (place->bottom->object().IsActive()) text += 'v';
            if (place->lockObject->IsActive()) text += '!';
            if (place->nextObject->IsActive()) text += '?';
            if (place->player->IsActive()) text += '@';
            text += ' ';
        }
        return text;
    };
    ChallengeController& controller = Open();
    EXPECT_EQ(map(), "av?@ bv! c>! d<>v! f! e<v! ") << "without end, were b to follow e";
    EXPECT_THAT(game.problems, testing::Contains(HasSubstr("b follows itself, by way of e")));
    EXPECT_TRUE(Place("f").object().IsBelow(Place("d").object()));
    EXPECT_EQ(Place("c").object().Parent(), Place("e").object().Parent());

    Pass("a");
    Pass("d");
    controller.Show();
    game.Step();
    EXPECT_EQ(map(), "av bv?@ c>! d<>v f? e<v! ");
    EXPECT_EQ(controller.txtPassed->text, "2/6");
    EXPECT_FALSE(controller.arrival->IsActive());

    Pass("f");
    controller.Show();
    EXPECT_TRUE(controller.arrival->IsActive()) << "nothing follows f";
}

TEST_F(ChallengeMap, LeadsIntoThePlayOfAGoal) {
    Open();
    TapGoalOf("a");
    EXPECT_EQ(level.gameModeChallenge, GameMode::FreePlayShottingGame) << "the first one";
    EXPECT_FALSE(Panel().noteUpButton->object().IsActive());
    EXPECT_TRUE(Panel().shootingGameButton->active);
    Panel().SelectNoteDownMode();
    EXPECT_FALSE(Panel().shootingGameButton->active);
    Panel().OnPlayButtonClicked();
    Panel().OnPlayButtonClicked();
    Wait(1);
    EXPECT_EQ(Scenes::ActiveName(), "GameChallenge");
    EXPECT_EQ(level.gameMode, GameMode::Challenge);
    EXPECT_EQ(level.chosenDifficulty, DifficultMode::normal) << "that of the goal is not the player's";
    EXPECT_EQ(level.GetCurrentSong()->id, "s") << "one that the story doesn't have";
    EXPECT_EQ(DataTransaction::Instance().PlayingChallenge->id, "a");
    EXPECT_EQ(DataTransaction::Instance().PlayingChallengeAchievement->id, "a");
    const std::string reported = Files::ReadText((game.DataFolder() / "analytics.txt").string());
    EXPECT_EQ(reported.find("OnStartedChallenge:a:a"), reported.rfind("OnStartedChallenge:a:a")) << "once";
    EXPECT_THAT(reported, HasSubstr("OnStartedChallenge:a:a"));
}

TEST_F(ChallengeMap, LeavesThePlayersDifficultyAloneWhenTheSongCannotBeDownloaded) {
    Open();
    level.GetSong("s")->isIncludeInBuild = false;
    level.chosenDifficulty = DifficultMode::easy;
    TapGoalOf("a");
    Panel().OnPlayButtonClicked();
    Wait(1);
    EXPECT_TRUE(CommonPopup::ins->container->IsActive()) << "the player is told";
    EXPECT_EQ(Scenes::ActiveName(), "Menu");
    const SelectMode& next = Object::Create("Choice").Add<SelectMode>();
    game.Step();
    EXPECT_EQ(next.currentDifficultMode, DifficultMode::easy) << "not that of the goal";
}

TEST_F(ChallengeMap, AsksForAnAdvertWhereOneHasPassedTheGoal) {
    for (const char* advert : {"None", "Close", "Earn"}) {
        PrepareAdverts(advert);
        Open();
        Place("a").Challenge().challengeAchievements[0]->SetGotOverByAds("a");
        Wait(1);
        TapGoalOf("a");
        EXPECT_TRUE(Panel().adsIcon->IsActive());
        Panel().OnPlayButtonClicked();
        Wait(1.5f);
        const bool isEarned = std::string_view(advert) == "Earn";
        EXPECT_EQ(Scenes::ActiveName(), isEarned ? "GameChallengeShooting" : "Menu") << advert;
        EXPECT_EQ(Scenes::Find<Toast>() != nullptr, !isEarned) << advert;
    }
}

TEST_F(ChallengeMap, DoesNotPlayAGoalWithoutASong) {
    Open();
    TapGoalOf("e");
    EXPECT_FALSE(Panel().imgIcon->object().IsActive());
    Panel().OnPlayButtonClicked();
    Wait(1);
    EXPECT_EQ(Scenes::ActiveName(), "Menu");
    EXPECT_TRUE(Scenes::Find<Toast>()) << "the player is told";
}

TEST_F(ChallengeMap, LeadsPastAPlaceWhoseSongWasTakenAway) {
    game.Write("d.xml", Challenge("d", "f", "", "later"));
    ChallengeController& map = Open();
    for (const char* passed : {"a", "b", "c"}) Pass(passed);
    map.Show();
    EXPECT_TRUE(Place("f").lockObject->IsActive());
    level.PrepareListSong(Catalogue({{"first", 0}, {"s", 0}}));
    map.Show();
    EXPECT_FALSE(Place("f").lockObject->IsActive());
    EXPECT_TRUE(Place("f").player->IsActive()) << "nothing is left to do before it";
    EXPECT_EQ(map.txtPassed->text, "3/6");
}

TEST_F(ChallengeMap, ComesBackToWhereThePlayWasChosen) {
    const auto place = [&] { return Open().scrollContainer->position.y; };
    EXPECT_EQ(place(), 1) << "a new player begins at the top";
    Open().scrollContainer->position.y = 0.25f;
    game.Step();
    TapGoalOf("b");
    Resources::Load<BaseChallenge>("b")->SetPlaying(nullptr);
    ChallengeController& map = Open();
    EXPECT_GT(map.scrollContainer->position.y, 0.9f);
    Wait(1);
    EXPECT_NEAR(map.scrollContainer->position.y, 0.25f, 0.001f);

    Pass("b");
    const ScrollArea& view = *Open().scrollContainer;
    const Object& player = *Place("c").player;  // what b has opened
    EXPECT_GT(player.position.y, 100) << "still at b";
    Wait(2.1f);
    EXPECT_LT(player.position.y, 0);
    EXPECT_GT(view.position.y, 0.3f) << "the map goes along, from where it was left";
    Open();
    EXPECT_LT(Place("c").player->position.y, 0) << "where the player stands since the last visit";
    Resources::Load<BaseChallenge>("a")->SetPlaying(nullptr);
    Pass("a");
    Open();
    EXPECT_GT(Place("c").player->position.y, 100) << "a has opened something, too";
    Resources::Load<BaseChallenge>("a")->SetPlaying(nullptr);
    Open();
    EXPECT_LT(Place("c").player->position.y, 0) << "nothing is new when a is passed once more";

    Pass("c");
    Resources::Load<BaseChallenge>("c")->SetPlaying(nullptr);
    ChallengeController& last = Open();
    Wait(2.1f);
    EXPECT_EQ(last.scrollContainer->position.y, 0) << "nothing follows c but the sunrise";
}

TEST_F(ChallengeMap, IsLeftForTheCardsOfAllModes) {
    Preferences::SetText("ModeSelect4subScene", "Challenge");
    ChallengeController& map = Open();
    map.Hide();
    EXPECT_FALSE(map.object().IsActive());
    map.OnBack();
    Wait(1);
    EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4");
    EXPECT_EQ(Preferences::GetText("ModeSelect4subScene"), "");
}

}  // namespace
