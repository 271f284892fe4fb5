#pragma once

#include <typeinfo>

namespace engine {

const TypeInfo& TypeInfoOf(const std::type_info& type);

template <class T>
T& Object::Add() {
    return static_cast<T&>(Add(TypeInfoOf(typeid(T))));
}

template <class T>
Found<T> Object::Get() const {
    for (const auto& component : components_) {
        if (auto* found = dynamic_cast<T*>(component.get())) return found;
    }
    return nullptr;
}

template <class T>
T& Object::GetOrAdd() {
    T* found = Get<T>();
    return found ? *found : Add<T>();
}

template <class T>
Found<T> Object::GetInParents() const {
    for (const Object* object = this; object; object = object->Parent()) {
        if (T* found = object->Get<T>()) return found;
    }
    return nullptr;
}

template <class T>
Found<T> Object::GetInChildren(Search search) const {
    if (search == Search::Active && !activeInHierarchy_) return nullptr;
    if (T* found = Get<T>()) return found;
    for (const auto& child : children_) {
        if (T* found = child->GetInChildren<T>(search)) return found;
    }
    return nullptr;
}

template <class T>
std::vector<T*> Object::GetAllInChildren(Search search) const {
    std::vector<T*> found;
    const auto collect = [&](const auto& self, const Object& object) -> void {
        if (search == Search::Active && !object.activeInHierarchy_) return;
        for (const auto& component : object.components_) {
            if (auto* match = dynamic_cast<T*>(component.get())) found.push_back(match);
        }
        for (const auto& child : object.children_) self(self, *child);
    };
    collect(collect, *this);
    return found;
}

template <class T>
T& Instantiate(const T& original, Object* parent) {
    const auto& siblings = original.object().Components();
    std::size_t index = 0;
    while (siblings[index].get() != &original) ++index;
    return static_cast<T&>(*Instantiate(original.object(), parent).Components()[index]);
}

}  // namespace engine
