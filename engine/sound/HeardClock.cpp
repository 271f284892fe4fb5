#include "engine/sound/HeardClock.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr double correction = 0.05;  // the part of the error that each frame takes away
constexpr double mostError = 0.1;    // seconds; a larger one is corrected at once
constexpr double halt = 0.1;         // what takes longer is more than a late frame or report

}  // namespace

double HeardClock::Advance(double seconds, double mixed, double latency) {
    const double expected = now_ + seconds, latest = mixed + halt;
    const bool hasHalted = seconds > halt || expected > latest;  // the game, or the device
    if (hasHalted) reports_ = 0;                                 // only the device knows how far it is
    frames_ += seconds;
    leads_[reports_++ % leads_.size()] = mixed - latency - frames_;
    const auto known = leads_.begin() + static_cast<std::ptrdiff_t>(std::min(reports_, leads_.size()));
    const double heard = frames_ + *std::max_element(leads_.begin(), known);
    const double error = heard - expected;
    now_ = std::max(now_, std::min(latest, std::abs(error) > mostError ? heard : expected + error * correction));
    return now_;
}

}  // namespace engine
