#include "engine/application/Window.h"

#include <SDL.h>

#include <stdexcept>

#include "engine/Engine.h"
#include "engine/application/Screen.h"
#include "engine/input/Input.h"

namespace engine {
namespace {

SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;
std::string title;
int width = 0, height = 0;
bool headless = false;
bool simulatesPhone = false;
Vector4 borders;  // left, bottom, right, top

void CreateWindow() {
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // a finger is a finger, not a mouse as well
    if (headless) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw std::runtime_error(std::string("No screen: ") + SDL_GetError());
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                              SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
    context = window ? SDL_GL_CreateContext(window) : nullptr;
    if (!context) throw std::runtime_error(std::string("OpenGL ES 3 is not to be had: ") + SDL_GetError());
    SDL_GL_SetSwapInterval(1);
}

Vector2 ToScreen(float x, float y) { return {x, static_cast<float>(height) - 1 - y}; }

void FeedMouse(TouchPhase phase, int x, int y) {
    Input::FeedTouch(0, phase, ToScreen(static_cast<float>(x), static_cast<float>(y)));
}

void FeedFinger(TouchPhase phase, const SDL_TouchFingerEvent& finger) {
    const Vector2 pixel = ToScreen(finger.x * static_cast<float>(width), finger.y * static_cast<float>(height));
    Input::FeedTouch(1 + static_cast<int>(finger.fingerId), phase, pixel);  // 0 is the mouse
}

}  // namespace

void Window::Open(const EngineOptions& options) {
    title = options.title;
    width = options.width;
    height = options.height;
    headless = options.headless;
    simulatesPhone = false;
    borders = {};
    if (!headless) CreateWindow();
}

void Window::Close() {
    if (!window) return;
    if (context) SDL_GL_DeleteContext(context);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    window = nullptr;
    context = nullptr;
}

void Window::MakeCurrent() {
    if (!window) CreateWindow();
    SDL_GL_MakeCurrent(window, context);
}

void Window::Show() {
    if (!headless) SDL_GL_SwapWindow(window);
}

bool Window::IsHeadless() { return headless; }

void Window::Resize(int newWidth, int newHeight) {
    width = newWidth;
    height = newHeight;
    if (window) SDL_SetWindowSize(window, width, height);
}

void Window::ReadEvents() {
    if (headless) return;
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        switch (event.type) {
            case SDL_QUIT:
                Engine::Quit();
                break;
            case SDL_WINDOWEVENT:
                if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
                    SDL_GL_GetDrawableSize(window, &width, &height);
                } else if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) {
                    Engine::Pause(true);
                } else if (event.window.event == SDL_WINDOWEVENT_RESTORED) {
                    Engine::Pause(false);
                }
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                if (event.button.button != SDL_BUTTON_LEFT) break;
                FeedMouse(event.type == SDL_MOUSEBUTTONDOWN ? TouchPhase::Began : TouchPhase::Ended, event.button.x,
                          event.button.y);
                break;
            case SDL_MOUSEMOTION:
                if (event.motion.state & SDL_BUTTON_LMASK) FeedMouse(TouchPhase::Moved, event.motion.x, event.motion.y);
                break;
            case SDL_FINGERDOWN:
                FeedFinger(TouchPhase::Began, event.tfinger);
                break;
            case SDL_FINGERMOTION:
                FeedFinger(TouchPhase::Moved, event.tfinger);
                break;
            case SDL_FINGERUP:
                FeedFinger(TouchPhase::Ended, event.tfinger);
                break;
            case SDL_KEYDOWN:
            case SDL_KEYUP:
                if (event.key.repeat) break;
                Input::FeedKey(SDL_GetKeyName(event.key.keysym.sym), event.type == SDL_KEYDOWN);
                break;
            default:
                break;
        }
    }
}

int Screen::Width() { return width; }
int Screen::Height() { return height; }

Rect Screen::SafeArea() {
    return {borders.x, borders.y, static_cast<float>(width) - borders.x - borders.z,
            static_cast<float>(height) - borders.y - borders.w};
}

Orientation Screen::GetOrientation() { return width > height ? Orientation::LandscapeLeft : Orientation::Portrait; }

void Screen::SetOrientation(Orientation orientation) {
    if (orientation != GetOrientation()) Window::Resize(height, width);
}

void Screen::SimulateDevice(float left, float bottom, float right, float top) {
    simulatesPhone = true;
    borders = {left, bottom, right, top};
}

bool Screen::IsPhone() { return simulatesPhone; }

}  // namespace engine
