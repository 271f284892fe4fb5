#include "menus/settings/PrivacyPolicyUI.h"

#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/services/Application.h"

namespace game {

void PrivacyPolicyUI::OnClick() { Application::OpenAddress(GameConstants::PRIVACY_POLICY_URL); }
void PrivacyPolicyUI::OnStart() { object().SetActive(!GameConstants::PRIVACY_POLICY_URL.empty()); }

DESCRIBE(PrivacyPolicyUI, BASE(Component) HANDLERS(OnClick))

}  // namespace game
