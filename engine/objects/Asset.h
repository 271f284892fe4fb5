#pragma once

#include <memory>
#include <string>

#include "engine/base/Needed.h"

namespace engine {

// Content that scenes share and never copy: pictures, sounds, templates, and the game's own records. An authored
// record is a class derived from this one, described like a component and written as a file in assets/.
class Asset {
public:
    std::string name;  // the file's name without folder and ending

    virtual ~Asset() = default;
};

// A pointer to content; like a Ref, it throws when it is used without any.
template <class T>
class Shared : public std::shared_ptr<T> {
public:
    using std::shared_ptr<T>::shared_ptr;
    Shared(std::shared_ptr<T> other) noexcept : std::shared_ptr<T>(std::move(other)) {}

    T* operator->() const { return &Needed(this->get()); }
    T& operator*() const { return Needed(this->get()); }
};

}  // namespace engine
