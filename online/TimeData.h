#pragma once

namespace game {

// A day, as a time service tells it.
struct TimeData {
    int year = 0;
    int month = 0;
    int day = 0;
};

}  // namespace game
