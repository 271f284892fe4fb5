#include "content/delivery/BaseCloudClient.h"

#include <algorithm>
#include <stdexcept>

#include "content/delivery/ApplicationClient.h"
#include "engine/base/Log.h"
#include "engine/objects/Types.h"
#include "engine/services/ServiceSettings.h"

namespace game {
namespace {

bool HasMemberOf(const TypeInfo* message, const Json& object) {
    if (!message) return false;
    const auto isThere = [&](const FieldInfo& field) { return object.Has(field.name); };
    return std::ranges::any_of(message->fields, isThere) || HasMemberOf(message->Base(), object);
}

}  // namespace

BaseCloudClient::BaseCloudClient(Component& host, std::string path, std::string tokenSetting)
    : host_(host), path_(std::move(path)), tokenSetting_(std::move(tokenSetting)) {}

Routine BaseCloudClient::Get(const std::string& path, const WebFields& query) const {
    return WebRequestClient(MessageRequest()).Get(serviceUrl() + path, Headers(), query);
}

std::string BaseCloudClient::serviceUrl() const { return ServiceSettings::Text("server.host") + path_; }

WebFields BaseCloudClient::Headers() const { return {{"cloudToken", ServiceSettings::Text(tokenSetting_)}}; }

void BaseCloudClient::Send(Routine request, Reader read, Action onFailed) {
    if (!ApplicationClient::SendsMessages()) return;
    host_.StartRoutine(Deliver(std::move(request), std::move(read), std::move(onFailed)));
}

Routine BaseCloudClient::Deliver(Routine request, Reader read, Action onFailed) {
    Action tell;
    while (request.Advance()) {
        if (const auto* response = request.Current<WebResponse>()) {
            try {
                if (read) tell = read(*response);
            } catch (const std::exception&) {  // whose text may quote the answer
                Log::Error("A server has answered with something else than the message, and the status {0}",
                           response->status);
                tell = onFailed;
            }
        } else if (const auto* error = request.Current<WebError>()) {
            Log::Error("{0}", error->message);
            tell = onFailed;
        }
        co_yield request.Current();
    }
    if (tell) tell();
}

Json BaseCloudClient::ReadMessage(const WebResponse& response, const std::type_info& message) {
    Json object = Json::ParseObject(response.text);
    if (response.status >= 400 && !HasMemberOf(Types::Find(message), object)) {
        throw std::runtime_error("The server has sent an error");
    }
    return object;
}

}  // namespace game
