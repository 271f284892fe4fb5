#include "engine/objects/TreeBuilder.h"

#include <algorithm>
#include <utility>

#include "engine/objects/Lifecycle.h"
#include "engine/objects/Nesting.h"
#include "engine/scenes/Scenes.h"

namespace engine {

std::unique_ptr<Object> TreeBuilder::New(std::string name) {
    auto object = std::unique_ptr<Object>(new Object);
    object->name = std::move(name);
    return object;
}

Object& TreeBuilder::NewBelow(Object& parent, std::string name) {
    parent.Adopt(New(std::move(name)));
    return *parent.children_.back();
}

void TreeBuilder::Replace(Component& old, Component& newest) {
    auto& all = newest.object().components_;
    std::swap(*std::ranges::find(all, &old, &std::unique_ptr<Component>::get), all.back());
    all.pop_back();
}

Object& TreeBuilder::Place(std::unique_ptr<Object> tree, Object* parent) {
    const Nesting nesting;
    Object& placed = *tree;
    (parent ? *parent : Scenes::ActiveRoot()).Adopt(std::move(tree));
    Lifecycle::Refresh(placed);
    return placed;
}

void TreeBuilder::MakeSceneRoot(Object& object) {
    object.isSceneRoot_ = true;
    Lifecycle::Refresh(object);
}

}  // namespace engine
