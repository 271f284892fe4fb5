#pragma once

#include <string>

#include "content/loading/ObjectSource.h"

namespace game {

// What comes with the game.
class ResourcesSource : public IObjectSource {
public:
    const std::string path;

    explicit ResourcesSource(std::string p) : path(std::move(p)) {}
    using IObjectSource::Load;
    Routine Load(ObjectKind kind) const override;
};

}  // namespace game
