#pragma once

#include "core/Game.h"

namespace game {

// What a play asks of the rooms above this one, without including them. Scenes::Find finds each while it is there.

class IGun {  // of the shooting mode
public:
    virtual ~IGun() = default;
    virtual void SetShown(bool shown) = 0;
};

class IFpsCounter {
public:
    virtual ~IFpsCounter() = default;
    virtual void ShowFPS(bool shown) = 0;
};

class ITextGame {  // letters to be tapped in the middle of a song
public:
    virtual ~ITextGame() = default;
    virtual void Play(int seconds) = 0;
};

}  // namespace game
