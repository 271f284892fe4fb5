#pragma once

#include "content/delivery/BaseCloudClient.h"
#include "online/CloudAdsBanners.h"
#include "online/clients/Messages.h"

namespace game {

struct OnAdsBannerClickedRequest {
    std::string bannerId;
    std::string gamePackageId = Application::Id();
    std::string os = messageOs;
};
struct OnAdsBannerViewedRequest {
    std::string rawBannerIds;  // one id, or several with a "," between them
    std::string gamePackageId = Application::Id();
    std::string os = messageOs;
};

// Banners for something of our own, and reports of what players do with them. See ApplicationClient::AdsBannerClient.
class IAdsBannerClient {
public:
    virtual ~IAdsBannerClient() = default;
    virtual void GetAdsBanners(OnMessage<CloudAdsBannerCollection> onSuccess, Action onFailed) = 0;
    virtual void OnAdsBannerClicked(const OnAdsBannerClickedRequest& request) = 0;
    virtual void OnAdsBannerViewed(const OnAdsBannerViewedRequest& request) = 0;
};

}  // namespace game
