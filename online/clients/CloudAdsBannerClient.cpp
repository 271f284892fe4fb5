#include "online/clients/CloudAdsBannerClient.h"

#include "content/delivery/ApplicationClient.h"
#include "engine/base/Log.h"
#include "engine/objects/Describe.h"

namespace game {
namespace {

class CloudAdsBannerClient : public IAdsBannerClient, BaseCloudClient {
public:
    explicit CloudAdsBannerClient(Component& host) : BaseCloudClient(host, "/adsBanners", "server.leaderboardToken") {}

    void GetAdsBanners(OnMessage<CloudAdsBannerCollection> onSuccess, Action onFailed) override {
        SendRequest(Get("", {{"gamePackageId", Application::Id()}, {"os", messageOs}}), std::move(onSuccess),
                    std::move(onFailed));
    }
    void OnAdsBannerClicked(const OnAdsBannerClickedRequest& request) override {
        SendRequest<GeneralResponse>(Post("/click", request), {}, {});
    }
    void OnAdsBannerViewed(const OnAdsBannerViewedRequest& request) override {
        Log::Info("VIEW: {0}", ToJson(request));
        SendRequest<GeneralResponse>(Post("/view", request), {}, {});
    }
};

}  // namespace

IAdsBannerClient& ApplicationClient::AdsBannerClient() {
    if (!adsBannerClient_) adsBannerClient_ = std::make_shared<CloudAdsBannerClient>(*this);
    return *adsBannerClient_;
}

DESCRIBE(OnAdsBannerClickedRequest, FIELDS(bannerId, gamePackageId, os))
DESCRIBE(OnAdsBannerViewedRequest, FIELDS(rawBannerIds, gamePackageId, os))

}  // namespace game
