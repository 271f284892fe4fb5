#pragma once

#include "online/CloudAdsBannerItemController.h"
#include "online/CloudAdsBanners.h"

namespace game {

// Fills the places for banners on a screen, once, as soon as the remote values of this run are there: with the stored
// banners, or with new ones when those are too old.
class CloudAdsBannerController : public Component {
public:
    Ref<CloudAdsBannerItemController> fullScreenAdsBanner, homeAdsBanner, supportAdsBanner, forceUpdateBanner;

protected:
    void OnFrame() override;

private:
    void Load();
    void ShowBanners(const CloudAdsBannerCollection& collection);

    bool loadStarted = false;
    CloudAdsBannerList waiting_;  // for the full screen, until nobody is asked to update any more
};

}  // namespace game
