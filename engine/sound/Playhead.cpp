#include "engine/sound/Playhead.h"

#include <algorithm>
#include <cmath>

namespace engine {

void Playhead::Report(double when, double place) {
    if (reports_.empty()) place_ = place;
    if (reports_.empty() || when > reports_.back().when) reports_.push_back({when, place});
}

void Playhead::ReportEnd(double place, float speed) {
    const Mixed last = reports_.back();
    Report(last.when + (place - last.place) / speed, place);
}

void Playhead::Clear() { reports_.clear(); }

double Playhead::At(double when) {
    while (reports_.size() > 2 && reports_[1].when <= when) reports_.erase(reports_.begin());
    if (reports_.size() > 1 && when > reports_[0].when) {
        const Mixed from = reports_[0], to = reports_[1];
        place_ = std::max(place_, std::lerp(from.place, to.place, (when - from.when) / (to.when - from.when)));
    }
    return place_;
}

}  // namespace engine
