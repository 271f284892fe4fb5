#pragma once

union SDL_Event;

namespace engine {

// Passes on to Input what the system reports of mouse, touch screen, keyboard and game controllers.
class Devices {
public:
    static void Open();
    static void Close();
    static void Read(const SDL_Event& event);  // ignores those of other kinds
};

}  // namespace engine
