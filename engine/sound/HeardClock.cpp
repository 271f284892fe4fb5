#include "engine/sound/HeardClock.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr double correction = 0.05;  // the part of the error that each frame takes away
constexpr double mostError = 0.1;    // seconds; a larger one is corrected at once
constexpr double longFrame = 0.1;

}  // namespace

double HeardClock::Advance(double seconds, double reported) {
    if (seconds > longFrame) reports_ = 0;  // after a halt only the device knows whether it went on meanwhile
    frames_ += seconds;
    leads_[reports_++ % leads_.size()] = reported - frames_;
    const auto known = leads_.begin() + static_cast<std::ptrdiff_t>(std::min(reports_, leads_.size()));
    const double heard = frames_ + *std::max_element(leads_.begin(), known);
    const double expected = now_ + seconds;
    const double error = heard - expected;
    now_ = std::max(now_, std::abs(error) > mostError ? heard : expected + error * correction);
    return now_;
}

}  // namespace engine
