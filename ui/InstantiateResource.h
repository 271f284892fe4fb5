#pragma once

#include <stdexcept>
#include <string_view>

#include "core/Game.h"
#include "engine/base/Format.h"
#include "engine/storage/Resources.h"

namespace game {

// A copy of a template in assets/, by the component on its root. Without such a template this throws: the game can't
// do without.
template <class T>
T& InstantiateResource(std::string_view path, Object* parent = nullptr) {
    const auto original = Resources::Load<Template>(path);
    if (!original || !original->Root().Get<T>()) {
        throw std::runtime_error(Format("There is no template \"{0}\" with the component that it is used for", path));
    }
    return *Instantiate(original->Root(), parent).Get<T>();
}

}  // namespace game
