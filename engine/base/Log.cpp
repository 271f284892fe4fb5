/*
 * Writes log lines to the error stream, keeps the latest for Recent and hands them to a listener.
 * Everything goes through Write, which asks Count how often a warning or error has come and drops
 * it once it repeats too much. One lock guards the lines, the counts and the listener.
 */
#include "engine/base/Log.h"

#include <chrono>
#include <cstdio>
#include <deque>
#include <mutex>
#include <unordered_map>

namespace engine {
namespace {

constexpr std::size_t mostRecent = 100;
constexpr int mostRepeated = 10;          // what goes wrong in each frame would fill the log, and hide the rest
constexpr std::chrono::minutes pause{1};  // after which it is news again

struct Problem {
    int times = 0;
    std::chrono::steady_clock::time_point last;
};

std::deque<std::string> recent;
std::unordered_map<std::string, Problem> problems;  // of the last minute
std::function<void(LogLevel, std::string_view)> listening;
std::recursive_mutex lock;  // lines come from every thread, and a listener may log itself

// Needs the lock held by the caller. Dropped lines count too and renew the time, so a problem that
// keeps coming stays quiet until it has paused for over a minute.
int Count(std::string_view problem) {
    const auto now = std::chrono::steady_clock::now();
    std::erase_if(problems, [&](const auto& each) { return now - each.second.last > pause; });
    Problem& known = problems[std::string(problem)];
    known.last = now;
    return ++known.times;
}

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
    // A new listener hears problems that had already gone quiet.
    problems.clear();
}

void Log::Write(LogLevel level, std::string_view text) {
    const std::lock_guard guard(lock);
    const int repeated = level == LogLevel::Info ? 0 : Count(text);
    if (repeated > mostRepeated) return;
    // In the order of LogLevel, which is the index.
    constexpr const char* marks[] = {"", "warning: ", "error: "};
    const std::string& line = recent.emplace_back(marks[static_cast<int>(level)])
                                  .append(text)
                                  .append(repeated == mostRepeated ? " (again and again)\n" : "\n");
    std::fputs(line.c_str(), stderr);
    if (recent.size() > mostRecent) recent.pop_front();
    // Comes last because the listener may log and so enter Write again. It gets the text without
    // mark or line break.
    if (listening) listening(level, text);
}

}  // namespace engine
