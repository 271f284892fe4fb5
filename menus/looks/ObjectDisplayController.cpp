/*
 * Switches its own object together with one list of objects, and a second list the opposite way.
 * Both methods set fixed states and remember nothing, so calling one twice leaves the same result
 * as calling it once.
 */
#include "menus/looks/ObjectDisplayController.h"

#include "engine/objects/Describe.h"

namespace game {
namespace {

void SetActive(const std::vector<Ref<Object>>& objects, bool isActive) {
    for (const Ref<Object>& each : objects) each->SetActive(isActive);
}

}  // namespace

void ObjectDisplayController::Show() {
    object().SetActive(true);
    SetActive(listObjectsEnable, true);
    SetActive(listObjectsDisable, false);
}

void ObjectDisplayController::Hide() {
    object().SetActive(false);
    SetActive(listObjectsEnable, false);
    SetActive(listObjectsDisable, true);
}

DESCRIBE(ObjectDisplayController, BASE(Component) FIELDS(listObjectsEnable, listObjectsDisable) HANDLERS(Show, Hide))

}  // namespace game
