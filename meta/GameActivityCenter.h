#pragma once

#include "core/Singleton.h"

namespace game {

class IGameActivity;
class IGameActivityHandler;

// Hands what the player did to everybody who reacts to it, once a frame.
class GameActivityCenter : public Singleton<GameActivityCenter> {
public:
    void Register(IGameActivityHandler& handler);
    void Unregister(IGameActivityHandler& handler);
    void PushActivity(Shared<IGameActivity> activity);
};

}  // namespace game
