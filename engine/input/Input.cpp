#include "engine/input/Input.h"

#include <algorithm>
#include <array>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/input/TouchScript.h"
#include "engine/time/Time.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

constexpr std::array<std::string_view, 8> laneKeys{"D", "F", "J", "K", "Left", "Down", "Up", "Right"};
constexpr int firstKeyFinger = 100;  // the number of the finger for the first lane key; the others follow
constexpr int fingersOfKey = 10;     // which it has in turn: as with real ones, no tap waits for the one before

struct KeyReport {
    std::string key;
    bool down;
    float age;
};

struct State {
    std::vector<Touch> reported;  // since the last frame, in their order
    std::size_t waiting = 0;      // how many of them the last frame has left for this one
    std::vector<Touch> touches;   // of this frame, one for each finger

    std::vector<KeyReport> reportedKeys;
    std::vector<std::string> pressed, held;
    std::string reportedText, typedText;
    std::string reportedPaste, pastedText;
    std::string reportedFile, droppedFile;
    std::vector<Vector2> lanes;
    std::array<int, laneKeys.size()> taps{};  // of each lane key
    Vector2 stick;
    Wheel reportedWheel, wheel;

    Vector2 pointer;
    std::optional<int> pointerFinger;
    bool pointerCameDown = false;

    std::optional<TouchScript> script;
};
State state;

bool Contains(const std::vector<std::string>& keys, std::string_view key) {
    return std::find(keys.begin(), keys.end(), key) != keys.end();
}

int FingerOf(std::size_t lane) {
    return firstKeyFinger + static_cast<int>(lane + laneKeys.size() * static_cast<std::size_t>(state.taps[lane]));
}

void PlayLane(std::string_view key, bool down, float age) {
    const auto lane = static_cast<std::size_t>(std::ranges::find(laneKeys, key) - laneKeys.begin());
    if (state.lanes.empty() || lane == laneKeys.size()) return;
    const Vector2 point = state.lanes[lane % state.lanes.size()];
    Input::FeedTouch(FingerOf(lane), down ? TouchPhase::Began : TouchPhase::Ended, point, age);
    if (!down) state.taps[lane] = (state.taps[lane] + 1) % fingersOfKey;
}

void TakeKeys() {
    state.pressed.clear();
    for (const auto& [key, down, age] : state.reportedKeys) {
        if (down == Input::IsKeyHeld(key)) continue;  // it was cancelled before it was lifted
        if (!down) {
            std::erase(state.held, key);
        } else {
            state.held.push_back(key);
            if (key == "Escape" && Window::IsKeyboardShown()) {
                state.typedText += '\x1b';
            } else {
                state.pressed.push_back(key);
            }
        }
        PlayLane(key, down, age);
    }
    state.reportedKeys.clear();
}

void TakeTouches() {
    std::erase_if(state.touches, [](const Touch& touch) { return touch.IsLifted(); });
    for (Touch& touch : state.touches) {
        touch.phase = TouchPhase::Stationary;
        touch.age = 0;
    }
    for (std::size_t i = 0; i < state.waiting; ++i) state.reported[i].age += Time::RealDelta();
    state.waiting = 0;
    for (const Touch& report : state.reported) {
        const auto known = std::find_if(state.touches.begin(), state.touches.end(),
                                        [&](const Touch& touch) { return touch.index == report.index; });
        if (known == state.touches.end()) {
            if (report.phase == TouchPhase::Began) state.touches.push_back(report);
        } else if (known->phase == TouchPhase::Began || known->IsLifted()) {
            state.reported[state.waiting++] = report;  // this frame shows its beginning or end, the next one the rest
        } else if (report.phase != TouchPhase::Began) {
            *known = report;
        }
    }
    state.reported.resize(state.waiting);
}

// Those that came down before the lanes did.
void LayHeldKeysOnLanes() {
    for (std::size_t lane = 0; lane < laneKeys.size(); ++lane) {
        const bool isThere = std::ranges::find(state.touches, FingerOf(lane), &Touch::index) != state.touches.end();
        if (isThere || !Input::IsKeyHeld(laneKeys[lane])) continue;
        state.touches.push_back({FingerOf(lane), TouchPhase::Stationary, state.lanes[lane % state.lanes.size()]});
    }
}

// The lanes move when the window changes its size, and go when the battle halts.
void FollowLanes() {
    for (Touch& touch : state.touches) {
        if (!Input::IsKey(touch) || touch.IsLifted()) continue;
        if (state.lanes.empty()) {
            touch.phase = TouchPhase::Canceled;
            continue;
        }
        const Vector2 point = state.lanes[static_cast<std::size_t>(touch.index - firstKeyFinger) % state.lanes.size()];
        if (touch.phase == TouchPhase::Stationary && touch.position != point) touch.phase = TouchPhase::Moved;
        touch.position = point;
    }
    if (!state.lanes.empty()) LayHeldKeysOnLanes();
    state.lanes.clear();
}

void FollowPointer() {
    state.pointerCameDown = false;
    if (state.touches.empty()) return;
    const Touch& first = state.touches.front();
    state.pointerCameDown = state.pointerFinger != first.index;
    state.pointer = first.position;
    state.pointerFinger = first.index;
    if (first.IsLifted()) state.pointerFinger.reset();
}

}  // namespace

std::span<const Touch> Input::Touches() { return state.touches; }

bool Input::IsPointerDown() { return state.pointerCameDown; }
bool Input::IsPointerHeld() { return state.pointerFinger.has_value(); }
Vector2 Input::PointerPosition() { return state.pointer; }

bool Input::IsKeyDown(std::string_view key) { return Contains(state.pressed, key); }
bool Input::IsKeyHeld(std::string_view key) { return Contains(state.held, key); }

Vector2 Input::Stick() {
    const auto arrows = [](std::string_view less, std::string_view more) {
        return static_cast<float>(IsKeyHeld(more) - IsKeyHeld(less));
    };
    const Vector2 both = state.stick + Vector2(arrows("Left", "Right"), arrows("Down", "Up"));
    return {std::clamp(both.x, -1.0f, 1.0f), std::clamp(both.y, -1.0f, 1.0f)};
}

void Input::PlayLanes(std::span<const Vector2> points) { state.lanes.assign(points.begin(), points.end()); }
bool Input::IsKey(const Touch& finger) { return finger.index >= firstKeyFinger; }
void Input::PlayScript(const std::string& file) { state.script.emplace(file); }

void Input::FeedTouch(int finger, TouchPhase phase, Vector2 position, float age) {
    state.reported.push_back({finger, phase, position, std::max(age, 0.0f)});
}
void Input::FeedKey(std::string_view key, bool down, float age) {
    state.reportedKeys.push_back({std::string(key), down, age});
}
void Input::FeedStick(Vector2 stick) { state.stick = stick; }

const Wheel& Input::MouseWheel() { return state.wheel; }
void Input::FeedWheel(Vector2 position, float notches) {
    state.reportedWheel = {position, state.reportedWheel.notches + notches};
}

void Input::CancelAll() {
    state.reported.clear();  // also the ends that the system reports when it takes the keyboard away
    state.waiting = 0;
    for (const Touch& touch : state.touches) FeedTouch(touch.index, TouchPhase::Canceled, touch.position);
    state.reportedKeys.clear();
    state.held.clear();
    state.stick = {};
}

const std::string& Input::TypedText() { return state.typedText; }
void Input::FeedText(std::string_view text) { state.reportedText += text; }

const std::string& Input::PastedText() { return state.pastedText; }
void Input::FeedPaste(std::string_view text) { state.reportedPaste = text; }

const std::string& Input::DroppedFile() { return state.droppedFile; }
void Input::FeedFile(std::string_view path) { state.reportedFile = path; }

void Input::NextFrame() {
    if (state.script) state.script->Play(Time::RealDelta());
    state.wheel = std::exchange(state.reportedWheel, {});
    state.typedText = std::exchange(state.reportedText, {});
    state.pastedText = std::exchange(state.reportedPaste, {});
    state.droppedFile = std::exchange(state.reportedFile, {});
    TakeKeys();
    TakeTouches();
    FollowLanes();
    FollowPointer();
}

void Input::Reset() { state = {}; }

}  // namespace engine
