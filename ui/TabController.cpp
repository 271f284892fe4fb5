/*
 * Keeps tabs exclusive: a tab that is being selected has the controller above it switch off the
 * tabs it lists, and then switches itself on. The controller knows the tabs that its last Init
 * found, inactive ones included.
 */
#include "ui/TabController.h"

#include "core/GameConstants.h"
#include "engine/objects/Describe.h"

namespace game {

void TabHeader::setActive(bool value) {
    auto row = object().GetInParents<TabController>();
    // DisableAllTab calls back into setActive, but with false, so it doesn't come through here
    // again. A tab that is already active skips this and just refreshes its looks.
    if (value && !active && row) row->DisableAllTab();
    active = value;
    for (const Ref<Object>& each : listObjActive) each->SetActive(active);
    if (objInActive) objInActive->SetActive(!active);
    if (text) text->color = active ? GameConstants::TAB_ACTIVE_TEXT_COLOR : Color();
}

void TabController::Init() {
    const auto found = object().GetAllInChildren<TabHeader>(Search::IncludeInactive);
    tabs.assign(found.begin(), found.end());
}

void TabController::DisableAllTab() {
    for (const Ref<TabHeader>& tab : tabs) tab->setActive(false);
}

DESCRIBE(TabHeader, BASE(Component) FIELDS(listObjActive, objInActive, text))
DESCRIBE(TabController, BASE(Component))

}  // namespace game
