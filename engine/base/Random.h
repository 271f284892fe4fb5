#pragma once

#include <random>
#include <string>

#include "engine/base/Math.h"

namespace engine {

// Random numbers, from one generator for the whole game. The same seed gives the same numbers again.
class Random {
public:
    static int Range(int from, int below);     // `below` itself is never drawn; an empty range gives `from`
    static float Range(float from, float to);  // both ends included
    static float Value() { return Range(0.0f, 1.0f); }
    static Vector3 InsideUnitSphere();

    // A new version-4 UUID, like "3f0c9a52-7d1e-4b8a-9c55-0e6f2d417b3a": a new one each time, whatever the seed.
    static std::string Guid();

    static std::mt19937& Generator();
    static void Seed(unsigned seed);
};

}  // namespace engine
