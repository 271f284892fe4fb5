#include "common/enabling/ObjectEnableController.h"

#include <algorithm>

#include "core/CommonUtils.h"
#include "core/GameConstants.h"
#include "core/remote/RemoteConfig.h"
#include "engine/objects/Describe.h"

namespace game {

static bool AllHold(const std::vector<Ref<BaseObjectEnableCondition>>& conditions) {
    return std::ranges::all_of(conditions, [](const auto& condition) { return condition->IsEnabled(); });
}

void ObjectEnableController::OnStart() {
    DEFAULT = GameConstants::GetIntConstantByName(defaultVariableName).value_or(DEFAULT);
    Refresh();
    if (RemoteConfig::ins) RemoteConfig::ins->onRemoteConfigLoad.Add(*this, &ObjectEnableController::Refresh);
}

void ObjectEnableController::Refresh() { object().SetActive(Evaluate()); }

bool ObjectEnableController::Evaluate() const {
    return IsOn(RemoteConfig::GetRemoteInt(CommonUtils::EnumDescription(name), DEFAULT)) &&
           AllHold(othersObjectEnableCondition);
}

bool GroupObjectEnableController::IsOn(int value) const {
    return std::ranges::count(objectEnableConfigValues, value) > 0;
}

bool ObjectEnableManager::Evaluate() const { return AllHold(objectEnables); }

DESCRIBE(ObjectEnableController,
         BASE(Component) FIELDS(name, DEFAULT, defaultVariableName, othersObjectEnableCondition) HANDLERS(Refresh))
DESCRIBE(GroupObjectEnableController, BASE(ObjectEnableController) FIELDS(objectEnableConfigValues, note))
DESCRIBE(ObjectEnableManager, BASE(Component) FIELDS(objectEnables))

}  // namespace game
