#pragma once

#include <functional>
#include <string>
#include <typeinfo>

#include "core/web/WebRequestClient.h"
#include "engine/objects/Component.h"
#include "engine/storage/Json.h"

namespace game {

// What a client of one of our message services does with an answer. It may come when another scene is open: whoever
// hears it tests whether its objects still exist.
template <class Message>
using OnMessage = std::function<void(const Message&)>;

// The base of the clients that exchange messages with one service of our server. These lines of services.txt name the
// server:
//
//     server.host              https://example.org   # without it, every request fails
//     server.supporterToken    …                     # for "/supporter"
//     server.leaderboardToken  …                     # for "/leaderboard" and "/adsBanners"
class BaseCloudClient {
protected:
    // The requests run on the host, and go on until it is destroyed.
    BaseCloudClient(Component& host, std::string path, std::string tokenSetting);
    ~BaseCloudClient() = default;

    Routine Get(const std::string& path, const WebFields& query) const;
    template <class Message>
    Routine Post(const std::string& path, const Message& message) const {
        return WebRequestClient(MessageRequest()).Post(serviceUrl() + path, message, Headers());
    }

    // Sends a request and calls one of both, once, some frames later; nobody unless ApplicationClient::SendsMessages.
    // Anything but a message is a failure: no answer, the login page of a network, an error of the server. Without
    // onSuccess, an answer is not read.
    template <class Message>
    void SendRequest(Routine request, OnMessage<Message> onSuccess, Action onFailed) {
        Reader read;
        if (onSuccess) {
            read = [onSuccess = std::move(onSuccess)](const WebResponse& response) -> Action {
                Json object = ReadMessage(response, typeid(Message));
                return [onSuccess, message = FromJson<Message>(object)] { onSuccess(message); };
            };
        }
        Send(std::move(request), std::move(read), std::move(onFailed));
    }

private:
    using Reader = std::function<Action(const WebResponse&)>;  // gives what is to be called, or throws

    static Json ReadMessage(const WebResponse& response, const std::type_info& message);
    static Routine Deliver(Routine request, Reader read, Action onFailed);
    void Send(Routine request, Reader read, Action onFailed);
    std::string serviceUrl() const;
    WebFields Headers() const;

    Component& host_;
    const std::string path_, tokenSetting_;
};

}  // namespace game
