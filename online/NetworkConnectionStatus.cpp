#include "online/NetworkConnectionStatus.h"

#include "engine/base/Log.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "engine/web/Web.h"

namespace game {
namespace {

Routine Ask(std::string url, std::function<void(bool)> callback) {
    const auto answer = Web::Send({.url = std::move(url)});
    co_yield answer;
    callback(answer->result == WebResult::Success);
}

}  // namespace

void NetworkConnectionStatus::SetActive(bool value) { isChecking = value; }

void NetworkConnectionStatus::checkNetwork(std::function<void(bool)> callback) {
    StartRoutine(Ask(checkNetworkURL, std::move(callback)));
}

void NetworkConnectionStatus::OnEnable() { isChecking |= activeOnEnable; }
void NetworkConnectionStatus::OnStart() { ins = this; }

void NetworkConnectionStatus::OnFrame() {
    if (!isChecking) return;
    currentTime_ += Time::Delta();
    if (currentTime_ <= checkNetworkTime) return;
    currentTime_ = 0;
    checkNetwork([this](bool answered) { Count(answered); });
}

// Requests may overlap, and count in the order in which they end.
void NetworkConnectionStatus::Count(bool answered) {
    numberError_ = answered ? 0 : numberError_ + 1;
    isConnected = numberError_ < checkNetworkCount;
    if (isConnected) return;
    Log::Warning("CHECKED NETWORK ERROR :: PING URL {0}", Uri::ForLog(checkNetworkURL));
    isChecking = false;
}

DESCRIBE(NetworkConnectionStatus, BASE(Component) FIELDS(isChecking, isConnected, checkNetworkURL, checkNetworkTime,
                                                         checkNetworkCount, activeOnEnable) HANDLERS(SetActive))

}  // namespace game
