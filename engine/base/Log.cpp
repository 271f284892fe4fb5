#include "engine/base/Log.h"

#include <cstdio>
#include <deque>
#include <mutex>
#include <unordered_map>

namespace engine {
namespace {

constexpr std::size_t mostRecent = 100;
constexpr int mostRepeated = 10;  // what goes wrong in each frame would fill the log, and hide the rest

std::deque<std::string> recent;
std::unordered_map<std::string, int> problems;  // and how often each has come up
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
    problems.clear();
}

void Log::Write(LogLevel level, std::string_view text) {
    const std::lock_guard guard(lock);
    const int repeated = level == LogLevel::Info ? 0 : ++problems[std::string(text)];
    if (repeated > mostRepeated) return;
    constexpr const char* marks[] = {"", "warning: ", "error: "};
    const std::string& line = recent.emplace_back(marks[static_cast<int>(level)])
                                  .append(text)
                                  .append(repeated == mostRepeated ? " (again and again)\n" : "\n");
    std::fputs(line.c_str(), stderr);
    if (recent.size() > mostRecent) recent.pop_front();
    if (listening) listening(level, text);
}

}  // namespace engine
