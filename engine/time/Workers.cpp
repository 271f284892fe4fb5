#include "engine/time/Workers.h"

#include <SDL_thread.h>

#include <algorithm>
#include <atomic>
#include <semaphore>
#include <thread>

namespace engine {
namespace {

std::counting_semaphore cores(std::max(1, static_cast<int>(std::thread::hardware_concurrency()) - 1));
std::atomic<int> started = 0;

}  // namespace

void Workers::Expect() { ++started; }
void Workers::End() {
    --started;
    started.notify_all();
}

bool Workers::AreBusy() { return started > 0; }

void Workers::Finish() {
    while (const int count = started) started.wait(count);
}

Workers::Core::Core() { cores.acquire(); }

Workers::Core::~Core() {
    SDL_TLSCleanup();  // such as the last error, which SDL keeps for each thread
    cores.release();
    End();
}

}  // namespace engine
