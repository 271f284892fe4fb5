#pragma once

union SDL_Event;

namespace engine {

// The mouse, touch screen, keyboard and game controllers of the system: tells Input what they do.
class Devices {
public:
    static void Open();
    static void Close();
    static void Read(const SDL_Event& event);  // of any kind; most are no concern of theirs
};

}  // namespace engine
