/*
 * Sets the message before activating the object, so the panel appears with its new words; Hide
 * deactivates it and leaves the text.
 */
#include "ui/SomethingWentWrong.h"

#include "engine/objects/Describe.h"

namespace game {

void SomethingWentWrong::ShowWarning(std::string message) {
    txtContent->text = std::move(message);
    object().SetActive(true);
}

void SomethingWentWrong::Hide() { object().SetActive(false); }

DESCRIBE(SomethingWentWrong, BASE(Component) FIELDS(txtContent) HANDLERS(ShowWarning, Hide))

}  // namespace game
