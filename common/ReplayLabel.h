#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// On the label of a button that starts the song again, before its TextTranslatorUI: says so when earlier songs of the
// week come again, too.
class ReplayLabel : public Component {
protected:
    void OnCreate() override;
};

}  // namespace game
