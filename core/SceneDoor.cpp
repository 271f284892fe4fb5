/*
 * Covers the change between scenes: a scene starts behind an opaque curtain that clears, and Enter
 * closes it again while the music falls silent. Loading begins only when the closing fade has
 * ended.
 */
#include "core/SceneDoor.h"

#include "engine/objects/Describe.h"
#include "engine/scenes/Scenes.h"
#include "engine/tween/Moves.h"

namespace game {
namespace {

constexpr float fadeTime = 0.35f;

}  // namespace

void SceneDoor::OnStart() {
    if (!Scenes::Exists(scene)) Log::Error("The door \"{0}\" leads to no scene: \"{1}\"", object().name, scene);
    // Set at once, so that the fade starts from full cover whatever alpha the scene gave the
    // curtain.
    curtain->color.a = 1;
    Fade(curtain, 0, fadeTime);
}

Routine SceneDoor::Enter() {
    if (std::exchange(isEntered_, true)) co_return;  // a second press changes nothing
    Tween(music, &AudioSource::volume, 0, fadeTime);
    co_yield Fade(curtain, 1, fadeTime);
    Scenes::LoadInBackground(scene);
}

DESCRIBE(SceneDoor, BASE(Component) FIELDS(scene, curtain, music) HANDLERS(Enter))

}  // namespace game
