#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Takes a long song through several stages. So far only what the play asks of it.
class AllModLoader : public Component {
public:
    bool isLoadMapDone = false;  // the first stages are there

    virtual void SetCurrentMap() = 0;
};

}  // namespace game
