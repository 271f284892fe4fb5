#pragma once

#include <span>
#include <string_view>

namespace engine {

// How finely the game is drawn, for devices that are too slow for all of it.
class Quality {
public:
    static std::span<const std::string_view> Names();  // from the lowest level to the highest, which is the default
    static int Level();
    static void SetLevel(int level);

    static float Share();          // of the particles that start, and of the sharpness of pictures loaded from now on
    static bool HasSmoothEdges();  // at all levels but the lowest
};

}  // namespace engine
