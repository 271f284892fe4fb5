#include "engine/base/Needed.h"

#include <stdexcept>
#include <string>

namespace engine {

// "T &engine::Needed(T *) [T = const game::Character]": there is no Character.
void ThrowMissing(std::string_view function) {
    std::string_view name = function.substr(0, function.rfind(']'));
    name.remove_prefix(name.find_last_of(" :") + 1);
    throw std::logic_error("there is no " + std::string(name));
}

}  // namespace engine
