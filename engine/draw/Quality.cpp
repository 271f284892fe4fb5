#include "engine/draw/Quality.h"

#include <algorithm>
#include <array>

namespace engine {
namespace {

constexpr std::array<std::string_view, 3> names{"Low", "Medium", "High"};
constexpr std::array<float, 3> shares{0.5f, 0.75f, 1};
constexpr int highest = 2;

int level = highest;

}  // namespace

std::span<const std::string_view> Quality::Names() { return names; }
int Quality::Level() { return level; }
void Quality::SetLevel(int wanted) { level = std::clamp(wanted, 0, highest); }
float Quality::Share() { return shares[static_cast<std::size_t>(level)]; }
bool Quality::HasSmoothEdges() { return level > 0; }

}  // namespace engine
