#include "online/clients/CloudSupporterClient.h"

#include "content/delivery/ApplicationClient.h"
#include "engine/objects/Describe.h"

namespace game {
namespace {

class CloudSupporterClient : public ISupporterClient, BaseCloudClient {
public:
    explicit CloudSupporterClient(Component& host) : BaseCloudClient(host, "/supporter", "server.supporterToken") {}

    void SendFeedback(const SendFeedbackRequest& request, OnMessage<SendFeedbackResponse> onSuccess,
                      Action onFailed) override {
        SendRequest(Post("/feedback", request), std::move(onSuccess), std::move(onFailed));
    }
    void FollowUs(const FollowUsRequest& request, OnMessage<FollowUsResponse> onSuccess, Action onFailed) override {
        SendRequest(Post("/follow-us", request), std::move(onSuccess), std::move(onFailed));
    }
    void Subscribe(OnMessage<GeneralResponse> onSuccess, Action onFailed) override {
        SendRequest(Post("/subscribe", SubscribeRequest()), std::move(onSuccess), std::move(onFailed));
    }
    void Unsubscribe(OnMessage<GeneralResponse> onSuccess, Action onFailed) override {
        SendRequest(Post("/unsubscribe", UnsubscribeRequest()), std::move(onSuccess), std::move(onFailed));
    }
    void GetUserInformation(OnMessage<GetUserInformationResponse> onSuccess, Action onFailed) override {
        SendRequest(Get("/user-information", GetUserInformationRequest().Query()), std::move(onSuccess),
                    std::move(onFailed));
    }
};

}  // namespace

ISupporterClient& ApplicationClient::SupporterClient() {
    if (!supporterClient_) supporterClient_ = std::make_shared<CloudSupporterClient>(*this);
    return *supporterClient_;
}

DESCRIBE(FollowUsRequest, BASE(ExtendedRequest) FIELDS(email))
DESCRIBE(FollowUsResponse, BASE(GeneralResponse) FIELDS(subscribed))
DESCRIBE(SendFeedbackRequest, FIELDS(feedback))
DESCRIBE(SendFeedbackResponse, BASE(GeneralResponse) FIELDS(id, message))
DESCRIBE(GetUserInformationResponse, FIELDS(email, subscribed))
DESCRIBE(SubscribeRequest, BASE(ExtendedRequest))
DESCRIBE(UnsubscribeRequest, BASE(ExtendedRequest))

}  // namespace game
