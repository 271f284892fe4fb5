#pragma once

#include <ctime>

// Seconds that this thread has worked so far. Those in which it waited, or others had the core, don't count.
inline double BusyTime() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}
