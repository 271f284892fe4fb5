#include "engine/tween/Ease.h"

#include "engine/objects/Describe.h"

namespace engine {

float Eased(Ease ease, float progress) {
    const float left = 1 - progress;
    switch (ease) {
        case Ease::Linear:
            return progress;
        case Ease::In:
            return progress * progress;
        case Ease::Out:
            return 1 - left * left;
        case Ease::InOut:
            return progress < 0.5f ? 2 * progress * progress : 1 - 2 * left * left;
        case Ease::Overshoot:
            return 1 - left * left * (2.7f * left - 1.7f);
        case Ease::Hold:
            return progress < 1 ? 0.0f : 1.0f;
    }
    return progress;
}

DESCRIBE_ENUM(Ease, MEMBERS(Linear, In, Out, InOut, Overshoot, Hold))

}  // namespace engine
