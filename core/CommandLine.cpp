#include "core/CommandLine.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <stdexcept>

#include "engine/base/Format.h"

namespace game {

const char* const CommandLine::options = R"(./run starts the game. It can be told:
  --scene NAME          to open this scene of assets/scenes first
  --song ID             to play this song of assets/catalogue/SongData.xml at once
  --size WIDTHxHEIGHT   how large the window is, in pixels; 720x1280 otherwise
  --headless            to run without window, sound card and network, as fast as it can
  --touch FILE          to play the touches of a file; engine/input/TouchScript.h shows one
  --at SECONDS          when to quit; after one second otherwise, if headless or for a screenshot
  --screenshot FILE     to leave a PNG picture of the last frame
  --data FOLDER         where the player's files are: in an empty folder, the player is new
  --help                to show this list
)";

namespace {

template <class Number>
bool ReadNumber(std::string_view text, Number& number) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size();
}

bool ReadSize(std::string_view text, int& width, int& height) {
    const std::size_t cross = text.find('x');
    return cross != std::string_view::npos && ReadNumber(text.substr(0, cross), width) &&
           ReadNumber(text.substr(cross + 1), height) && std::min(width, height) > 0 && std::max(width, height) <= 8192;
}

bool Set(CommandLine& line, std::string_view option, const std::string& value) {
    if (option == "--size") return ReadSize(value, line.engine.width, line.engine.height);
    if (option == "--at") return ReadNumber(value, line.seconds) && line.seconds >= 0;
    if (value.empty()) return false;
    if (option == "--scene") {
        line.scene = value;
    } else if (option == "--song") {
        line.song = value;
    } else if (option == "--touch") {
        line.touches = value;
    } else if (option == "--screenshot") {
        line.screenshot = value;
    } else if (option == "--data") {
        line.engine.dataFolder = value;
    } else {
        return false;
    }
    return true;
}

}  // namespace

CommandLine CommandLine::Read(std::span<char* const> arguments) {
    CommandLine line;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string_view option = arguments[i];
        if (option == "--help") {
            line.help = true;
        } else if (option == "--headless") {
            line.engine.headless = true;
        } else {
            const std::string value = i + 1 < arguments.size() ? arguments[++i] : "";
            if (Set(line, option, value)) continue;
            const std::string said = Format(value.empty() ? "{0}" : "{0} {1}", option, value);
            throw std::invalid_argument(Format("\"{0}\" makes no sense here; see --help.", said));
        }
    }
    const bool endsByItself = line.engine.headless || !line.screenshot.empty();
    if (endsByItself && std::isinf(line.seconds)) line.seconds = 1;
    return line;
}

}  // namespace game
