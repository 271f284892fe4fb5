#pragma once

#include <limits>
#include <string>

namespace engine {

struct EngineOptions {
    std::string title = "Untitled";  // of the window, and of the folder where the player's files live
    std::string id = "untitled";     // by which stores and servers know the game
    std::string version = "1.0";
    int width = 720, height = 1280;
    bool headless = false;     // no window and no sound card: draws offscreen, and renders sound as time is stepped
    std::string dataFolder;    // where the player's files live; by default the place that the system has for them
    std::string assetsFolder;  // by default found beside the program
};

// The running game: one at a time. The program steps it by the clock; a test steps it by hand, and every step is exact.
class Engine {
public:
    explicit Engine(const EngineOptions& options = {});
    ~Engine();

    void Step(float seconds = 1.0f / 60);
    // Until the game quits or so many seconds are over: by the clock, or headless as fast as it can.
    void Run(float seconds = std::numeric_limits<float>::infinity());

    static void Pause(bool paused);  // the application goes to the background, or comes back
    static void Quit();
    static bool IsQuitting();

private:
    static void StepAdvert(float seconds);  // instead of a frame, while an advert has the screen
};

}  // namespace engine
