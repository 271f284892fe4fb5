#include "modes/landscape/TapAreaGroupButton.h"

#include <algorithm>

#include "battle/GameController.h"
#include "engine/input/Input.h"
#include "engine/objects/Describe.h"

namespace game {

void TapAreaGroupButton::OnCreate() {
    ins = this;
    SetGroupLeftActive(false);
    SetGroupRightActive(false);
}

void TapAreaGroupButton::SetGroupLeftActive(bool active) { groupButtonLeft->SetActive(active); }
void TapAreaGroupButton::SetGroupRightActive(bool active) { groupButtonRight->SetActive(active); }

void TapAreaGroupButton::PlaceBelow(const std::vector<Ref<Object>>& lanes) {
    groupButtonLeft->position.x = (lanes[0]->position.x + lanes[1]->position.x) / 2;
    groupButtonRight->position.x = (lanes[2]->position.x + lanes[3]->position.x) / 2;
    SetGroupLeftActive(true);
    SetGroupRightActive(true);
}

void TapAreaGroupButton::OnFrame() {
    const auto& camera = GameController::THIS->mainCamera;
    for (const Ref<Object>& light : lights) {
        const float x = light->WorldPosition().x;
        light->SetActive(std::ranges::any_of(Input::Touches(), [&](const Touch& touch) {
            const Vector3 point = camera->ScreenToWorld(touch.position);
            return !touch.IsLifted() && point.y <= 0 && std::abs(point.x - x) <= BoxBase::SIZE_X;
        }));
    }
}

DESCRIBE(TapAreaGroupButton, BASE(Component) FIELDS(groupButtonLeft, groupButtonRight, lights)
                                 HANDLERS(SetGroupLeftActive, SetGroupRightActive))

}  // namespace game
