/*
 * Passes a constant link to the application layer, from a handler that scenes can bind.
 */
#include "ui/UiUtil.h"

#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/services/Application.h"

namespace game {

void UiUtil::OpenStore() { Application::OpenAddress(GameConstants::STORE_LINK); }

DESCRIBE(UiUtil, BASE(Component) HANDLERS(OpenStore))

}  // namespace game
