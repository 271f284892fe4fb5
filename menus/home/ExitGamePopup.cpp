#include "menus/home/ExitGamePopup.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/Scenes.h"
#include "ui/BackKey.h"

namespace game {

void ExitGamePopup::OnCreate() {
    btnYes->onClick.Add(*this, [] { Engine::Quit(); });
    btnNo->onClick.Add(*this, &ExitGamePopup::Hide);
}

void ExitGamePopup::OnFrame() {
    if (!Input::IsKeyDown("Escape")) return;
    if (std::ranges::none_of(Scenes::FindAll<BackKey>(), &BackKey::IsInReach)) Show();
}

DESCRIBE(ExitGamePopup, BASE(Component) FIELDS(btnYes, btnNo, gShow) HANDLERS(Show, Hide))

}  // namespace game
