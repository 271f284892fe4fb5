#pragma once

#include "content/delivery/BaseCloudClient.h"
#include "online/Feedback.h"
#include "online/clients/Messages.h"

namespace game {

struct FollowUsRequest : ExtendedRequest {
    std::string email;
};
struct FollowUsResponse : GeneralResponse {
    bool subscribed = false;
};

struct SendFeedbackRequest {
    Feedback feedback;
};
struct SendFeedbackResponse : GeneralResponse {
    std::string id;
    std::string message;  // for the player, without success
};

struct GetUserInformationRequest : ExtendedRequest {};
struct GetUserInformationResponse {
    std::string email;
    bool subscribed = false;
};

struct SubscribeRequest : ExtendedRequest {};
struct UnsubscribeRequest : ExtendedRequest {};

// Players who write to us. See ApplicationClient::SupporterClient; all callbacks may be empty.
class ISupporterClient {
public:
    virtual ~ISupporterClient() = default;
    virtual void SendFeedback(const SendFeedbackRequest& request, OnMessage<SendFeedbackResponse> onSuccess,
                              Action onFailed) = 0;
    virtual void FollowUs(const FollowUsRequest& request, OnMessage<FollowUsResponse> onSuccess, Action onFailed) = 0;
    virtual void Subscribe(OnMessage<GeneralResponse> onSuccess, Action onFailed) = 0;
    virtual void Unsubscribe(OnMessage<GeneralResponse> onSuccess, Action onFailed) = 0;
    virtual void GetUserInformation(OnMessage<GetUserInformationResponse> onSuccess, Action onFailed) = 0;
};

}  // namespace game
