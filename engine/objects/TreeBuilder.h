#pragma once

#include <memory>
#include <string>

#include "engine/objects/Object.h"

namespace engine {

// Builds trees of objects outside of any scene: no handler runs until the finished tree is placed in one.
class TreeBuilder {
public:
    static std::unique_ptr<Object> New(std::string name);
    static Object& NewBelow(Object& parent, std::string name);
    static void Replace(Component& old, Component& newest);  // `newest` was added last, and takes the place of `old`
    static Object& Place(std::unique_ptr<Object> tree, Object* parent);  // without a parent, in the open scene
    static void MakeSceneRoot(Object& object);  // activates it; objects directly below it have no Parent()
};

}  // namespace engine
