#pragma once

#include <limits>
#include <span>
#include <string>

#include "core/Game.h"
#include "engine/Engine.h"

namespace game {

// The options with which the program was started.
struct CommandLine {
    EngineOptions engine;
    std::string scene;                                       // instead of the first one
    std::string song;                                        // to play at once, by its id
    std::string touches;                                     // a file, as TouchScript.h describes it
    std::string screenshot;                                  // a PNG file, for the last frame
    float seconds = std::numeric_limits<float>::infinity();  // until it quits by itself
    bool help = false;

    static CommandLine Read(std::span<char* const> arguments);  // throws std::invalid_argument with one sentence
    static const char* const options;                           // the list that --help shows
};

}  // namespace game
