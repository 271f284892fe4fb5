#pragma once

#include <string>

namespace engine {

struct EngineOptions;

// The installed game, and what it can ask the system for. Engine::Quit ends it.
class Application {
public:
    static std::string Id();  // the name that stores and servers know it by
    static std::string Version();
    static bool IsInDevelopment();  // switches on keys and shortcuts for the makers of the game

    // Opens the browser. False when this is not a web address, or there is no browser.
    static bool OpenAddress(const std::string& url);

    // Lets a phone ask the player to rate the game. The system decides whether it does, and doesn't tell. Not on a
    // desktop.
    static void AskForReview();

    // Tells a player who sees no console why the game has ended, and waits until that is read. Not when headless.
    static void ShowFailure(const std::string& reason);

private:
    friend class Engine;
    static void Open(const EngineOptions& options);
};

}  // namespace engine
