#include "modes/challenge/ChallengeGameLiveUpdate.h"

#include "engine/objects/Describe.h"
#include "meta/challenges/ChallengeAchievement.h"
#include "modes/challenge/RunningPlay.h"

namespace game {

void ChallengeGameLiveUpdate::OnStart() {
    GameActivityCenter::Instance().Register(*this);
    Tell(*PlayProgressCondition::CreateEmpty()->matchRecorder);
}

std::span<const std::type_index> ChallengeGameLiveUpdate::HandledActivities() const {
    static const std::type_index kinds[] = {typeid(PlayProgressActivity)};
    return kinds;
}

void ChallengeGameLiveUpdate::Handle(const Shared<IGameActivity>& activity) {
    if (const auto progress = OfRunningPlay<PlayProgressActivity>(activity)) Tell(*progress->matchRecorder);
}

void ChallengeGameLiveUpdate::Tell(const SongPlayRecord& record) const {
    const auto& goal = DataTransaction::Instance().PlayingChallengeAchievement;
    txtChallengeGameInformation->text = goal ? goal->GetLiveStatusText(record) : "";
    object().SetActive(!txtChallengeGameInformation->text.empty());
}

DESCRIBE(ChallengeGameLiveUpdate, BASE(Component) FIELDS(txtChallengeGameInformation))

}  // namespace game
