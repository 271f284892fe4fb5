#pragma once

#include "core/Game.h"
#include "engine/base/Color.h"
#include "engine/draw/Sprite.h"

namespace game {

// Something to eat, which a song turns into once it is sung.
class Food : public Asset {
public:
    Shared<Sprite> foodImage;
    Color color;     // it is served for opponents of about this colour
    int health = 0;  // that it gives; the play sets it
};

}  // namespace game
