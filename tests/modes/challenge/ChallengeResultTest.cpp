#include "content/LevelController.h"
#include "engine/interface/Button.h"
#include "engine/storage/Resources.h"
#include "meta/DataTransaction.h"
#include "meta/SongPlayRecord.h"
#include "modes/challenge/ChallengeGameResultController.h"
#include "tests/content/Catalogues.h"

using namespace game;
using testing::IsEmpty;

namespace {

constexpr auto WIN = PlayResult::WIN, LOSE = PlayResult::LOSE, BROKEN = PlayResult::CHALLENGE_BROKEN;

// Less than five misses, in the song a. Another challenge follows, and then none.
class ChallengeResults : public testing::Test {
protected:
    ChallengeResults() {
        std::filesystem::create_symlink(std::filesystem::absolute("assets/scenes/ChallengeGameResult.xml"),
                                        game.DataFolder().parent_path() / "assets/scenes/ChallengeGameResult.xml");
        level.PrepareListSong(Catalogue({{"a", 0}}));
    }

    void Open(PlayResult result, int misses, const char* id = "first") {
        PrepareAdverts("Earn");
        challenge = Resources::Load<BaseChallenge>(id);
        level.StartGame(GameMode::Challenge, "a", false);
        challenge->SetPlaying(challenge->challengeAchievements[0]);
        const auto record = std::make_shared<SongPlayRecord>();
        record->missCount = misses;
        DataTransaction& play = DataTransaction::Instance();
        play.gameResult = result;
        play.onFinishedSongActivity = std::make_shared<FinishedGameActivity>(record);
        play.onBrokeChallengeContext = std::make_shared<BrokenChallengeCondition>(record, challenge);
        game.Open("ChallengeGameResult");
        game.Step(30);
    }
    void Press(const char* name) {
        if (Button* button = FindButton(name)) button->Click();
        game.Step();
    }
    void Wait(float seconds) { game.Step(static_cast<int>(seconds * 60) + 1); }
    bool IsMapOpen() const { return Scenes::Find<ChallengeController>(); }

    static std::string Goal(const std::string& id, const std::string& next) {
        return Format(R"(<GeneralChallenge id="{0}" nextChallenges="{1}"><challengeAchievements>
                             <ChallengeAchievement id="goal" title="Clean">
                                 <songFilter><SongFilter targetSpecificSong="true" songId="a"/></songFilter>
                                 <filters><MissFilter totalMiss="5"/></filters>
                             </ChallengeAchievement></challengeAchievements></GeneralChallenge>)",
                      id, next);
    }
    Game game{{{"scenes/GameChallenge.xml", "<scene/>"},
               {"scenes/ModeSelect4.xml", "<scene/>"},
               {"challenges/Map.xml", R"(<ChallengeRoadMap start="first"/>)"},
               {"first.xml", Goal("first", "last")},
               {"last.xml", Goal("last", "")}},
              World::Assets::OfTheGameButScenes};
    LevelController& level = Object::Create("Level").Add<LevelController>();
    Shared<BaseChallenge> challenge;
};

TEST_F(ChallengeResults, TellWhatCameOfTheGoalAndOfferWhatLeadsOn) {
    const struct {
        PlayResult result;
        int misses;
        const char* challenge;
        bool isPassed;  // before
        PlayResult told;
        const char *text, *buttons;
    } cases[] = {
        {WIN, 4, "first", true, WIN, "- <color=#00FF00>Misses < 5: 4</color>", " Home Next"},
        {WIN, 5, "first", false, LOSE, "- <color=#FF0000>Misses < 5: 5</color>", " Home Replay Pass"},
        {LOSE, 4, "first", false, LOSE, "- <color=#00FF00>Misses < 5: 4</color>", " Home Replay Pass"},
        {LOSE, 4, "first", true, LOSE, "- <color=#00FF00>Misses < 5: 4</color>", " Home Replay"},
        {LOSE, 4, "last", false, LOSE, "- <color=#00FF00>Misses < 5: 4</color>", " Home Replay"},
        {BROKEN, 5, "first", false, BROKEN, "<color=#FF0000>Misses < 5: 5</color>", " Home Replay Pass"},
        {BROKEN, 5, "first", true, BROKEN, "<color=#FF0000>Misses < 5: 5</color>", " Home Replay"},
        {BROKEN, 5, "last", false, BROKEN, "<color=#FF0000>Misses < 5: 5</color>", " Home Replay"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(Format("{0} {1} {2}", static_cast<int>(c.result), c.challenge, c.isPassed));
        Preferences::DeleteAll();
        const auto goal = Resources::Load<BaseChallenge>(c.challenge)->challengeAchievements[0];
        if (c.isPassed) goal->SetGotOverByAds(c.challenge);
        Open(c.result, c.misses, c.challenge);
        EXPECT_EQ(DataTransaction::Instance().gameResult, c.told);
        const auto played = Scenes::Find<ChallengeGameResult>();
        const auto broken = Scenes::Find<ChallengeBrokenGameResult>();
        ASSERT_NE(!played, !broken) << "one of them";
        if (played) EXPECT_EQ(played->songLost->IsActive(), c.result == LOSE);
        EXPECT_EQ((played ? played->txtResult : broken->txtContent)->text, c.text);
        std::string buttons;
        for (const char* each : {"Home", "Next", "Replay", "Pass"}) {
            if (FindButton(each)) buttons += Format(" {0}", each);
        }
        EXPECT_EQ(buttons, c.buttons);
        EXPECT_THAT(game.problems, IsEmpty());
    }
}

// From both panels, and whatever is pressed until the scene has changed.
TEST_F(ChallengeResults, LeadOneWay) {
    const struct {
        std::vector<const char*> buttons;
        const char* after;
        bool isPassed = false;
    } cases[] = {
        {{"Home", "Replay", "Pass"}, "ModeSelect4"},
        {{"Replay", "Home", "Pass"}, "GameChallenge"},
        {{"Replay", "Replay"}, "GameChallenge"},
        {{"Pass", "Replay", "Home"}, "ChallengeGameResult", true},
    };
    for (const PlayResult result : {LOSE, BROKEN}) {
        for (const auto& c : cases) {
            SCOPED_TRACE(Format("{0} {1}", static_cast<int>(result), c.buttons[0]));
            Preferences::DeleteAll();
            Open(result, 5);
            for (const char* button : c.buttons) Press(button);
            Wait(2);
            Press("Continue");  // after the offer of a boost
            Wait(2);
            EXPECT_EQ(Scenes::ActiveName(), c.after);
            EXPECT_EQ(challenge->challengeAchievements[0]->IsGotOverByAds("first"), c.isPassed);
            EXPECT_EQ(IsMapOpen(), c.isPassed);
            EXPECT_THAT(game.problems, IsEmpty());
        }
    }
}

TEST_F(ChallengeResults, LetThePlayerTryAgainWhenThereWasNoAdvert) {
    Open(BROKEN, 5);
    PrepareAdverts("Close");
    Wait(1);
    Press("Pass");
    Wait(1);
    EXPECT_FALSE(challenge->IsGotOver());
    PrepareAdverts("Earn");
    Wait(1);
    Press("Pass");
    Wait(1);
    EXPECT_TRUE(challenge->IsGotOver());
    ASSERT_TRUE(IsMapOpen());
    EXPECT_FALSE(IsLeaving()) << "the map leads into the next play";
}

TEST_F(ChallengeResults, LeadBackWhenNothingWasPlayed) {
    game.Open("ChallengeGameResult");
    Wait(1);
    EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4");
}

}  // namespace
