#pragma once

#include <exception>
#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Format.h"

namespace engine {

enum class LogLevel { Info, Warning, Error };

// Writes lines for the developer to the error stream. Patterns are those of Format. Any thread may call it. The same
// warning or error is written ten times, and then not before it has stayed away for a minute.
class Log {
public:
    template <class... Values>
    static void Info(std::string_view pattern, const Values&... values) {
        Write(LogLevel::Info, Fill(pattern, values...));
    }
    template <class... Values>
    static void Warning(std::string_view pattern, const Values&... values) {
        Write(LogLevel::Warning, Fill(pattern, values...));
    }
    template <class... Values>
    static void Error(std::string_view pattern, const Values&... values) {
        Write(LogLevel::Error, Fill(pattern, values...));
    }
    // An error that was caught, behind a sentence that says what it ended.
    static void Exception(std::string_view during, const std::exception& error);

    // The last 100 lines, each ended by a line break.
    static std::string Recent();

    // Called with every line, for tests; an empty function takes the listener away.
    static void Listen(std::function<void(LogLevel, std::string_view)> listener);

private:
    template <class... Values>
    static std::string Fill(std::string_view pattern, const Values&... values) {
        if constexpr (sizeof...(values) == 0) {
            return std::string(pattern);  // with nothing to fill in, braces are only braces
        } else {
            return Format(pattern, values...);
        }
    }
    static void Write(LogLevel level, std::string_view text);
};

}  // namespace engine
