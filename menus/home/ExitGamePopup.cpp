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
    if (!Input::IsKeyDown("Escape")) return;
    const Ref<CommonPopup>& message = CommonPopup::ins;
    if (message && message->container->IsActive()) {
        message->buttonClose->Click();
    } else {
        Show();
    }
}

DESCRIBE(ExitGamePopup, BASE(Component) FIELDS(btnYes, btnNo, gShow) HANDLERS(Show, Hide))

}  // namespace game
