#pragma once

#include <string>

namespace engine {

// The device that the game runs on. The service settings can make it look like another one.
class Device {
public:
    static std::string Id();          // random, made at the first start and kept in the data folder
    static std::string SystemName();  // "Linux", "Android" …
    static std::string Language();    // of the system: "en", "pt" …
    static bool HasNetwork();         // of any kind; whether a server answers is another question
    static bool HasBluetoothSound();  // heard later than seen; on a desktop only the setting knows
};

}  // namespace engine
