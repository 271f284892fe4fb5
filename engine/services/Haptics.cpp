#include "engine/services/Haptics.h"

#include <SDL_gamecontroller.h>

#include "engine/services/ServiceSettings.h"

namespace engine {
namespace {

bool Vibrate(float strength, Uint32 milliseconds) {
    SDL_GameController* controller = SDL_GameControllerFromPlayerIndex(0);
    const auto force = static_cast<Uint16>(strength * 0xFFFF);
    return controller && SDL_GameControllerRumble(controller, force, force, milliseconds) == 0;
}

}  // namespace

bool Haptics::AreThere() {
    SDL_GameController* controller = SDL_GameControllerFromPlayerIndex(0);
    return controller && SDL_GameControllerHasRumble(controller);
}

bool Haptics::Play(Haptic pattern) {
    if (!ServiceSettings::Get("haptics", true)) return false;
    return pattern == Haptic::Failure ? Vibrate(1, 400) : Vibrate(0.5f, 40);
}

void Haptics::Stop() { Vibrate(0, 0); }
void Haptics::SetEnabled(bool enabled) { ServiceSettings::Set("haptics", enabled ? "true" : "false"); }

}  // namespace engine
