#include "meta/challenges/BaseChallenge.h"

#include <algorithm>

#include "content/profile/ChallengeStorage.h"
#include "content/profile/ServiceRegistry.h"
#include "core/analytics/GameEventTrackers.h"
#include "engine/objects/Describe.h"
#include "meta/DataTransaction.h"
#include "meta/Present.h"

namespace game {

std::vector<Shared<BaseChallenge>> BaseChallenge::NextChallenges() const {
    std::vector<Shared<BaseChallenge>> present = nextChallenges;
    std::erase(present, nullptr);
    return present;
}

bool BaseChallenge::IsGotOver() const {
    return std::ranges::any_of(Present(challengeAchievements),
                               [&](const ChallengeAchievement& goal) { return goal.IsGotOver(id); }) ||
           ServiceRegistry::Instance().ChallengeStorage().IsAllUnlocked();
}

// The catalogue of today may lack the songs of a place. It stands in nobody's way then.
bool BaseChallenge::LeadsOn() const {
    auto goals = Present(challengeAchievements);
    const bool hasNoSong =
        !goals.empty() && std::ranges::all_of(goals, &std::string::empty, &ChallengeAchievement::SongId);
    return IsGotOver() || (CanPlay && hasNoSong);
}

void BaseChallenge::SetPlaying(Shared<ChallengeAchievement> achievement) {
    DataTransaction& transaction = DataTransaction::Instance();
    transaction.PlayingChallenge = shared_from_this();
    transaction.PlayingChallengeAchievement = std::move(achievement);
    transaction.IsWayOnKnown = IsGotOver();
}

bool BaseChallenge::IsMatch(const IGameActivity& activity) {
    const Shared<ChallengeAchievement>& goal = DataTransaction::Instance().PlayingChallengeAchievement;
    if (!goal || !goal->Evaluate(activity)) return false;
    goal->SetGotOver(id);
    GameEventTrackers::Instance().challengeEvent.OnChallengeCollected(id, goal->id);
    return true;
}

bool BaseChallenge::IsBroken(const SongPlayRecord& record) const {
    const Shared<ChallengeAchievement>& goal = DataTransaction::Instance().PlayingChallengeAchievement;
    return goal && goal->IsBroken(record);
}

DESCRIBE(BaseChallenge, BASE(Asset) FIELDS(id, challengeAchievements, nextChallenges))
DESCRIBE(GeneralChallenge, BASE(BaseChallenge))
DESCRIBE(EmptyChallenge, BASE(BaseChallenge))
DESCRIBE(ChallengeRoadMap, BASE(Asset) FIELDS(start))

}  // namespace game
