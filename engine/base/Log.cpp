#include "engine/base/Log.h"

#include <cstdio>
#include <mutex>

namespace engine {
namespace {

std::function<void(LogLevel, std::string_view)> listening;
std::recursive_mutex lock;  // lines come from every thread, and a listener may log itself

}  // namespace

void Log::Exception(std::string_view during, const std::exception& error) { Error("{0}: {1}", during, error.what()); }

void Log::Listen(std::function<void(LogLevel, std::string_view)> listener) {
    const std::lock_guard guard(lock);
    listening = std::move(listener);
}

void Log::Write(LogLevel level, std::string_view text) {
    const std::lock_guard guard(lock);
    constexpr const char* marks[] = {"", "warning: ", "error: "};
    std::fprintf(stderr, "%s%.*s\n", marks[static_cast<int>(level)], static_cast<int>(text.size()), text.data());
    if (listening) listening(level, text);
}

}  // namespace engine
