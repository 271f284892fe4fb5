#pragma once

#include "core/Game.h"
#include "engine/sound/AudioClip.h"

namespace game {

// What the selection of songs and the notices ask of rooms above them, without including those.

class IRunningGame {  // the controller of a play; Scenes::Find finds it while a song is played
public:
    virtual ~IRunningGame() = default;
    virtual bool isPlaying() const = 0;  // notes move
    virtual void ReloadScene() = 0;
};

class IStageMusic {  // on the root of a stage
public:
    virtual ~IStageMusic() = default;
    virtual Shared<AudioClip> MusicInst() const = 0;  // the song without voices; may be nothing
};

class IWeekSelect {  // the screen of the story's weeks; Scenes::Find finds it while it is shown
public:
    virtual ~IWeekSelect() = default;
};

}  // namespace game
