#pragma once

#include <vector>

namespace engine {

// Tells which second of a clip is heard. The device mixes a sound some time before it is heard, so its reports are kept
// until then: a change of speed counts from the moment at which it is heard.
class Playhead {
public:
    void Restart(double place);  // stands there until the first report is heard

    // The device has mixed the clip up to `place` at the moment `when` of its clock. Both only grow.
    void Report(double when, double place);
    void ReportEnd(double place, float speed, double latest);  // the end was reached at `latest` or earlier

    double At(double when);  // ask for growing moments only; after the last report it goes on at the same speed

private:
    struct Mixed {
        double when, place;
    };
    std::vector<Mixed> reports_;  // the two around what is heard, and all later ones
    double place_ = 0;            // the last answer
};

}  // namespace engine
