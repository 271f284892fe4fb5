#pragma once

#include <chrono>

namespace engine {

// For long work that is done in parts, a few milliseconds in each frame.
class TimeLimit {
public:
    explicit TimeLimit(float seconds) : seconds_(seconds) {}
    bool IsReached() const { return Clock::now() - start_ >= seconds_; }

private:
    using Clock = std::chrono::steady_clock;
    // Not the moment of its end: clocks count from when the device was switched on, and a float can't tell milliseconds
    // apart there after some hours.
    Clock::time_point start_ = Clock::now();
    std::chrono::duration<float> seconds_;
};

}  // namespace engine
