#include "engine/input/Input.h"

#include <algorithm>
#include <deque>
#include <set>
#include <string>

namespace engine {
namespace {

std::deque<Touch> reported;  // since the last frame, in their order
std::vector<Touch> touches;  // of this frame, one for each finger
std::vector<std::pair<std::string, bool>> reportedKeys;
std::set<std::string, std::less<>> pressed, held;
Vector2 pointer;
std::string reportedText, typedText;

auto FindTouch(int finger) {
    return std::find_if(touches.begin(), touches.end(), [&](const Touch& touch) { return touch.index == finger; });
}

const Touch* Primary() { return touches.empty() ? nullptr : &touches.front(); }

}  // namespace

std::span<const Touch> Input::Touches() { return touches; }
bool Input::HasTouchScreen() { return false; }

bool Input::IsPointerDown() { return Primary() && Primary()->phase == TouchPhase::Began; }
bool Input::IsPointerUp() { return Primary() && Primary()->phase == TouchPhase::Ended; }
bool Input::IsPointerHeld() { return Primary() && !IsPointerUp() && Primary()->phase != TouchPhase::Canceled; }
Vector2 Input::PointerPosition() { return pointer; }

bool Input::IsKeyDown(std::string_view key) { return pressed.contains(key); }
bool Input::IsKeyHeld(std::string_view key) { return held.contains(key); }

void Input::FeedTouch(int finger, TouchPhase phase, Vector2 position) { reported.push_back({finger, phase, position}); }
void Input::FeedKey(std::string_view key, bool down) { reportedKeys.emplace_back(key, down); }

const std::string& Input::TypedText() { return typedText; }
void Input::FeedText(std::string_view text) { reportedText += text; }

void Input::NextFrame() {
    std::swap(typedText, reportedText);
    reportedText.clear();

    std::erase_if(touches,
                  [](const Touch& t) { return t.phase == TouchPhase::Ended || t.phase == TouchPhase::Canceled; });
    for (Touch& touch : touches) touch.phase = TouchPhase::Stationary;

    std::deque<Touch> later;
    std::set<int> settled;  // fingers whose beginning or end this frame shows: what else they did waits
    for (const Touch& report : reported) {
        if (settled.contains(report.index)) {
            later.push_back(report);
            continue;
        }
        const auto known = FindTouch(report.index);
        if (known == touches.end() && report.phase == TouchPhase::Began) {
            touches.push_back(report);
        } else if (known != touches.end() && report.phase != TouchPhase::Began) {
            *known = report;
        } else {
            continue;  // the end or move of a finger that never came down
        }
        if (report.phase != TouchPhase::Moved) settled.insert(report.index);
    }
    reported = std::move(later);
    if (Primary()) pointer = Primary()->position;

    pressed.clear();
    for (const auto& [key, down] : reportedKeys) {
        if (down && held.insert(key).second) pressed.insert(key);
        if (!down) held.erase(key);
    }
    reportedKeys.clear();
}

void Input::Reset() {
    reported.clear();
    touches.clear();
    reportedText.clear();
    typedText.clear();
    reportedKeys.clear();
    pressed.clear();
    held.clear();
}

}  // namespace engine
