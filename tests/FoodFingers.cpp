#include "tests/FoodFingers.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "meta/DataTransaction.h"
#include "modes/food/FoodGameController.h"

using namespace game;

void FoodFingers::Wait(const GameController& play) {
    constexpr int rhythm = 30, finger = 8;  // one that plays no notes
    const auto& meal = dynamic_cast<const FoodGameController&>(play);
    if (meal.currentDisk != dish_) ForgetNotes();  // else it goes on after a pause, with the same notes
    dish_ = meal.currentDisk;
    if (dish_) return;
    if (frame_++ % rhythm == 0) {
        const auto served = std::ranges::find_if(meal.disks, [](const auto& dish) { return dish->hasFood(); });
        const Ref<Disk>& next = served == meal.disks.end() ? meal.disks.front() : *served;
        const bool isFull = DataTransaction::Instance().totalDisk >= appetite;
        place_ = isFull ? Vector2(meal.enoughButton->WorldPosition())
                        : play.mainCamera->WorldToScreen(next->object().WorldPosition() + Vector3(0, 0.4f, 0));
        Input::FeedTouch(finger, TouchPhase::Began, place_);
    } else if (frame_ % rhythm == 3) {
        Input::FeedTouch(finger, TouchPhase::Ended, place_);
    }
}
