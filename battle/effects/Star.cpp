#include "battle/effects/Star.h"

#include "engine/objects/Describe.h"
#include "engine/physics/Collider.h"

namespace game {

void Star::OnTriggerEnter(Collider& other) {
    if (other.object().tag != "Player") return;
    if (collectedEffect) {
        Object& effect = Instantiate(collectedEffect->Root(), nullptr, object().WorldPosition());
        effect.rotation = {-90, 0, 0};
        effect.Destroy(3);
    }
    object().Destroy();
}

DESCRIBE(Star, BASE(Component) FIELDS(collectedEffect))

}  // namespace game
