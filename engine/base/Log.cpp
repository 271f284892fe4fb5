#include "engine/base/Log.h"

#include <cstdio>
#include <deque>
#include <mutex>

namespace engine {
namespace {

constexpr std::size_t mostRecent = 100;

std::deque<std::string> recent;
std::function<void(LogLevel, std::string_view)> listening;
std::recursive_mutex lock;  // lines come from every thread, and a listener may log itself

}  // namespace

void Log::Exception(std::string_view during, const std::exception& error) { Error("{0}: {1}", during, error.what()); }

std::string Log::Recent() {
    const std::lock_guard guard(lock);
    std::string lines;
    for (const std::string& line : recent) lines += line;
    return lines;
}

void Log::Listen(std::function<void(LogLevel, std::string_view)> listener) {
    const std::lock_guard guard(lock);
    listening = std::move(listener);
}

void Log::Write(LogLevel level, std::string_view text) {
    const std::lock_guard guard(lock);
    constexpr const char* marks[] = {"", "warning: ", "error: "};
    const std::string& line = recent.emplace_back(marks[static_cast<int>(level)]).append(text).append("\n");
    std::fputs(line.c_str(), stderr);
    if (recent.size() > mostRecent) recent.pop_front();
    if (listening) listening(level, text);
}

}  // namespace engine
