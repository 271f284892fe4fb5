#pragma once

#include <string>

#include "core/Game.h"

namespace game {

// Lines that the panels of the result scene share, in the player's language.
class ResultTexts {
public:
    static std::string Difficulty();  // of the play, which may have another one than the menus
    static std::string Score(int score, int best);
    static std::string StoryScore(int score, int best);  // of all songs so far
};

}  // namespace game
