#pragma once

#include <string>
#include <string_view>

#include "content/loading/ObjectSource.h"

namespace game {

// What comes with the game.
class ResourcesSource : public IObjectSource {
public:
    const std::string path;

    explicit ResourcesSource(std::string p) : path(std::move(p)) {}
    using IObjectSource::Load;
    Routine Load(ObjectKind kind) const override;

    static bool IsSafeFolder(std::string_view folder);  // whether it lies in assets/: its name may come from outside
};

}  // namespace game
