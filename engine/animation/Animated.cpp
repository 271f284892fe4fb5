#include "engine/animation/Animated.h"

#include <algorithm>
#include <vector>

#include "engine/objects/Describe.h"
#include "engine/objects/Lifecycle.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

std::vector<Animated*> active;  // disabled ones become null, and are removed after each step

}  // namespace

void Animated::OnEnable() { active.push_back(this); }
void Animated::OnDisable() { std::replace(active.begin(), active.end(), this, static_cast<Animated*>(nullptr)); }

void Animated::Step() {
    for (std::size_t i = 0, count = active.size(); i < count; ++i) {
        Animated* const each = active[i];
        if (each) Lifecycle::Try(*each, "Animate", [&] { each->Animate(Time::Delta() * each->speed); });
    }
    std::erase(active, nullptr);
}

DESCRIBE(Animated, BASE(Component) FIELDS(speed))

}  // namespace engine
