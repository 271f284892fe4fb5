#pragma once

#include "engine/base/Needed.h"

namespace engine {

// What a search has found, or nothing: then it reads as absent, and using it throws. It is for use at once; a Ref is for
// keeping it.
template <class T>
class Found {
public:
    Found(T* thing) : thing_(thing) {}

    T* operator->() const { return &Needed(thing_); }
    T& operator*() const { return Needed(thing_); }
    operator T*() const { return thing_; }

private:
    T* thing_;
};

}  // namespace engine
