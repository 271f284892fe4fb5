// Songs that are played for a goal, in every mode that has challenges.
#include "battle/hud/GameUI.h"
#include "content/ActiveBoosts.h"
#include "content/profile/ChallengeStorage.h"
#include "content/profile/GameClock.h"
#include "content/profile/PlayerSaveData.h"
#include "content/profile/ServiceRegistry.h"
#include "core/GameConstants.h"
#include "engine/interface/Button.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Resources.h"
#include "meta/filters/PlayFilters.h"
#include "meta/filters/ThresholdFilters.h"
#include "modes/challenge/ChallengeGameLiveUpdate.h"
#include "modes/challenge/ChallengeGameResultController.h"
#include "tests/WholePlay.h"

using namespace game;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

template <class Filter>
Shared<Filter> Limit(int Filter::* number, int limit, CompareMode mode = CompareMode::LESS_THAN) {
    auto filter = std::make_shared<Filter>();
    (*filter).*number = limit;
    filter->compareModes = mode;
    return filter;
}

class ChallengePlays : public WholePlay {
protected:
    const DataTransaction& result = DataTransaction::Instance();
    const Shared<GeneralChallenge> challenge = std::make_shared<GeneralChallenge>();
    const Shared<ChallengeAchievement> goal = std::make_shared<ChallengeAchievement>();
    std::vector<std::string> progress;  // what analytics got to know

    void StartFor(std::vector<Shared<BaseAchievementFilter>> filters, GameMode mode = GameMode::FreePlay) {
        goal->id = "goal";
        goal->title = "A goal";
        goal->filters = std::move(filters);
        challenge->id = "here";
        challenge->challengeAchievements = {goal};
        challenge->nextChallenges = {std::make_shared<GeneralChallenge>()};
        auto& level = Object::Create("LevelController").Add<LevelController>();
        level.PrepareListSong(Resources::Load<SongData>("catalogue/SongData"));
        level.gameModeChallenge = mode;
        level.StartGame(GameMode::Challenge, "tutorial", false);
        challenge->SetPlaying(goal);
        Open(mode);
    }
    void AwaitPlay() {
        for (int i = 0; i < 1000 && !(GameController::THIS && GameController::THIS->isPlaying()); ++i) game.Step();
        play = GameController::THIS;
        ASSERT_TRUE(play);
        fingers = Fingers::For(GameMode::FreePlay);
        TakeStarsAway();
    }
    std::string Told() const { return Scenes::Find<ChallengeGameLiveUpdate>()->txtChallengeGameInformation->text; }
    void FallAsleep() {
        fingers->plan = [](const BoxBase&) { return Fingers::Hit{.never = true}; };
    }
};

class ChallengeModes : public ChallengePlays, public testing::WithParamInterface<GameMode> {};

TEST_P(ChallengeModes, PayForTheGoalAndOpenTheWayOn) {
    const int coins = PlayerSaveData::GetCoin();
    StartFor({Limit(&MissFilter::totalMiss, 1), Limit(&PerfectFilter::perfect, 20, CompareMode::MORE_THAN)},
             GetParam());
    EXPECT_EQ(Told(), "<color=#00FF00>Misses < 1: 0</color>\n<color=#FF0000>Perfect > 20: 0</color>");
    const auto record = play->MatchRecorder();
    StepUntil([&] { return play->musicController->GetCurrentTimePlay() > 10; });
    Pause(100);
    std::string last;
    StepUntil([&] {
        if (play) last = Told();
        return !play;
    });
    EXPECT_THAT(last, HasSubstr(Format("<color=#00FF00>Perfect > 20: {0}</color>", record->perfectCount)));
    EXPECT_EQ(result.matchRecorder, record) << "one for each play, whoever judges it";
    EXPECT_EQ(Scenes::ActiveName(), "ChallengeGameResult");
    EXPECT_EQ(result.gameResult, PlayResult::WIN);
    EXPECT_EQ(PlayerSaveData::GetCoin() - coins, 6) << "that of the song";
    EXPECT_TRUE(goal->IsGotOver("here"));
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_P(ChallengeModes, EndAtOnceWhenTheGoalIsOutOfReach) {
    const int coins = PlayerSaveData::GetCoin();
    StartFor({Limit(&MissFilter::totalMiss, 3)}, GetParam());
    FallAsleep();
    StepUntil([&] { return play->missCount == 3; });
    EXPECT_FALSE(play->HasEnded());
    StepUntil([&] { return !play; }, 2);
    EXPECT_EQ(Scenes::ActiveName(), "ChallengeGameResult");
    EXPECT_EQ(result.gameResult, PlayResult::CHALLENGE_BROKEN);
    EXPECT_EQ(PlayerSaveData::GetCoin(), coins);
    EXPECT_FALSE(goal->IsGotOver("here"));
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_P(ChallengeModes, AreLostWithTheHealth) {
    StartFor({Limit(&MissFilter::totalMiss, 1000)}, GetParam());
    ActiveBoosts::isGhostTapBoost = true;
    FallAsleep();
    StepUntil([&] { return play->HasEnded(); });
    GiveUp();
    StepUntil([&] { return !play; });
    EXPECT_EQ(result.gameResult, PlayResult::LOSE);
    EXPECT_FALSE(goal->IsGotOver("here"));
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(ChallengePlays, AreNotReachedInASleep) {
    StartFor({Limit(&MissFilter::totalMiss, 1000)});
    play->healthBar->SetMaxHealth(1000);
    play->healthBar->SetPlayerHealth(1000);
    FallAsleep();
    StepUntil([&] { return play->HasEnded(); });
    GiveUp();
    StepUntil([&] { return !play; });
    game.Step(30);
    EXPECT_TRUE(Scenes::Find<ChallengeGameResult>()->songLost->IsActive());
    EXPECT_FALSE(goal->IsGotOver("here"));
}

// --- The ways out of a play, and from one to the next

TEST_F(ChallengePlays, AreJudgedByThemselvesAlone) {
    StartFor({Limit(&MissFilter::totalMiss, 3)});
    const auto last = play->MatchRecorder();
    last->missCount = 100;
    play->ReplayLevel();
    StepUntil([&] { return !play; }, 10);
    // Nobody has taken these before the scene was left.
    GameActivityCenter& activities = GameActivityCenter::Instance();
    activities.PushActivity(std::make_shared<PlayProgressActivity>(last));
    activities.PushActivity(std::make_shared<ChallengeBrokenActivity>(challenge, last));
    activities.PushActivity(std::make_shared<FinishedGameActivity>(last));
    AwaitPlay();
    EXPECT_EQ(Scenes::ActiveName(), "GameChallenge");
    EXPECT_EQ(Told(), "<color=#00FF00>Misses < 3: 0</color>");
    StepUntil([&] { return play->musicController->GetCurrentTimePlay() > 5; });
    EXPECT_EQ(result.onFinishedSongActivity, nullptr);
    EXPECT_FALSE(goal->IsGotOver("here"));
}

TEST_F(ChallengePlays, AreAsHardAsTheGoalAndLeaveThePlayersChoiceAlone) {
    goal->difficultMode = DifficultMode::hard;
    StartFor({});
    EXPECT_EQ(play->MatchRecorder()->difficulty, DifficultMode::hard);
    EXPECT_EQ(LevelController::ins->gameDifficultMode, DifficultMode::hard);
    play->GoToHome();
    StepUntil([&] { return !play; }, 10);
    EXPECT_EQ(LevelController::ins->chosenDifficulty, DifficultMode::normal);
}

TEST_F(ChallengePlays, LeadBackToTheMapAlsoInAnEvent) {
    StartFor({});
    LevelController::ins->eventId = "Home";  // where events are chosen
    Scenes::Find<GameUI>()->buttonPause->Get<Button>()->onClick.Raise();
    Press("Screen/PauseScreen/Panel/Buttons/Ends/Exit");
    StepUntil([&] { return !play; }, 10);
    EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4");
}

// The goal is the player's although the game is closed in the advert before the result.
TEST_F(ChallengePlays, KeepAReachedGoalBeforeTheAdvert) {
    StartFor({Limit(&MissFilter::totalMiss, 1000)});
    play->EndSong();
    StepUntil([&] { return goal->IsGotOver("here"); }, 1);
    EXPECT_TRUE(play);
    EXPECT_EQ(result.coinBonus, 6);
}

TEST_F(ChallengePlays, PayNothingForASongWithoutItsGoal) {
    const int coins = PlayerSaveData::GetCoin();
    StartFor({Limit(&PerfectFilter::perfect, 1000, CompareMode::MORE_THAN)});
    play->EndSong();
    StepUntil([&] { return !play; }, 10);
    EXPECT_EQ(Scenes::ActiveName(), "ChallengeGameResult");
    EXPECT_EQ(PlayerSaveData::GetCoin(), coins);
    EXPECT_FALSE(goal->IsGotOver("here"));
}

// What the singers of the story have to say was settled there.
TEST_F(ChallengePlays, BeginAndEndWithoutTalk) {
    GameConstants::MAP_ANIMATIONS_OUTSIDE_STORY = 1;
    StartFor({});
    play->EndSong();
    StepUntil([&] { return !play; }, 10);
    EXPECT_THAT(PlayerSaveData::heardTalk, IsEmpty());
}

TEST_F(ChallengePlays, CountOnTheDayOnWhichTheirSongEnds) {
    ServiceSettings::Set("application.development", "true");
    const auto saturday = std::make_shared<PlayAtDayOfWeekFilter>();
    saturday->dayOfWeek = Weekday::Saturday;
    saturday->toHour = 23;
    StartFor({saturday});
    EXPECT_FALSE(Scenes::Find<ChallengeGameLiveUpdate>()) << "there is nothing to tell before the end";
    GameClock::SetDebugTime({2027, 1, 2, 23});
    play->mapData->listEndAnimation = {Object::Create("Goodbye")};
    play->EndSong();
    StepUntil([&] { return goal->IsGotOver("here"); }, 1);
    GameClock::SetDebugTime({2027, 1, 3});
    StepUntil([&] { return !play; }, 10);
    game.Step(30);
    EXPECT_EQ(result.gameResult, PlayResult::WIN);
    EXPECT_THAT(Scenes::Find<ChallengeGameResult>()->txtGoal->text, HasSubstr("Saturday"));
}

TEST_F(ChallengePlays, GoOnAfterARevivalWithTheSameRecord) {
    StartFor({Limit(&MissFilter::totalMiss, 1000)});
    const auto record = play->MatchRecorder();
    bool isAwake = false;
    fingers->plan = [&](const BoxBase&) { return Fingers::Hit{.never = !isAwake}; };
    StepUntil([&] { return play->HasEnded(); });
    Revive();
    isAwake = true;
    PlayToTheEnd();
    EXPECT_EQ(result.gameResult, PlayResult::WIN);
    EXPECT_EQ(result.matchRecorder, record);
    EXPECT_TRUE(goal->IsGotOver("here"));
}

// From the map into a play, to its result, and over the map there into the next one.
class ChallengeRun : public ChallengePlays {
protected:
    Shared<BaseChallenge> Place(const char* path) {
        const auto place = Resources::Load<BaseChallenge>(path);
        auto& first = *place->challengeAchievements[0];
        first.songFilter->songId = "tutorial";  // the shortest one
        first.gameModes.clear();
        first.filters = {Limit(&MissFilter::totalMiss, 3)};
        return place;
    }
    void PlayGoalOf(const BaseChallenge& place) {
        game.Step(2);
        for (auto* item : Scenes::FindAll<ChallengeItemController>()) {
            if (&item->Challenge() != &place) continue;
            EXPECT_FALSE(item->lockObject->IsActive()) << place.id;
            item->object().GetInChildren<ChallengeAchievementItemController>()->OnClick();
            break;
        }
        Scenes::Find<ChallengeAchievementDetail>()->OnPlayButtonClicked();
        AwaitPlay();
    }
    void PressOnResult(std::string_view name) {
        game.Step(30);
        Button* button = FindButton(name);
        ASSERT_TRUE(button) << name;
        button->Click();
    }
};

TEST_F(ChallengeRun, LeadsFromGoalToGoal) {
    const auto first = Place("challenges/rooftop");
    const auto second = first->NextChallenges()[0], third = second->NextChallenges()[0];
    for (const auto& place : {second, third}) {
        auto& goal = *place->challengeAchievements[0];
        goal = *first->challengeAchievements[0];
        goal.id = place->id;
    }
    PrepareAdverts("Earn");
    auto& level = Object::Create("LevelController").Add<LevelController>();
    level.PrepareListSong(Resources::Load<SongData>("catalogue/SongData"));
    level.SetGameMode(GameMode::Challenge);
    SceneController::OpenWith("ModeSelect4", "Challenge");
    game.Open("ModeSelect4");

    PlayGoalOf(*first);
    PlayToTheEnd();
    EXPECT_EQ(result.gameResult, PlayResult::WIN);
    PressOnResult("Next");
    PlayGoalOf(*second);
    FallAsleep();
    StepUntil([&] { return !play; });
    EXPECT_EQ(result.gameResult, PlayResult::CHALLENGE_BROKEN);
    PressOnResult("Replay");
    game.Step(120);
    PressOnResult("Continue");  // the offer of a boost
    AwaitPlay();
    FallAsleep();
    StepUntil([&] { return !play; });
    PressOnResult("Pass");
    game.Step(120);
    PlayGoalOf(*third);

    const std::string won = first->id, goalOfWon = first->challengeAchievements[0]->id, bought = second->id;
    game.Restart();
    const IChallengeStorage& stored = ServiceRegistry::Instance().ChallengeStorage();
    EXPECT_TRUE(stored.IsGotOver(won, goalOfWon));
    EXPECT_FALSE(stored.IsGotOverByAds(won, goalOfWon));
    EXPECT_TRUE(stored.IsGotOverByAds(bought, bought));
    EXPECT_THAT(game.problems, IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(In, ChallengeModes,
                         testing::Values(GameMode::FreePlay, GameMode::FreePlayNoteUp, GameMode::SkylaneFreePlay,
                                         GameMode::FreePlayShottingGame),
                         [](const auto& test) { return std::string(EnumName(test.param)); });

}  // namespace
