#include "menus/looks/CharacterVoiceButton.h"

#include "engine/objects/Describe.h"

namespace game {

void CharacterVoiceButton::Enable(Shared<CharacterResource> character) {
    resource_ = std::move(character);
    ShowState();
}

void CharacterVoiceButton::OnTogged() {
    if (!resource_) return;
    resource_->SetIsVoiceEnabled(!resource_->IsVoiceEnabled());
    ShowState();
}

void CharacterVoiceButton::ShowState() {
    gEnable->SetActive(resource_->IsVoiceEnabled());
    gDisable->SetActive(!resource_->IsVoiceEnabled());
}

DESCRIBE(CharacterVoiceButton, BASE(Component) FIELDS(gEnable, gDisable) HANDLERS(OnTogged))

}  // namespace game
