#include "engine/base/Random.h"

#include <limits>

namespace engine {

int Random::Range(int from, int below) {
    if (below <= from) return from;
    return std::uniform_int_distribution(from, below - 1)(Generator());
}

float Random::Range(float from, float to) {
    constexpr auto steps = std::numeric_limits<std::uint32_t>::max();
    const double share =
        static_cast<double>(std::uniform_int_distribution<std::uint32_t>(0, steps)(Generator())) / steps;
    return static_cast<float>(from + (static_cast<double>(to) - from) * share);
}

Vector3 Random::InsideUnitSphere() {
    while (true) {
        const Vector3 point(Range(-1.0f, 1.0f), Range(-1.0f, 1.0f), Range(-1.0f, 1.0f));
        if (point.x * point.x + point.y * point.y + point.z * point.z <= 1) return point;
    }
}

std::string Random::Guid() {
    std::random_device chance;
    std::string text = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
    for (char& c : text) {
        const unsigned digit = chance() % 16;
        if (c == 'x') c = "0123456789abcdef"[digit];
        if (c == 'y') c = "89ab"[digit % 4];
    }
    return text;
}

std::mt19937& Random::Generator() {
    static std::mt19937 generator{std::random_device{}()};
    return generator;
}

void Random::Seed(unsigned seed) { Generator().seed(seed); }

}  // namespace engine
