#include <SDL.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/interface/TextInput.h"
#include "engine/time/Time.h"
#include "engine/window/Screen.h"
#include "engine/window/Window.h"
#include "tests/engine/World.h"

using namespace engine;
using namespace std::chrono_literals;
namespace fs = std::filesystem;

namespace {

class WindowTest : public testing::Test {
protected:
    WindowTest() { fs::create_directories(folder_ / "assets"); }
    ~WindowTest() override { fs::remove_all(folder_); }

    EngineOptions Options(Vector2 size = {720, 1280}, bool headless = false) const {
        return {.width = static_cast<int>(size.x),
                .height = static_cast<int>(size.y),
                .headless = headless,
                .dataFolder = (folder_ / "data").string(),
                .assetsFolder = (folder_ / "assets").string()};
    }

    static void DrawIntoMemory() {
        setenv("SDL_VIDEODRIVER", "offscreen", true);
        setenv("ALSOFT_DRIVERS", "alsa", true);  // OpenAL chooses once, for all tests of a program
        setenv("ALSA_CONFIG_PATH", "/dev/null", true);
    }

private:
    const fs::path folder_ = fs::temp_directory_path() / ("window-test-" + std::to_string(::getpid()));
};

TEST_F(WindowTest, IsTurnedBackOnlyAfterTheGameHasTurnedIt) {
    const auto sizeAfter = [](Orientation orientation) {
        Screen::SetOrientation(orientation);
        return Vector2(Screen::Width(), Screen::Height());
    };
    const Vector2 narrow(600, 900), wide(900, 600);
    for (const Vector2& size : {narrow, wide}) {
        const Engine engine(Options(size, true));
        EXPECT_EQ(sizeAfter(Orientation::Portrait), size) << "the player wants it so";
        EXPECT_EQ(sizeAfter(Orientation::LandscapeLeft), wide);
        EXPECT_EQ(sizeAfter(Orientation::LandscapeLeft), wide) << "the next song";
        EXPECT_EQ(sizeAfter(Orientation::Portrait), size);
    }
}

TEST_F(WindowTest, IsMissedWhereThereIsNoDisplay) {
    for (const char* name : {"SDL_VIDEODRIVER", "WAYLAND_DISPLAY"}) unsetenv(name);
    setenv("DISPLAY", ":9999", true);
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);  // other tests draw into memory
    try {
        const Engine engine(Options());
        ADD_FAILURE() << "nobody sees it";
    } catch (const std::exception& error) {
        EXPECT_THAT(error.what(), testing::StartsWith("No screen: "));
    }
}

TEST_F(WindowTest, KeepsKeysFromInputMethodsUntilSomebodyWrites) {
    DrawIntoMemory();
    const Engine engine(Options());
    EXPECT_FALSE(SDL_IsTextInputActive());
    auto& text = Object::Create("text").Add<TextInput>();
    text.Write();
    EXPECT_TRUE(SDL_IsTextInputActive());
    text.Leave();
    EXPECT_FALSE(SDL_IsTextInputActive());
}

// Without a compositor, its part would keep the other window's picture.
TEST_F(WindowTest, IsDrawnAnewWhenAnotherOneUncoversIt) {
    DrawIntoMemory();
    Engine engine(Options());
    const auto tell = [](SDL_WindowEventID what) {
        SDL_Event event{.type = SDL_WINDOWEVENT};
        event.window.event = what;
        SDL_PushEvent(&event);
    };
    tell(SDL_WINDOWEVENT_FOCUS_LOST);
    engine.Step();
    for (const auto what : {SDL_WINDOWEVENT_EXPOSED, SDL_WINDOWEVENT_EXPOSED, SDL_WINDOWEVENT_FOCUS_GAINED}) tell(what);
    EXPECT_FALSE(Window::WaitForPlayer());
    EXPECT_TRUE(Window::WaitForPlayer()) << "once for all that has happened";
}

TEST_F(WindowTest, IsRarelyDrawnWhileAPausedGameStandsStill) {
    DrawIntoMemory();
    {
        Engine engine(Options());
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
}

}  // namespace
