#include "menus/home/ExitGamePopup.h"

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/objects/Describe.h"

namespace game {

void ExitGamePopup::OnCreate() {
    btnYes->onClick.Add(*this, [] { Engine::Quit(); });
    btnNo->onClick.Add(*this, &ExitGamePopup::Hide);
}

void ExitGamePopup::OnFrame() {
    if (Input::IsKeyDown("Escape")) Show();
}

DESCRIBE(ExitGamePopup, BASE(Component) FIELDS(btnYes, btnNo, gShow) HANDLERS(Show, Hide))

}  // namespace game
