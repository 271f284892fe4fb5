#pragma once

#include "menus/results/GameResultSceneController.h"

namespace game {

class FoodGameResultController : public GameResultSceneController {};

}  // namespace game
