#pragma once

#include <fstream>
#include <sstream>

#include "tests/engine/World.h"

// A little singer of our own: her picture and her moves.
inline World::Files LumiFiles() {
    const auto folder = std::filesystem::path(__FILE__).parent_path();
    World::Files files;
    for (const std::string path : {"lumi/lumi.svg", "lumi/moves.xml"}) {
        std::ostringstream text;
        text << std::ifstream(folder / path).rdbuf();
        files.emplace_back(path, text.str());
    }
    return files;
}
