#include "engine/time/Time.h"

#include <algorithm>

namespace engine {
namespace {

constexpr float fixedStep = 0.02f;
constexpr double mostFixedTime = 0.25;  // of one frame; more would make the next frame late, too

struct Clock {
    double now = 0, realNow = 0, sceneLoad = 0;
    double fixedTime = 0;  // for which fixed steps are still to be made
    float delta = 0, realDelta = 0, scale = 1;
    int frame = 0;
};
Clock clock;

}  // namespace

float Time::Delta() { return clock.delta; }
float Time::RealDelta() { return clock.realDelta; }
double Time::Now() { return clock.now; }
double Time::RealNow() { return clock.realNow; }
double Time::SinceSceneLoad() { return clock.now - clock.sceneLoad; }
int Time::Frame() { return clock.frame; }
float Time::Scale() { return clock.scale; }
void Time::SetScale(float scale) { clock.scale = std::max(scale, 0.0f); }
float Time::FixedStep() { return fixedStep; }

void Time::Reset() { clock = {}; }

void Time::Advance(float seconds) {
    clock.realDelta = std::max(seconds, 0.0f);
    clock.delta = clock.realDelta * clock.scale;
    clock.now += clock.delta;
    clock.realNow += clock.realDelta;
    clock.fixedTime = std::min(clock.fixedTime + clock.delta, mostFixedTime);
    ++clock.frame;
}

void Time::Halt(float seconds) {
    clock.realDelta = seconds;
    clock.realNow += seconds;
}

bool Time::TakeFixedStep() {
    if (clock.fixedTime < fixedStep) return false;
    clock.fixedTime -= fixedStep;
    return true;
}

void Time::SceneLoaded() { clock.sceneLoad = clock.now; }

}  // namespace engine
