#pragma once

#include "menus/challenges/ChallengeController.h"

namespace game {

// Who doesn't reach a goal can pass it for an advert, when that leads on: to challenges that are still closed.
bool IsAdvertPassOffered(const BaseChallenge& challenge);

// Then the map shows what has opened.
void PassForAdvert(Shared<BaseChallenge> challenge, Shared<ChallengeAchievement> goal, Ref<ChallengeController> map);

}  // namespace game
