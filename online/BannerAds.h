#pragma once

#include <string>

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// A place for a banner about the game itself. So far only what the screens set.
class BannerAds : public Component {
public:
    std::string id;  // which banner it is

    virtual void OnClick() = 0;
    virtual void Close() = 0;
};

}  // namespace game
