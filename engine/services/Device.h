#pragma once

#include <string>

namespace engine {

// The device that the game runs on. The service settings can replace every answer, for tests.
class Device {
public:
    static std::string Id();                  // random, made at the first start and kept in the data folder
    static std::string Language();            // of the system: "en", "pt" …
    static std::string DayPattern();          // how the system writes a day, as a pattern of Date: "d.M.yyyy"
    static bool HasNetwork();                 // connected to some network; a server may still be out of reach
    static bool IsBluetoothAudioConnected();  // such sound comes late
};

}  // namespace engine
