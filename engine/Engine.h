#pragma once

#include <limits>
#include <string>

namespace engine {

struct EngineOptions {
    std::string title = "Untitled";  // shown on the window; also names the folder of the player's files
    std::string id = "untitled";     // the name that stores and servers use for the game
    std::string version = "1.0";
    int width = 720, height = 1280;
    bool headless = false;     // no window, sound card or network: for tests, and for pictures of a scene
    std::string dataFolder;    // of the player's files; by default where the system keeps such
    std::string assetsFolder;  // by default the folder assets/ beside the program, or above it
};

// The running game; there can be one at a time. The program calls Run; a test calls Step for each frame, with exact
// times.
class Engine {
public:
    explicit Engine(const EngineOptions& options = {});
    ~Engine();

    void Step(float seconds = 1.0f / 60);
    // Steps until the game quits or is so many seconds old: in real time, or as fast as it can when headless.
    void Run(float seconds = std::numeric_limits<float>::infinity());

    static void Pause(bool paused);  // the application goes to the background, or comes back
    static void Quit();
    static bool IsQuitting();

private:
    static void StepAdvert(float seconds);  // in place of a frame, while an advert fills the screen
};

}  // namespace engine
