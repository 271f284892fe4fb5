#pragma once

#include <functional>
#include <ranges>
#include <string>
#include <string_view>
#include <utility>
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

// Those of them that have an interface:
//
//     for (IResultFilter& filter : PresentAs<IResultFilter>(filters)) …
template <class Interface, class T>
auto PresentAs(const std::vector<Shared<T>>& entries) {
    return entries |
           std::views::transform([](const Shared<T>& entry) { return dynamic_cast<Interface*>(entry.get()); }) |
           std::views::filter([](Interface* entry) { return entry != nullptr; }) |
           std::views::transform([](Interface* entry) -> Interface& { return *entry; });
}

// What each entry tells, as one text:
//
//     JoinTexts(Present(filters), "\n", &BaseAchievementFilter::Description)
template <class Entries, class Tell>
std::string JoinTexts(Entries&& entries, std::string_view separator, Tell tell) {
    std::string joined;
    for (std::string_view between; auto& entry : entries) {
        joined.append(std::exchange(between, separator)).append(std::invoke(tell, entry));
    }
    return joined;
}

}  // namespace game
