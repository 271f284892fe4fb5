#include "engine/input/Devices.h"

#include <SDL.h>
#include <SDL_syswm.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <cstdint>
#include <optional>
#include <string>

#include "engine/input/Input.h"
#include "engine/window/Screen.h"

namespace engine {
namespace {

constexpr float stickRest = 0.15f;  // sticks never stand quite still

// The system numbers fingers as it likes. Here each takes the number that has been free for longest: when somebody taps
// several times in a slow frame, none of the taps waits until the one before has been seen.
struct Finger {
    int number;
    std::optional<SDL_FingerID> id;  // while it is down
};
constexpr std::array<Finger, 10> noneDown{{{1}, {2}, {3}, {4}, {5}, {6}, {7}, {8}, {9}, {10}}};  // 0 is the mouse
std::array<Finger, 10> fingers = noneDown;

std::optional<float> ageOfNext;  // of the next event, as the system knows it

// SDL dates events when it takes them from the system, up to a frame after they happened. X11 says itself when that
// was, on the clock of its machine.
void ReadAge(const SDL_SysWMmsg& message) {
    ageOfNext.reset();
#ifdef SDL_VIDEO_DRIVER_X11
    const XEvent& event = message.msg.x11.event;
    if (message.subsystem != SDL_SYSWM_X11 || event.type < KeyPress || event.type > MotionNotify) return;
    using std::chrono::milliseconds, std::chrono::steady_clock;
    const auto now = std::chrono::duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
    const std::uint32_t age = static_cast<std::uint32_t>(now) - static_cast<std::uint32_t>(event.xkey.time);
    if (age < 1000) ageOfNext = static_cast<float>(age) / 1000;  // else it is another machine
#endif
}

float AgeOf(const SDL_Event& event) {
    return ageOfNext.value_or(static_cast<float>(SDL_GetTicks() - event.common.timestamp) / 1000);
}

Vector2 MousePlace(int x, int y) { return Vector2(x, Screen::Height() - 1 - y); }

void FeedMouse(const SDL_Event& event, TouchPhase phase, int x, int y) {
    Input::FeedTouch(0, phase, MousePlace(x, y), AgeOf(event));
}

void FeedFinger(const SDL_Event& event, TouchPhase phase) {
    const SDL_TouchFingerEvent& touch = event.tfinger;
    auto finger = std::ranges::find(fingers, touch.fingerId, &Finger::id);
    if (finger == fingers.end() && phase == TouchPhase::Began)
        finger = std::ranges::find_if(fingers, [](const Finger& each) { return !each.id; });
    if (finger == fingers.end()) return;
    finger->id = touch.fingerId;
    Input::FeedTouch(finger->number, phase, Vector2(touch.x, 1 - touch.y) * Vector2(Screen::Width(), Screen::Height()),
                     AgeOf(event));
    if (phase != TouchPhase::Ended) return;
    finger->id.reset();
    std::rotate(finger, finger + 1, fingers.end());
}

// What is printed on a key, or, when that is no Latin letter, what stands there on an English keyboard.
std::string NameOf(const SDL_Keysym& key) {
    if (key.sym == SDLK_AC_BACK) return "Escape";
    const bool isForeign = key.sym > SDLK_DELETE && !(key.sym & SDLK_SCANCODE_MASK);
    return isForeign ? SDL_GetScancodeName(key.scancode) : SDL_GetKeyName(key.sym);
}

void FeedClipboard() {
    char* text = SDL_GetClipboardText();
    Input::FeedPaste(text);
    SDL_free(text);
}

void FeedKey(const SDL_Event& event) {
    const SDL_Keysym& key = event.key.keysym;
    const bool isDown = event.type == SDL_KEYDOWN;
    if (isDown && key.sym == SDLK_BACKSPACE) Input::FeedText("\b");
    if (isDown && key.sym == SDLK_RETURN) Input::FeedText("\n");
    if (isDown && key.mod & KMOD_CTRL && NameOf(key) == "V") FeedClipboard();
    if (!event.key.repeat) Input::FeedKey(NameOf(key), isDown, AgeOf(event));
}

void FeedStick(SDL_JoystickID joystick) {
    SDL_GameController* controller = SDL_GameControllerFromInstanceID(joystick);
    const auto axis = [&](SDL_GameControllerAxis which) {
        const float value = std::max(SDL_GameControllerGetAxis(controller, which) / 32767.0f, -1.0f);
        return std::abs(value) < stickRest ? 0 : value;
    };
    Input::FeedStick({axis(SDL_CONTROLLER_AXIS_LEFTX), -axis(SDL_CONTROLLER_AXIS_LEFTY)});
}

}  // namespace

void Devices::Open() {
    fingers = noneDown;
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);  // without them the game goes on
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);  // before each of the system's own
}

void Devices::Close() { SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER); }

void Devices::Read(const SDL_Event& event) {
    switch (event.type) {
        case SDL_SYSWMEVENT:
            ReadAge(*event.syswm.msg);
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button != SDL_BUTTON_LEFT) break;
            FeedMouse(event, event.type == SDL_MOUSEBUTTONDOWN ? TouchPhase::Began : TouchPhase::Ended, event.button.x,
                      event.button.y);
            break;
        case SDL_MOUSEMOTION:
            if (event.motion.state & SDL_BUTTON_LMASK)
                FeedMouse(event, TouchPhase::Moved, event.motion.x, event.motion.y);
            break;
        case SDL_MOUSEWHEEL:
            Input::FeedWheel(MousePlace(event.wheel.mouseX, event.wheel.mouseY), event.wheel.preciseY);
            break;
        case SDL_FINGERDOWN:
            FeedFinger(event, TouchPhase::Began);
            break;
        case SDL_FINGERMOTION:
            FeedFinger(event, TouchPhase::Moved);
            break;
        case SDL_FINGERUP:
            FeedFinger(event, TouchPhase::Ended);
            break;
        case SDL_TEXTINPUT:
            Input::FeedText(event.text.text);
            break;
        case SDL_DROPFILE:
            Input::FeedFile(event.drop.file);
            SDL_free(event.drop.file);
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            FeedKey(event);
            break;
        case SDL_CONTROLLERDEVICEADDED:
            SDL_GameControllerOpen(event.cdevice.which);
            break;
        case SDL_CONTROLLERDEVICEREMOVED:
            SDL_GameControllerClose(SDL_GameControllerFromInstanceID(event.cdevice.which));
            Input::FeedStick({});
            break;
        case SDL_CONTROLLERAXISMOTION:
            FeedStick(event.caxis.which);
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event != SDL_WINDOWEVENT_FOCUS_LOST) break;
            fingers = noneDown;
            Input::CancelAll();
            break;
        default:
            break;
    }
}

}  // namespace engine
