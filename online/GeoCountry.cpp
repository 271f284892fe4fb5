#include "online/GeoCountry.h"

#include "content/delivery/ApplicationClient.h"
#include "core/web/WebRequestClient.h"
#include "engine/base/Log.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Json.h"

namespace game {
namespace {

struct Answer {
    bool isKnown = false;
    std::string countryCode;
};

Answer Read(const std::string& text) try {
    Json answer = Json::ParseObject(text);
    return {answer["status"].Text() == "success", answer["countryCode"].Text()};
} catch (const std::exception&) {
    return {};
}

}  // namespace

Routine GeoCountry::GetCurrentGeoCountry(std::function<void(bool, const std::string&)> callback) {
    if (!ApplicationClient::SendsMessages()) co_return;
    WebRequest request = MessageRequest();
    request.url = ServiceSettings::Text("geolocation.address") + "/json";
    const auto answer = Web::Send(std::move(request));
    co_yield answer;
    Answer found;
    if (answer->result == WebResult::Success) {
        found = Read(answer->body);
    } else {
        Log::Warning("The country is not known: {0}", answer->error);
    }
    if (callback) callback(found.isKnown, found.countryCode);
}

}  // namespace game
