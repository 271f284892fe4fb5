#include "engine/window/Screen.h"

#include <SDL.h>

#include "engine/objects/Describe.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

struct State {
    int width = 0, height = 0;
    Orientation orientation = Orientation::Portrait;
    int frameRate = -1;
    bool isTurned = false;  // wide, by the game
    bool isPhone = false;
    Vector4 borders;  // left, bottom, right, top
};
State state;

bool IsWide(Orientation orientation) {
    return orientation == Orientation::LandscapeLeft || orientation == Orientation::LandscapeRight;
}

}  // namespace

int Screen::Width() { return state.width; }
int Screen::Height() { return state.height; }

Rect Screen::SafeArea() {
    const Vector4& borders = state.borders;
    return {borders.x, borders.y, static_cast<float>(state.width) - borders.x - borders.z,
            static_cast<float>(state.height) - borders.y - borders.w};
}

// Players may pull a window wide or narrow themselves.
Orientation Screen::GetOrientation() {
    const bool isWide = state.width > state.height;
    if (isWide == IsWide(state.orientation)) return state.orientation;
    return isWide ? Orientation::LandscapeLeft : Orientation::Portrait;
}

// A window that the player has made wide stays so: only what was turned here is turned back.
void Screen::SetOrientation(Orientation orientation) {
    const bool isWide = IsWide(GetOrientation()), wantsWide = IsWide(orientation);
    state.orientation = orientation;
    if (isWide == wantsWide) {
        state.isTurned = state.isTurned && isWide;
    } else if (wantsWide || state.isTurned) {
        if (Window::Turn()) state.isTurned = wantsWide;
    }
}

std::vector<int> Screen::RefreshRates() {
    std::vector<int> rates;
    if (Window::IsHeadless()) return rates;
    for (int i = 0; i < SDL_GetNumDisplayModes(0); ++i) {
        SDL_DisplayMode mode;
        if (SDL_GetDisplayMode(0, i, &mode) == 0) rates.push_back(mode.refresh_rate);
    }
    return rates;
}

void Screen::SetFrameRate(int frames) { state.frameRate = frames; }
int Screen::FrameRate() { return state.frameRate; }

void Screen::SimulateDevice(float left, float bottom, float right, float top) {
    state.isPhone = true;
    state.borders = {left, bottom, right, top};
}

bool Screen::IsPhone() { return state.isPhone; }

void Screen::Reset(int width, int height) { state = {.width = width, .height = height}; }

void Screen::SetSize(int width, int height) {
    state.width = width;
    state.height = height;
}

DESCRIBE_ENUM(Orientation, MEMBERS(Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight))

}  // namespace engine
