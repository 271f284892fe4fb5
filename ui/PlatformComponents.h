#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Steps that some phones want at the start. The systems that the game runs on want none, so these do nothing.

// How the game shares the speakers with other applications.
class AudioSessionSetter : public Component {
public:
    static void SetAudioSession() {}
};

// Asking the player whether adverts may follow them.
class AppTrackingController : public Component {
public:
    void StartTracking() {}
};

}  // namespace game
