#include "engine/animation/Animated.h"

#include <algorithm>
#include <vector>

#include "engine/objects/Describe.h"
#include "engine/objects/Lifecycle.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

std::vector<Animated*> active;  // disabled ones become null, and are removed after each step

template <class Visit>
void Each(Visit visit) {
    for (std::size_t i = 0, count = active.size(); i < count; ++i) {
        Animated* const each = active[i];
        if (each) Lifecycle::Try(*each, "Animate", [&] { visit(*each); });
    }
    std::erase(active, nullptr);
}

}  // namespace

void Animated::OnEnable() { active.push_back(this); }
void Animated::OnDisable() { std::replace(active.begin(), active.end(), this, static_cast<Animated*>(nullptr)); }

void Animated::Step() {
    Each([](Animated& each) { each.Animate(Time::Delta() * each.speed); });
}

void Animated::StepOn(const Object& page) {
    Each([&](Animated& each) {
        if (each.object().IsBelow(page)) each.Animate(Time::RealDelta() * each.speed);
    });
}

DESCRIBE(Animated, BASE(Component) FIELDS(speed))

}  // namespace engine
