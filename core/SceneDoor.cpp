#include "core/SceneDoor.h"

#include "engine/objects/Describe.h"
#include "engine/scenes/Scenes.h"
#include "engine/tween/Moves.h"

namespace game {
namespace {

constexpr float fadeTime = 0.35f;

}  // namespace

void SceneDoor::OnStart() {
    curtain->color.a = 1;
    Fade(curtain, 0, fadeTime);
}

Routine SceneDoor::Enter() {
    if (std::exchange(entered_, true)) co_return;  // a second press changes nothing
    Tween(music, &AudioSource::volume, 0, fadeTime);
    co_yield Fade(curtain, 1, fadeTime);
    co_yield Scenes::LoadInBackground(scene);
    entered_ = false;
}

DESCRIBE(SceneDoor, BASE(Component) FIELDS(scene, curtain, music) HANDLERS(Enter))

}  // namespace game
