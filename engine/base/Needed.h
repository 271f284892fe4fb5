#pragma once

#include <string_view>

namespace engine {

[[noreturn]] void ThrowMissing(std::string_view function);  // its name says what it was to find

// What the pointer points to. Without anything it throws, and whatever has asked is logged and left out: a stage may
// lack any part that its components rely on, and the song goes on.
template <class T>
T& Needed(T* thing) {
    if (thing) [[likely]]
        return *thing;
    ThrowMissing(__PRETTY_FUNCTION__);
}

}  // namespace engine
