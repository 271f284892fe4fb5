#pragma once

#include <array>
#include <cstddef>

namespace engine {

// Tells which moment of the sound device's clock the player hears now, in seconds. The device reports it only when it
// has mixed another piece, about every 20 ms, so a report can be late but never early. Between reports this clock runs
// on with the frames. It corrects itself gradually, by the recent report that is furthest ahead, and never goes back.
// It waits for a device that stands still, as wireless headphones do while they connect.
class HeardClock {
public:
    // Once a frame, with the seconds since the last one, how far the device has mixed, and how much later that is
    // heard.
    double Advance(double seconds, double mixed, double latency);

private:
    std::array<double, 64> leads_{};  // how far each of the last reports was ahead of frames_
    std::size_t reports_ = 0;
    double frames_ = 0;  // the sum of all frame times
    double now_ = 0;
};

}  // namespace engine
