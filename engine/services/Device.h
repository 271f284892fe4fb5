#pragma once

#include <string>
#include <string_view>

namespace engine {

// The device that the game runs on. The service settings can replace every answer, for tests.
class Device {
public:
    static std::string Id();                  // random, made at the first start and kept in the data folder
    static std::string Language();            // of the system: "en", "pt" …
    static std::string DayPattern();          // how the system writes a day, as a pattern of Date: "d.M.yyyy"
    static bool HasNetwork();                 // connected to some network; a server may still be out of reach
    static bool IsBluetoothAudioConnected();  // such sound comes late

    // That pattern for a format of strftime, such as "%d.%m.%Y". Where a region writes words, as in "%e %B %Y", its
    // numbers stand in the same order between slashes.
    static std::string DayPatternOf(std::string_view format);
};

}  // namespace engine
