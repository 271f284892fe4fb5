#pragma once

#include <memory>

#include "engine/objects/Asset.h"
#include "engine/objects/Object.h"

namespace engine {

// An object with everything below it, read from a file in assets/. Instantiate(note->Root()) makes a copy.
class Template : public Asset {
public:
    Object& Root() const { return *root_; }  // never active itself

private:
    friend class AssetStore;
    std::unique_ptr<Object> root_;
};

}  // namespace engine
