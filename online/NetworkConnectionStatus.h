#pragma once

#include <functional>
#include <string>

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Asks an address again and again whether there is a network, until too many requests in a row have failed.
class NetworkConnectionStatus : public Component {
public:
    static inline Ref<NetworkConnectionStatus> ins;  // the one that has started last

    bool isChecking = false;
    bool isConnected = true;
    std::string checkNetworkURL;
    float checkNetworkTime = 0;  // seconds from one request to the next
    int checkNetworkCount = 0;   // failed requests in a row that end the checking
    bool activeOnEnable = false;

    void SetActive(bool value);  // goes on with the failures that were counted before

    // Asks once, and calls back when that is known; not when this component is gone by then.
    void checkNetwork(std::function<void(bool isConnected)> callback);

protected:
    void OnEnable() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void Count(bool answered);

    float currentTime_ = 0;  // seconds since the last request
    int numberError_ = 0;
};

}  // namespace game
