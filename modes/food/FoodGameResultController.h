#pragma once

#include "menus/results/GameResultSceneController.h"

namespace game {

class FoodGameResultController : public GameResultSceneController {
public:
    void ShowGameResult() override { ShowResultScreen(); }  // a meal is no song that was won or lost
};

}  // namespace game
