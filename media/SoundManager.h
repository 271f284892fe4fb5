#pragma once

#include "core/SingletonComponent.h"

namespace game {

// The sounds of buttons, and the switch for all sound.
class SoundManager : public SingletonComponent<SoundManager> {
public:
    void Sounds(bool on);
};

}  // namespace game
