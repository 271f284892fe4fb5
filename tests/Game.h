#pragma once

#include "tests/engine/World.h"

namespace engine {
class Button;
}

// The songs whose sounds are in assets/Level, for one test each: the cores share them.
std::vector<std::string> Songs();

// Puts back what the game keeps in statics, which outlive an engine.
void ResetGame();

// From now on, an advert that earns something ends like this, such as "Earn" or "Close". With "None", there is none.
void PrepareAdverts(const std::string& ending);

// Among those that are shown, the first one of this name; null without one.
engine::Button* FindButton(std::string_view name);

// A World in which the game starts afresh.
class Game : public World {
public:
    explicit Game(const Files& files = {}, Assets assets = Assets::OfTheTest) : World(files, assets) { ResetGame(); }
};
