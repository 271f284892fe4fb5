#include "engine/objects/Layers.h"

#include <algorithm>
#include <string>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace engine {

int Layers::Index(std::string_view name) {
    static std::vector<std::string> names{"Default"};
    const auto found = std::find(names.begin(), names.end(), name);
    if (found != names.end()) return static_cast<int>(found - names.begin());
    if (names.size() == 32) {
        Log::Error("There is no room for the layer \"{0}\": 32 have names", name);
        return 0;
    }
    names.emplace_back(name);
    return static_cast<int>(names.size()) - 1;
}

std::uint32_t Layers::Mask(std::string_view names) {
    if (names.empty()) return ~0u;
    std::uint32_t mask = 0;
    while (!names.empty()) {
        const std::size_t comma = std::min(names.find(','), names.size());
        mask |= 1u << Index(Trimmed(names.substr(0, comma)));
        names.remove_prefix(std::min(comma + 1, names.size()));
    }
    return mask;
}

}  // namespace engine
