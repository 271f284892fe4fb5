#include "online/GSRestAPI.h"

#include "core/web/WebRequestClient.h"
#include "engine/base/Log.h"
#include "engine/objects/Describe.h"
#include "engine/services/ServiceSettings.h"

namespace game {
namespace {

std::string Setting(std::string_view name) { return ServiceSettings::Text(Format("hosted.{0}", name)); }

// Holds secrets, and so never stands in the log.
std::string CallbackAddress() {
    std::string address = Setting("address");
    const auto scheme = address.find("://");
    if (scheme == std::string::npos) return {};
    const std::string key = Setting("key");
    const auto stage = ServiceSettings::Get("hosted.stage", GSRestAPI::Stage::LIVE);
    address.insert(scheme + 3, Format("{0}.{1}.", key, EnumName(stage)));
    return Format("{0}/callback/{1}/{2}/{3}", address, key, Setting("credential"), Setting("secret"));
}

Routine Ask(WebRequest request, std::function<void(const std::string&)> onSuccess, Action onFailed) {
    const auto answer = Web::Send(std::move(request));
    co_yield answer;
    if (answer->result == WebResult::Success || answer->result == WebResult::ProtocolError) {
        if (onSuccess) onSuccess(answer->body);
    } else {
        Log::Warning("Error While Sending: {0}", answer->error);
        if (onFailed) onFailed();
    }
}

}  // namespace

void GSRestAPI::GetRequest(std::string json, std::function<void(const std::string&)> onSuccess, Action onFailed,
                           const std::string& backupObject) {
    WebRequest request = MessageRequest();
    request.headers = {{"Content-Type", "application/json;charset=utf-8"}};
    request.body = std::move(json);
    if (isUseBackupServer && !backupObject.empty()) {
        request.url = Format("{0}/{1}", Setting("backup"), backupObject);
    } else {
        request.url = CallbackAddress();
        request.method = WebMethod::Post;
    }
    StartRoutine(Ask(std::move(request), std::move(onSuccess), std::move(onFailed)));
}

DESCRIBE_ENUM(GSRestAPI::Stage, MEMBERS(LIVE, PREVIEW))
DESCRIBE(GSRestAPI, BASE(Component))

}  // namespace game
