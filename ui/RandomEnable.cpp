/*
 * Draws one object from a list and switches it on. RandomEnable first switches the others off and
 * can hold the drawn one back for its own delay, while RadomParticles draws once on creation and
 * touches nothing else.
 */
#include "ui/RandomEnable.h"

#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "engine/tween/Tween.h"

namespace game {
namespace {

// None of an empty list.
Object* DrawOne(const std::vector<Ref<Object>>& objects) {
    const auto index = static_cast<std::size_t>(Random::Range(0, static_cast<int>(objects.size())));
    return objects.empty() ? nullptr : objects[index].Get();
}

// The drawn object is left as it is, so one that is already active doesn't go off and on; empty
// references are passed over.
void HideOthers(const std::vector<Ref<Object>>& objects, const Object* shown) {
    for (const Ref<Object>& each : objects) {
        if (each && each != shown) each->SetActive(false);
    }
}

}  // namespace

void RandomEnable::RandomEnableObject() {
    Object* chosen = DrawOne(objects);
    HideOthers(objects, chosen);
    if (chosen) chosen->SetActive(true);
}

void RandomEnable::RandomEnableObjectDelay() {
    const Ref<Object> chosen = DrawOne(objects);
    HideOthers(objects, chosen.Get());
    // The place in the list picks the delay: with delays {0.5, 1} the third object has index 2,
    // past the end, and waits 0 seconds.
    const auto index = static_cast<std::size_t>(std::ranges::find(objects, chosen) - objects.begin());
    Sequence().Wait(index < timeDelays.size() ? timeDelays[index] : 0).Call(*this, [chosen] {
        if (chosen) chosen->SetActive(true);
    });
}

void RadomParticles::OnCreate() {
    if (Object* chosen = DrawOne(gos)) chosen->SetActive(true);
}

DESCRIBE(RandomEnable,
         BASE(Component) FIELDS(objects, timeDelays) HANDLERS(RandomEnableObject, RandomEnableObjectDelay))
DESCRIBE(RadomParticles, BASE(Component) FIELDS(gos))

}  // namespace game
