#pragma once

#include <algorithm>
#include <vector>

#include "core/Game.h"
#include "engine/base/Random.h"

namespace game {

class RandomUtils {
public:
    // So many different elements, in random order; all of them when there are fewer.
    template <class T>
    static std::vector<T> PickRandom(std::vector<T> source, int count, std::mt19937& generator = Random::Generator()) {
        Shuffle(source, generator);
        source.resize(std::min<std::size_t>(std::max(count, 0), source.size()));
        return source;
    }

    template <class T>
    static void Shuffle(std::vector<T>& list, std::mt19937& generator = Random::Generator()) {
        std::shuffle(list.begin(), list.end(), generator);
    }
};

}  // namespace game
