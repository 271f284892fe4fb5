#include "online/CloudAdsBannerController.h"

#include "content/delivery/ApplicationClient.h"
#include "content/profile/ServiceRegistry.h"
#include "core/GameConstants.h"
#include "core/remote/RemoteConfig.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "online/CloudAdsBannerStorage.h"
#include "online/clients/CloudAdsBannerClient.h"

namespace game {
namespace {

void Show(const Ref<CloudAdsBannerItemController>& place, const CloudAdsBannerList& banners) {
    if (place && !banners.empty()) place->Show(banners);
}

bool NeedsUpdate(const CloudAdsBanner& banner) {
    const auto* update = dynamic_cast<const ForceUpdateCloudBanner*>(&banner);
    return !update || update->NeedsUpdate();
}

// Of each place, the first one is seen.
void ReportViewed(std::initializer_list<const CloudAdsBannerList*> places) {
    std::vector<std::string> ids;
    for (const CloudAdsBannerList* banners : places) {
        if (!banners->empty() && NeedsUpdate(*banners->front())) ids.push_back(banners->front()->Id);
    }
    std::erase(ids, "");
    if (ids.empty()) return;
    ApplicationClient::Instance().AdsBannerClient().OnAdsBannerViewed({.rawBannerIds = Join(ids, ',')});
}

}  // namespace

void CloudAdsBannerController::OnFrame() {
    if (!loadStarted && RemoteConfig::ins && RemoteConfig::ins->isLoad) {
        loadStarted = true;
        Load();
    }
    const bool isUpdateOpen = forceUpdateBanner && forceUpdateBanner->object().IsActive();
    if (!isUpdateOpen) Show(fullScreenAdsBanner, std::exchange(waiting_, {}));
}

void CloudAdsBannerController::Load() {
    const bool isWanted = GameConstants::BANNERS_FROM_SERVER < 1 && GameConstants::SHOW_CLOUD_BANNERS >= 1;
    if (!isWanted || !ApplicationClient::SendsMessages()) return;
    const auto stored = ServiceRegistry::Instance().BannerStorage().LoadCollection();
    if (!stored->Expired()) return ShowBanners(*stored);
    ApplicationClient::Instance().AdsBannerClient().GetAdsBanners(
        [self = Ref(this)](const CloudAdsBannerCollection& fetched) {
            if (self) self->ShowBanners(fetched);
            ServiceRegistry::Instance().BannerStorage().SaveCollection(fetched);
        },
        {});
}

void CloudAdsBannerController::ShowBanners(const CloudAdsBannerCollection& collection) {
    const auto fullscreen = collection.BannersOfKind<FullscreenAdsBanner>();
    const auto home = collection.BannersOfKind<HomeAdsBanner>();
    const auto support = collection.BannersOfKind<SupportAdsBanner>();
    const auto updates = collection.BannersOfKind<ForceUpdateCloudBanner>();
    Show(homeAdsBanner, home);
    Show(supportAdsBanner, support);
    Show(forceUpdateBanner, updates);
    if (GameConstants::SHOW_FULLSCREEN_CLOUD_BANNER > 0) waiting_ = fullscreen;
    ReportViewed({&fullscreen, &home, &support, &updates});
}

DESCRIBE(CloudAdsBannerController,
         BASE(Component) FIELDS(fullScreenAdsBanner, homeAdsBanner, supportAdsBanner, forceUpdateBanner))

}  // namespace game
