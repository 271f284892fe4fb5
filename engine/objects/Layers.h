#pragma once

#include <cstdint>
#include <string_view>

namespace engine {

// Objects stand on one of 32 named layers; cameras and touches choose which layers they see. A name is known from its
// first use on; "Default" is 0.
class Layers {
public:
    static int Index(std::string_view name);
    static std::uint32_t Mask(std::string_view names);  // "Default, Stage"; "" is every layer
};

}  // namespace engine
