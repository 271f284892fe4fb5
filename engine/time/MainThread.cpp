#include "engine/time/MainThread.h"

#include <mutex>
#include <utility>
#include <vector>

#include "engine/base/Log.h"

namespace engine {
namespace {

std::mutex lock;
std::vector<std::function<void()>> posted;

std::vector<std::function<void()>> TakePosted() {
    const std::lock_guard guard(lock);
    return std::exchange(posted, {});
}

}  // namespace

void MainThread::Post(std::function<void()> action) {
    const std::lock_guard guard(lock);
    posted.push_back(std::move(action));
}

void MainThread::RunPosted() {
    for (const auto& action : TakePosted()) {
        try {
            action();
        } catch (const std::exception& error) {
            Log::Exception("A posted action ended with an error", error);
        }
    }
}

void MainThread::Reset() { TakePosted(); }

}  // namespace engine
