#include "menus/home/ExitGamePopup.h"

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/objects/Describe.h"
#include "ui/CommonPopup.h"

namespace game {

void ExitGamePopup::OnCreate() {
    btnYes->onClick.Add(*this, [] { Engine::Quit(); });
    btnNo->onClick.Add(*this, &ExitGamePopup::Hide);
}

void ExitGamePopup::OnFrame() {
    const Ref<CommonPopup>& message = CommonPopup::ins;
    const bool isMessageShown = message && message->container->IsActive();
    if (Input::IsKeyDown("Escape") && !isMessageShown) Show();
}

DESCRIBE(ExitGamePopup, BASE(Component) FIELDS(btnYes, btnNo, gShow) HANDLERS(Show, Hide))

}  // namespace game
