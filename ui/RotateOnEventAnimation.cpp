/*
 * Turns an object as the text of an animation event says. Both handlers hand the text to Rotate
 * with a starting rotation, zero or the present one in the world, to which the angles are added.
 */
#include "ui/RotateOnEventAnimation.h"

#include "core/text/FormatUtil.h"
#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"

namespace game {
namespace {

Vector3 WorldRotation(const Object& object) {
    Vector3 position, rotation, scale;
    TakeApart(object.ToWorld(), position, rotation, scale);
    // Negative angles become their equals on the positive side: -90 turns into 270, so a further
    // 90 aims at 360.
    for (int axis = 0; axis < 3; ++axis) {
        if (rotation[axis] < 0) rotation[axis] += 360;
    }
    return rotation;
}

}  // namespace

void RotateOnEventAnimation::RotateObject(std::string_view text) { Rotate(text, {0, 0, 0}); }
void RotateOnEventAnimation::RotateObjectByValue(std::string_view text) { Rotate(text, WorldRotation(object())); }

void RotateOnEventAnimation::Rotate(std::string_view text, Vector3 from) {
    const auto parts = Split(text, ':');
    if (parts.size() != 3) return;
    const auto angles = FormatUtil::ParseNumbers<3>(parts[0], ',');
    const auto seconds = ParseNumber<float>(parts[1]);
    const auto times = ParseNumber<int>(parts[2]);
    // A text that fails these checks returns before the Kill, so a turn under way goes on.
    if (!angles || !seconds || !times) return;

    const auto [x, y, z] = *angles;
    // A turn repeated for ever would otherwise go on beside the new one.
    Tweens::Kill(object());
    Tween turn = TurnTo(object(), from + Vector3(x, y, z), *seconds);
    turn.Then(*this, [this] {
        if (logicTrigger_) logicTrigger_->Trigger();
    });
    Sequence().Append(turn).Repeat(*times);
}

DESCRIBE(RotateOnEventAnimation, BASE(Component) HANDLERS(SetLogicTrigger, RotateObject, RotateObjectByValue))

}  // namespace game
