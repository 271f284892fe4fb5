#pragma once

#include <array>
#include <cstddef>

namespace engine {

// The moment that the ear has reached, on the clock of the sound device, in seconds. The device tells it only whenever
// it has mixed a bit more, some twenty milliseconds apart, so what it tells may be late but never early. The clock runs
// on with the frames, leans towards the one of the last reports that is farthest ahead, and never goes back.
class HeardClock {
public:
    double Advance(double seconds, double reported);  // once a frame

private:
    std::array<double, 64> leads_{};  // of the last reports, ahead of the frames' own time
    std::size_t reports_ = 0;
    double frames_ = 0;
    double now_ = 0;
};

}  // namespace engine
