#include "online/CloudAdsBannerItemController.h"

#include "content/delivery/ApplicationClient.h"
#include "core/analytics/GameEventTrackers.h"
#include "engine/objects/Describe.h"
#include "engine/services/Application.h"
#include "online/clients/CloudAdsBannerClient.h"

namespace game {

void CloudAdsBannerItemController::Show(CloudAdsBannerList banners) {
    slotBanners = std::move(banners);
    Show(slotBanners.front());
    for (const Ref<Button>& button : {btnNext, btnPrev}) {
        if (button) button->object().SetActive(slotBanners.size() > 1);
    }
}

void CloudAdsBannerItemController::Show(Shared<CloudAdsBanner> banner) {
    currentBanner = std::move(banner);
    if (content) content->text = currentBanner->Content;
    if (object().IsActiveInHierarchy()) return LoadPictures();
    object().SetActive(true);
}

// Also when the screen comes back: it may have been left before they were there.
void CloudAdsBannerItemController::OnEnable() {
    if (currentBanner) LoadPictures();
}

void CloudAdsBannerItemController::LoadPictures() {
    iconLoader->LoadFromUrlWithoutCache(currentBanner->IconUrl);
    if (backgroundLoader) backgroundLoader->LoadFromUrlWithoutCache(currentBanner->BackgroundUrl);
}

void CloudAdsBannerItemController::OnClick() {
    currentBanner->OnClick();
    Application::OpenAddress(currentBanner->GameUrl);
    GameEventTrackers::Instance().bannerAdsEvent.OnBannerClicked(currentBanner->AdsId);
}

void CloudAdsBannerItemController::OnStart() {
    if (btnNext) btnNext->onClick.Add(*this, &CloudAdsBannerItemController::Next);
    if (btnPrev) btnPrev->onClick.Add(*this, &CloudAdsBannerItemController::Previous);
}

// Without words and pictures there is only an empty frame.
void CloudAdsBannerItemController::OnFrame() {
    const auto hasPicture = [](const Ref<ImageLoader>& loader) { return loader && loader->object().IsActive(); };
    const bool hasWords = content && !content->text.empty();
    if (!hasWords && !hasPicture(iconLoader) && !hasPicture(backgroundLoader)) object().SetActive(false);
}

// --- The other banners

void CloudAdsBannerItemController::Next() {
    ++currentIndex;
    ShowCurrent();
}

void CloudAdsBannerItemController::Previous() {
    constexpr int rounds = 1000;
    const int count = static_cast<int>(slotBanners.size());
    currentIndex = currentIndex > 0 ? currentIndex - 1 : count * rounds - 1;
    ShowCurrent();
}

void CloudAdsBannerItemController::ShowCurrent() {
    const Shared<CloudAdsBanner> banner = slotBanners[static_cast<std::size_t>(currentIndex) % slotBanners.size()];
    Show(banner);
    ApplicationClient::Instance().AdsBannerClient().OnAdsBannerViewed({.rawBannerIds = banner->Id});
}

void ForceUpdateCloudBannerItemController::Show(Shared<CloudAdsBanner> banner) {
    const auto* update = dynamic_cast<const ForceUpdateCloudBanner*>(banner.get());
    if (update && update->NeedsUpdate()) CloudAdsBannerItemController::Show(std::move(banner));
}

DESCRIBE(CloudAdsBannerItemController,
         BASE(Component) FIELDS(iconLoader, content, backgroundLoader, btnNext, btnPrev) HANDLERS(OnClick))
DESCRIBE(FullscreenAdsBannerItemController, BASE(CloudAdsBannerItemController))
DESCRIBE(HomeAdsBannerItemController, BASE(CloudAdsBannerItemController))
DESCRIBE(SupportAdsBannerItemController, BASE(CloudAdsBannerItemController))
DESCRIBE(ForceUpdateCloudBannerItemController, BASE(CloudAdsBannerItemController))

}  // namespace game
