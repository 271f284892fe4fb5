#pragma once

#include <ranges>
#include <vector>

#include "engine/objects/Asset.h"

namespace game {

// The entries of an authored list that are there. A name that doesn't exist leaves an empty slot; the log has told it.
//
//     for (BaseAchievementFilter& filter : Present(filters)) …
template <class T>
auto Present(const std::vector<Shared<T>>& entries) {
    return entries | std::views::filter([](const Shared<T>& entry) { return entry != nullptr; }) |
           std::views::transform([](const Shared<T>& entry) -> T& { return *entry; });
}

}  // namespace game
