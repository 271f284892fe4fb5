#pragma once

#include "tests/engine/World.h"

// The bytes of a bundle with the stage, the music and the charts of a song that comes with the game, under another id,
// as tools/copy and build/pack make it: nothing in it leads back to the game's own files.
std::string BundleOfCopy(const std::string& song, const std::string& newId, const World::Files& more = {});
