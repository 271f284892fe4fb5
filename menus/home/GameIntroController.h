#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// A film over the home screen that is shown once. So far only how that screen plays it.
class GameIntroController : public Component {
public:
    static inline Ref<GameIntroController> ins;  // in scenes that have one

    virtual void PreloadGameIntro() = 0;  // chooses one that the player hasn't seen
    virtual bool HasGameIntroAvailable() const = 0;
    virtual bool IsPreloaded() const = 0;
    virtual void PlayGameIntro() = 0;
};

}  // namespace game
