#pragma once

#include "core/Game.h"
#include "engine/sound/AudioClip.h"

namespace game {

// What songs and their selection ask of the rooms above this one. Find the first and the last with Scenes::Find, and
// the second on the root of a stage.

class IRunningGame {  // the controller of a play
public:
    virtual ~IRunningGame() = default;
    virtual void ReloadScene() = 0;
};

class IStageMusic {
public:
    virtual ~IStageMusic() = default;
    virtual Shared<AudioClip> MusicInst() const = 0;  // the song without voices; may be nothing
};

class IWeekSelect {  // the screen of the story's weeks
public:
    virtual ~IWeekSelect() = default;
};

}  // namespace game
