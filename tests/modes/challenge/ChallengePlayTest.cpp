// Songs that are played for a goal, in every mode that has challenges.
#include "content/profile/PlayerSaveData.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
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
        level.PrepareListSong(Resources::Load<SongData>("songs/SongData"));
        level.gameModeChallenge = mode;
        level.StartGame(GameMode::Challenge, "tutorial", false);
        challenge->SetPlaying(goal);
        Open(mode);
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
    EXPECT_EQ(Told(), "<color=#00FF00>Miss < 1: 0</color>\n<color=#FF0000>Perfect > 20: 0</color>");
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
    FallAsleep();
    StepUntil([&] { return play->HasEnded(); });
    GiveUp();
    StepUntil([&] { return !play; });
    EXPECT_EQ(result.gameResult, PlayResult::LOSE);
    EXPECT_FALSE(goal->IsGotOver("here"));
    EXPECT_THAT(game.problems, IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(In, ChallengeModes,
                         testing::Values(GameMode::FreePlay, GameMode::FreePlayNoteUp, GameMode::SkylaneFreePlay,
                                         GameMode::FreePlayShottingGame),
                         [](const auto& test) { return std::string(EnumName(test.param)); });

}  // namespace
