#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/objects/Component.h"
#include "online/BannerData.h"

namespace game {

// A place for a banner about the game itself. So far only what the screens set and call.
class BannerAds : public Component {
public:
    static inline std::vector<BannerData> listWeekBanner;  // one for each week that is still to come

    std::string id;  // which banner it is

    virtual void SetData(const BannerData& banner) = 0;
    virtual void OnClick() = 0;
    virtual void Close() = 0;
};

}  // namespace game
