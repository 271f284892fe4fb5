#pragma once

#include <memory>
#include <string>

namespace engine {

// Content that scenes share and never copy: pictures, sounds, templates, and the game's own records. An authored
// record is a class derived from this one, described like a component and written as a file in assets/.
class Asset {
public:
    std::string name;  // the file's name without folder and ending

    virtual ~Asset() = default;
};

template <class T>
using Shared = std::shared_ptr<T>;

}  // namespace engine
