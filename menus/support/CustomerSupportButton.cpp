#include "menus/support/CustomerSupportButton.h"

#include "engine/objects/Describe.h"

namespace game {

CustomerSupportButton::CustomerSupportButton() {
    name = ObjectEnableKey::IS_CALL_API_REQUEST;
    defaultVariableName = "IS_CALL_API_REQUEST";
}

DESCRIBE(CustomerSupportButton, BASE(ObjectEnableController))

}  // namespace game
