#include "modes/challenge/AdvertPass.h"

#include "common/AdvertOffers.h"
#include "core/analytics/GameEventTrackers.h"
#include "engine/storage/Preferences.h"

namespace game {

bool IsAdvertPassOffered(const BaseChallenge& challenge) {
    return challenge.HasNextChallenge() && !challenge.IsGotOver();
}

void PassForAdvert(Shared<BaseChallenge> challenge, Shared<ChallengeAchievement> goal, Ref<ChallengeController> map) {
    const auto way = TakeWayOut();
    if (!way) return;
    WatchAdvert([challenge, goal, map, way] {  // which nobody else takes until the advert is over
        goal->SetGotOverByAds(challenge->id);
        Preferences::Save();
        if (map) map->Show();
        GameEventTrackers::Instance().challengeEvent.OnWatchAdsToGetOver(challenge->id, goal->id);
    });
}

}  // namespace game
