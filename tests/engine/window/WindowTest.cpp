#include <SDL.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/time/Time.h"
#include "tests/engine/World.h"

using namespace engine;
using namespace std::chrono_literals;
namespace fs = std::filesystem;

namespace {

TEST(Window, IsRarelyDrawnWhileAPausedGameStandsStill) {
    const fs::path folder = fs::temp_directory_path() / ("window-test-" + std::to_string(::getpid()));
    fs::create_directories(folder / "assets");
    setenv("SDL_VIDEODRIVER", "offscreen", true);
    setenv("ALSOFT_DRIVERS", "null", true);
    {
        Engine engine({.dataFolder = (folder / "data").string(), .assetsFolder = (folder / "assets").string()});
        Object::Create("camera").Add<Camera>();
        Object& popup = Object::Create("popup");
        popup.Add<SpriteRenderer>().sprite = Sprite::Create(Texture::White());
        const auto shortestOf = [&](int frames, const auto& meanwhile) {  // others may keep the machine busy
            auto shortest = std::chrono::steady_clock::duration::max();
            for (int i = 0; i < frames; ++i) {
                const auto start = std::chrono::steady_clock::now();
                meanwhile();
                engine.Step();
                shortest = std::min(shortest, std::chrono::steady_clock::now() - start);
            }
            return shortest;
        };
        const auto nothing = [] {};
        EXPECT_LT(shortestOf(30, nothing), 90ms) << "the game goes on";
        Time::SetScale(0);
        shortestOf(20, nothing);
        EXPECT_GE(shortestOf(5, nothing), 90ms);
        EXPECT_LT(shortestOf(10, [&] { popup.position.x += 0.1f; }), 90ms) << "something moves all the same";
        shortestOf(20, nothing);
        EXPECT_GE(shortestOf(5, nothing), 90ms);

        std::thread player;
        const auto touch = [&] {
            if (player.joinable()) player.join();
            player = std::thread([] {
                std::this_thread::sleep_for(20ms);
                SDL_Event event{.type = SDL_USEREVENT};
                SDL_PushEvent(&event);
            });
        };
        EXPECT_LT(shortestOf(10, touch), 90ms) << "the player is never kept waiting";
        player.join();
    }
    fs::remove_all(folder);
}

}  // namespace
