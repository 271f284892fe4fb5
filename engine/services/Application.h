#pragma once

#include <string>

namespace engine {

struct EngineOptions;

// The game as it is installed, and what it asks of the system around it. Engine::Quit ends it.
class Application {
public:
    static std::string Id();  // by which stores and servers know it
    static std::string Version();
    static bool IsInDevelopment();  // with keys and shortcuts for those who make it

    // In the browser. False when it is no address of the web, or there is no browser.
    static bool OpenAddress(const std::string& url);

    // A phone may now ask the player to rate the game, and doesn't tell whether it does. A desktop never asks.
    static void AskForReview();

private:
    friend class Engine;
    static void Open(const EngineOptions& options);
};

}  // namespace engine
