/*
 * Keeps the device's reports as pairs of moment and place, and draws a line between two of them to
 * answer for the moment that is heard.
 */
#include "engine/sound/Playhead.h"

#include <algorithm>
#include <cmath>

namespace engine {

void Playhead::Restart(double place) {
    reports_.clear();
    place_ = place;
}

void Playhead::Report(double when, double place) {
    // Moments must differ, or At() would divide by zero.
    if (reports_.empty() || when > reports_.back().when) reports_.push_back({when, place});
}

void Playhead::ReportEnd(double place, float speed, double latest) {
    // From place 4 at moment 10, an end at 5 with speed 2 is reached at 10.5.
    if (!reports_.empty()) latest = std::min(latest, reports_.back().when + (place - reports_.back().place) / speed);
    Report(latest, place);
}

double Playhead::At(double when) {
    while (reports_.size() > 2 && reports_[1].when <= when) reports_.erase(reports_.begin());
    if (reports_.empty() || when < reports_[0].when) return place_;
    double place = reports_[0].place;
    if (reports_.size() > 1) {
        const Mixed from = reports_[0], to = reports_[1];
        // Past the last report the factor exceeds 1, which carries the line on.
        place = std::lerp(from.place, to.place, (when - from.when) / (to.when - from.when));
    }
    return place_ = std::max(place_, place);
}

}  // namespace engine
