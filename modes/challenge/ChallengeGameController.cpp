#include "modes/challenge/ChallengeGameController.h"

#include "content/LevelController.h"
#include "engine/objects/Describe.h"
#include "engine/services/Haptics.h"
#include "media/AudioManager2.h"
#include "meta/challenges/ChallengeAchievement.h"
#include "modes/challenge/RunningPlay.h"

namespace game {

template <class Battle>
void ChallengeBattle<Battle>::OnStart() {
    DataTransaction& transaction = DataTransaction::Instance();
    transaction.onFinishedSongActivity = nullptr;  // those of the last play
    transaction.onBrokeChallengeContext = nullptr;
    LevelController& level = *LevelController::ins;
    if (const auto& goal = transaction.PlayingChallengeAchievement) level.gameDifficultMode = goal->difficultMode;
    Battle::OnStart();
    level.gameMode = GameMode::Challenge;  // the mode may have chosen itself
    GameActivityCenter::Instance().Register(*this);
}

template <class Battle>
void ChallengeBattle<Battle>::OnDestroy() {
    GameActivityCenter::Instance().Unregister(*this);
    Battle::OnDestroy();
}

template <class Battle>
void ChallengeBattle<Battle>::StartIntroAnimations() {
    this->ClearMapAnimations();
    Battle::StartIntroAnimations();
}

// --- What counts

template <class Battle>
BonusTextState ChallengeBattle<Battle>::PlayBoxTouchedEffectText(BoxBase& note) {
    const BonusTextState state = Battle::PlayBoxTouchedEffectText(note);
    PushProgress();
    return state;
}

template <class Battle>
void ChallengeBattle<Battle>::MissNote(int lane, int damage, const std::string& tag) {
    Battle::MissNote(lane, damage, tag);
    PushProgress();
}

template <class Battle>
void ChallengeBattle<Battle>::MissPressButton(int lane, bool isSecondRow) {
    Battle::MissPressButton(lane, isSecondRow);
    PushProgress();
}

template <class Battle>
void ChallengeBattle<Battle>::updateScore(int value) {
    Battle::updateScore(value);
    PushProgress();
}

template <class Battle>
void ChallengeBattle<Battle>::PushProgress() {
    this->FillMatchRecord();
    GameActivityCenter::Instance().PushActivity(std::make_shared<PlayProgressActivity>(this->matchRecorder));
}

// --- The end

template <class Battle>
std::span<const std::type_index> ChallengeBattle<Battle>::HandledActivities() const {
    static const std::type_index kinds[] = {typeid(ChallengeBrokenActivity), typeid(FinishedGameActivity)};
    return kinds;
}

template <class Battle>
void ChallengeBattle<Battle>::Handle(const Shared<IGameActivity>& activity) {
    DataTransaction& transaction = DataTransaction::Instance();
    if (const auto finished = OfRunningPlay<FinishedGameActivity>(activity)) {
        transaction.onFinishedSongActivity = finished;
        Battle::KeepWin();
    } else if (const auto broken = OfRunningPlay<ChallengeBrokenActivity>(activity)) {
        if (this->gameState == GameState::PRE_GAME_OVER) return;  // the song has ended meanwhile: that decides
        Log::Info("Broke Challenge!!!");
        this->PauseGame();
        AudioManager2::Instance().PlaySFX("recordStops");
        Haptics::Play(Haptic::Failure);
        transaction.onBrokeChallengeContext =
            std::static_pointer_cast<BrokenChallengeCondition>(broken->GetCondition());
        this->GoToResultScreen(PlayResult::CHALLENGE_BROKEN);
    }
}

template <class Battle>
void ChallengeBattle<Battle>::FinishSongAfterAnimations() {
    this->StartRoutine(FinishOnceJudged());
}

// An advert may follow, in which the game may be closed.
template <class Battle>
Routine ChallengeBattle<Battle>::FinishOnceJudged() {
    co_yield Until([this] { return this->isTutorialFinished || DataTransaction::Instance().onFinishedSongActivity; });
    Battle::FinishSongAfterAnimations();
}

template <class Battle>
int ChallengeBattle<Battle>::GetCoinBonus(PlayResult result) const {
    const DataTransaction& transaction = DataTransaction::Instance();
    const auto& goal = transaction.PlayingChallengeAchievement;
    const auto& finished = transaction.onFinishedSongActivity;
    return goal && finished && goal->Evaluate(*finished) ? Battle::GetCoinBonus(result) : 0;
}

template <class Battle>
void ChallengeBattle<Battle>::StoreResult(PlayResult result) {
    if (result == PlayResult::LOSE) {
        DataTransaction::Instance().onFinishedSongActivity =
            std::make_shared<FinishedGameActivity>(this->matchRecorder);
    }
    Battle::StoreResult(result);
}

// --- The ways out

template <class Battle>
std::string ChallengeBattle<Battle>::SelectionScene() const {
    return sceneNames().SCENE_CHALLENGE;
}

template <class Battle>
void ChallengeBattle<Battle>::GoToModeSelect() {
    const auto way = this->EndPlay();
    if (!way) return;
    const std::string& event = LevelController::ins->eventId;
    this->ReturnTo(event.empty() ? sceneNames().SCENE_MODE_SELECT : event, way, true);
}

DESCRIBE(ChallengeGameController, BASE(GameController) HANDLERS(GoToModeSelect))
DESCRIBE(SkylaneChallengeGameController, BASE(Skylane::SkylaneGameController) HANDLERS(GoToModeSelect))
DESCRIBE(ShootingChallengeGameController, BASE(ShottingGameController) HANDLERS(GoToModeSelect))
DESCRIBE(DTUChallengeGameController, BASE(DTUGameController) HANDLERS(GoToModeSelect))

}  // namespace game
