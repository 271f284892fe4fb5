#include "engine/time/Workers.h"

#include <SDL_mutex.h>
#include <SDL_thread.h>

#include <algorithm>
#include <atomic>
#include <thread>

namespace engine {
namespace {

// That of the standard library can sleep on beside a free core: some loading pages would never end.
SDL_sem* const cores = SDL_CreateSemaphore(std::max(2u, std::thread::hardware_concurrency()) - 1);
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

Workers::Core::Core() { SDL_SemWait(cores); }

Workers::Core::~Core() {
    SDL_TLSCleanup();  // such as the last error, which SDL keeps for each thread
    SDL_SemPost(cores);
    End();
}

}  // namespace engine
