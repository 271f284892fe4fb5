#pragma once

#include "engine/draw/Drawable.h"
#include "engine/objects/Object.h"
#include "engine/tween/Tween.h"

namespace engine {

class Text;

// The usual tweens. Each takes the object or component that it changes, or a Ref to it.

// An object's own `position`: relative to its parent or, with a layout, to its anchors.
Tween MoveTo(Ref<Object> object, Vector3 position, float seconds);
Tween MoveY(Ref<Object> object, float y, float seconds);

Tween MoveInWorld(Ref<Object> object, Vector3 position, float seconds);
Tween MoveYInWorld(Ref<Object> object, float y, float seconds);

Tween ScaleTo(Ref<Object> object, Vector3 scale, float seconds);
Tween ScaleTo(Ref<Object> object, float scale, float seconds);

// In degrees, about the object's own axes.
Tween TurnTo(Ref<Object> object, Vector3 rotation, float seconds);  // full turns included: from 0 to 720 are two
Tween TurnBy(Ref<Object> object, Vector3 rotation, float seconds);  // from where it is

Tween Fade(Ref<Drawable> drawable, float alpha, float seconds);  // changes only how opaque it is
Tween Tint(Ref<Drawable> drawable, Color color, float seconds);

struct Shaking {
    float vibrato = 10;     // swings a second
    float randomness = 90;  // degrees by which the direction varies: with 0 it shakes along one line
    bool fadesOut = true;
};

// Shakes an object's position, rotation or scale by up to `strength` on each axis, and puts it back:
// Shake(camera, &Object::position, {0.3f, 0.3f, 0}, 0.5f).
Tween Shake(Ref<Object> object, Vector3 Object::* place, Vector3 strength, float seconds, Shaking shaking = {});

// Pushes it away by up to `by` and lets it swing until it rests where it was. With an elasticity of 0 it never swings
// to the other side.
Tween Punch(Ref<Object> object, Vector3 Object::* place, Vector3 by, float seconds, float vibrato = 10,
            float elasticity = 1);

// Shows a text letter by letter, at an even pace. The letters stand where they will be in the whole text.
Tween TypeOut(Ref<Text> label, std::string text, float seconds);

}  // namespace engine
