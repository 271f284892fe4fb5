#pragma once

#include <vector>

#include "engine/interface/Button.h"
#include "engine/interface/Text.h"
#include "online/CloudAdsBanner.h"
#include "ui/ImageLoader.h"

namespace game {

using CloudAdsBannerList = std::vector<Shared<CloudAdsBanner>>;

// A place that shows one of its banners, and leads through the others. Its object is hidden until it has something to
// show; what closes it hides it again.
class CloudAdsBannerItemController : public Component {
public:
    Ref<ImageLoader> iconLoader;
    Ref<Text> content;  // this and all below may be absent
    Ref<ImageLoader> backgroundLoader;
    Ref<Button> btnNext, btnPrev;  // hidden when there is only one banner

    void Show(CloudAdsBannerList banners);  // begins with the first; there has to be one
    virtual void Show(Shared<CloudAdsBanner> banner);
    void OnClick();  // opens what the banner is about

protected:
    void OnEnable() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void LoadPictures();
    void Next();
    void Previous();
    void ShowCurrent();

    Shared<CloudAdsBanner> currentBanner;  // the one that is seen
    CloudAdsBannerList slotBanners;
    int currentIndex = 0;
};

class FullscreenAdsBannerItemController : public CloudAdsBannerItemController {};
class HomeAdsBannerItemController : public CloudAdsBannerItemController {};
class SupportAdsBannerItemController : public CloudAdsBannerItemController {};

// Shows only what leads to a version that isn't installed.
class ForceUpdateCloudBannerItemController : public CloudAdsBannerItemController {
public:
    using CloudAdsBannerItemController::Show;
    void Show(Shared<CloudAdsBanner> banner) override;
};

}  // namespace game
