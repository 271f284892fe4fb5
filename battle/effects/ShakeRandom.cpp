#include "battle/effects/ShakeRandom.h"

#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"

namespace game {

void ShakeRandom::OnStart() {
    Sequence()
        .Wait(Random::Range(minTime, maxTime))
        .Append(Shake(object(), &Object::rotation, strengthRotate, timeShake))
        .Repeat(1000)
        .Id(*this);
}

void ShakeRandom::OnDestroy() { Tweens::Kill(*this); }

DESCRIBE(ShakeRandom, BASE(Component) FIELDS(minTime, maxTime, timeShake, strengthRotate))

}  // namespace game
