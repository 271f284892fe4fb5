#include "modes/challenge/ChallengeEventHandler.h"

#include "core/analytics/GameEventTrackers.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Preferences.h"
#include "meta/challenges/BaseChallenge.h"
#include "modes/challenge/RunningPlay.h"

namespace game {

std::span<const std::type_index> ChallengeEventHandler::HandledActivities() const {
    static const std::type_index kinds[] = {typeid(PlayProgressActivity), typeid(FinishedGameActivity)};
    return kinds;
}

void ChallengeEventHandler::Handle(const Shared<IGameActivity>& activity) {
    const DataTransaction& chosen = DataTransaction::Instance();
    const Shared<BaseChallenge>& challenge = chosen.PlayingChallenge;
    const Shared<ChallengeAchievement>& goal = chosen.PlayingChallengeAchievement;
    if (!challenge || !goal) return;  // the scene was opened alone
    if (const auto progress = OfRunningPlay<PlayProgressActivity>(activity)) {
        if (!isBroken_ && challenge->IsBroken(*progress->matchRecorder)) ReportBroken(progress->matchRecorder);
    } else if (const auto finished = OfRunningPlay<FinishedGameActivity>(activity)) {
        if (challenge->IsMatch(*finished)) {
            Preferences::Save();  // an advert may follow, in which the game may be closed
        } else {
            GameEventTrackers::Instance().challengeEvent.OnBrokeChallengeAtEndGame(challenge->id, goal->id);
        }
    }
}

void ChallengeEventHandler::ReportBroken(const Shared<SongPlayRecord>& record) {
    const DataTransaction& chosen = DataTransaction::Instance();
    isBroken_ = true;
    GameActivityCenter::Instance().PushActivity(
        std::make_shared<ChallengeBrokenActivity>(chosen.PlayingChallenge, record));
    GameEventTrackers::Instance().challengeEvent.OnBrokeChallengeWhilePlaying(chosen.PlayingChallenge->id,
                                                                              chosen.PlayingChallengeAchievement->id);
}

DESCRIBE(ChallengeEventHandler, BASE(Component))

}  // namespace game
