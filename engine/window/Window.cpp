#include "engine/window/Window.h"

#include <SDL.h>
#include <SDL_syswm.h>

#include <algorithm>
#include <chrono>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <thread>
#include <utility>

#include "engine/Engine.h"
#include "engine/input/Devices.h"
#include "engine/window/Screen.h"

namespace engine {
namespace {

using Clock = std::chrono::steady_clock;
using Duration = std::chrono::duration<double>;

SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;
std::string title;
bool headless = false;
bool away = false;    // the player uses another window
bool paused = false;  // the same, as the game was told last
bool keyboardShown = false;
Clock::time_point frameStart;
std::optional<Vector2> givenSize;  // by the system, since the last frame

// In the system's own measure, which can be coarser than the pixels.
Vector2 WindowSize() {
    int width = 0, height = 0;
    SDL_GetWindowSize(window, &width, &height);
    return {width, height};
}

void Resize(Vector2 size) { SDL_SetWindowSize(window, static_cast<int>(size.x), static_cast<int>(size.y)); }

// The size in which the window fits on the display together with its frame, in the same measure.
Vector2 FittingSize(Vector2 wanted) {
    SDL_Rect room;
    const int display = window ? SDL_GetWindowDisplayIndex(window) : 0;
    if (headless || SDL_GetDisplayUsableBounds(display, &room) != 0) return wanted;
    constexpr int frame = 40;
    return wanted *
           std::min({1.0f, static_cast<float>(room.w) / wanted.x, static_cast<float>(room.h - frame) / wanted.y});
}

// Where there is none, SDL draws into memory, and nobody sees it. That is an error, unless it was asked for.
void OpenDisplay() {
    if (headless) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw std::runtime_error(std::string("No screen: ") + SDL_GetError());
    const char* wanted = SDL_GetHint(SDL_HINT_VIDEODRIVER);  // also the environment's SDL_VIDEODRIVER
    const bool isChosen = wanted && *wanted;
    if (!isChosen && SDL_GetCurrentVideoDriver() == std::string_view("offscreen"))
        throw std::runtime_error("No screen: there is no display to open a window on");
}

void CreateWindow() {
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // a finger is a finger, not a mouse as well
    OpenDisplay();
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    const Vector2 size = FittingSize(Vector2(Screen::Width(), Screen::Height()));
    window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(size.x),
                         static_cast<int>(size.y), SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    context = window ? SDL_GL_CreateContext(window) : nullptr;
    if (!context) throw std::runtime_error(std::string("OpenGL ES 3 is not to be had: ") + SDL_GetError());
    SDL_GL_SetSwapInterval(1);
}

// Keeps to the frame rate that the game has chosen. Most drivers wait for the display by themselves when a picture is
// shown; when a frame took much less time than the display needs, this one does not.
void WaitForNextFrame() {
    SDL_DisplayMode mode{};
    SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(window), &mode);
    const Duration refresh(1.0 / (mode.refresh_rate > 0 ? mode.refresh_rate : 60));
    const Duration frame = std::max(refresh, Duration(Screen::FrameRate() > 0 ? 1.0 / Screen::FrameRate() : 0));
    const Duration passed = Clock::now() - frameStart;
    std::this_thread::sleep_for(frame - (passed > refresh / 2 ? std::max(passed, refresh) : passed));
    frameStart = Clock::now();
}

void ReadGivenSize(const SDL_SysWMmsg& message) {
#ifdef SDL_VIDEO_DRIVER_X11
    const XEvent& event = message.msg.x11.event;
    if (message.subsystem == SDL_SYSWM_X11 && event.type == ConfigureNotify)
        givenSize = Vector2(event.xconfigure.width, event.xconfigure.height);
#endif
}

// The mouse goes by the system's own measure.
void ToPixels(SDL_Event& event) {
    const int width = static_cast<int>(WindowSize().x);
    const auto scaled = [&](int& way) { way = way * Screen::Width() / std::max(width, 1); };
    if (event.type == SDL_MOUSEMOTION) {
        scaled(event.motion.x);
        scaled(event.motion.y);
    } else if (event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_MOUSEBUTTONUP) {
        scaled(event.button.x);
        scaled(event.button.y);
    } else if (event.type == SDL_MOUSEWHEEL) {
        scaled(event.wheel.mouseX);
        scaled(event.wheel.mouseY);
    }
}

}  // namespace

void Window::Open(const EngineOptions& options) {
    title = options.title;
    headless = options.headless;
    away = paused = keyboardShown = false;
    Screen::Reset(options.width, options.height);
    if (headless) return;
    CreateWindow();
    FollowSize();
    ShowKeyboard(false);  // SDL begins with it
    Devices::Open();
}

void Window::Close() {
    if (!window) return;
    SDL_GL_DeleteContext(context);
    SDL_DestroyWindow(window);
    Devices::Close();
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    window = nullptr;
    context = nullptr;
}

void Window::MakeCurrent() {
    if (!window) CreateWindow();
    SDL_GL_MakeCurrent(window, context);
}

void Window::Show(bool isAtRest) {
    SDL_GL_SwapWindow(window);
    if (isAtRest) SDL_WaitEventTimeout(nullptr, 100);
    WaitForNextFrame();
}

bool Window::IsHeadless() { return headless; }

void Window::ShowKeyboard(bool shown) {
    keyboardShown = shown;
    if (headless) return;
    shown ? SDL_StartTextInput() : SDL_StopTextInput();
}

bool Window::IsKeyboardShown() { return keyboardShown; }

bool Window::Turn() {
    if (headless) {
        Screen::SetSize(Screen::Height(), Screen::Width());
        return true;
    }
    if (SDL_GetWindowFlags(window) & (SDL_WINDOW_MAXIMIZED | SDL_WINDOW_FULLSCREEN)) return false;
    const Vector2 size = WindowSize();
    Resize(FittingSize({size.y, size.x}));
    FollowSize();
    return true;
}

// A window manager that puts windows beside each other refuses any other size. SDL then believes in the one that it has
// asked for, and the picture would be larger than the window.
void Window::KeepGivenSize() {
    const Vector2 given = *std::exchange(givenSize, std::nullopt);
    if (given == WindowSize()) return;
    Resize(given);
    FollowSize();
}

void Window::FollowSize() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    Screen::SetSize(std::max(width, 1), std::max(height, 1));
}

void Window::ReadEvents() {
    SDL_Event event;
    while (!headless && SDL_PollEvent(&event)) Read(event);
    if (givenSize) KeepGivenSize();
    if (std::exchange(paused, away) != away) Engine::Pause(away);
}

bool Window::WaitForPlayer() {
    SDL_Event event;
    bool isUncovered = false;
    while (away && !isUncovered && !Engine::IsQuitting() && SDL_WaitEvent(&event)) {
        do {  // a window that is moved across this one brings many
            Read(event);
            isUncovered |= event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_EXPOSED;
        } while (SDL_PollEvent(&event));
    }
    return !isUncovered;
}

void Window::Read(SDL_Event& event) {
    ToPixels(event);
    Devices::Read(event);
    switch (event.type) {
        case SDL_SYSWMEVENT:
            ReadGivenSize(*event.syswm.msg);
            break;
        case SDL_QUIT:
            Engine::Quit();
            break;
        case SDL_DROPFILE:  // it comes from another window, which would stay in front
            SDL_RaiseWindow(window);
            break;
        case SDL_WINDOWEVENT:
            switch (event.window.event) {
                case SDL_WINDOWEVENT_SIZE_CHANGED:
                    FollowSize();
                    break;
                case SDL_WINDOWEVENT_FOCUS_LOST:
                case SDL_WINDOWEVENT_MINIMIZED:
                    away = true;
                    break;
                case SDL_WINDOWEVENT_FOCUS_GAINED:
                case SDL_WINDOWEVENT_RESTORED:
                    away = false;
                    break;
                default:
                    break;
            }
            break;
        default:
            break;
    }
}

}  // namespace engine
