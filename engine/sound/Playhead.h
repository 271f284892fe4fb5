#pragma once

#include <vector>

namespace engine {

// The place of a clip that is heard. The device mixes ahead of the ear, so each of its reports is kept until the ear
// gets there: a new speed then counts from the moment at which it is heard.
class Playhead {
public:
    void Restart(double place);  // stands there until it is heard to go on

    // What the device has mixed: this place of the clip at this moment of its clock. Both only grow.
    void Report(double when, double place);
    void ReportEnd(double place, float speed, double latest);  // reached sometime since the last report

    double At(double when);  // moments only grow, too; past the last report it goes on at the same speed

private:
    struct Mixed {
        double when, place;
    };
    std::vector<Mixed> reports_;  // the two around the ear, and all those ahead
    double place_ = 0;            // heard last
};

}  // namespace engine
