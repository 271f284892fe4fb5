#pragma once

#include <string>

namespace engine {

// What the desktop's sound server says of the output that is in use.
class SoundServer {
public:
    static std::string OutputBus();  // "usb", "bluetooth" …; empty when it doesn't answer soon
};

}  // namespace engine
