#include "ui/AnimationTrigger.h"

#include "core/settings/SettingController.h"
#include "engine/objects/Describe.h"

namespace game {

void AnimationTrigger::Trigger() {
    if (triggerName.find("flash") != std::string::npos && !SettingController::isFlashLightEnable()) return;
    for (const Ref<Animator>& animator : animators) {
        if (animator) animator->SetTrigger(triggerName);
    }
}

DESCRIBE(AnimationTrigger, BASE(DoTrigger) FIELDS(animators, triggerName))

}  // namespace game
