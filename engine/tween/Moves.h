#pragma once

#include "engine/draw/Drawable.h"
#include "engine/objects/Object.h"
#include "engine/tween/Tween.h"

namespace engine {

class Text;

// The usual tweens, by their names. They take a reference as well as the thing itself.

// An object's own `position`: relative to its parent or, with a layout, to its anchors.
Tween MoveTo(Ref<Object> object, Vector3 position, float seconds);
Tween MoveX(Ref<Object> object, float x, float seconds);
Tween MoveY(Ref<Object> object, float y, float seconds);

Tween MoveInWorld(Ref<Object> object, Vector3 position, float seconds);
Tween MoveXInWorld(Ref<Object> object, float x, float seconds);
Tween MoveYInWorld(Ref<Object> object, float y, float seconds);

Tween ScaleTo(Ref<Object> object, Vector3 scale, float seconds);
Tween ScaleTo(Ref<Object> object, float scale, float seconds);

// In degrees, about the object's own axes.
Tween RotateTo(Ref<Object> object, Vector3 rotation, float seconds);  // the short way round
Tween TurnTo(Ref<Object> object, Vector3 rotation, float seconds);    // through all that lies between: 720 is two turns
Tween TurnBy(Ref<Object> object, Vector3 rotation, float seconds);    // on from where it is

Tween Fade(Ref<Drawable> drawable, float alpha, float seconds);  // keeps its other colours
Tween Tint(Ref<Drawable> drawable, Color color, float seconds);

struct Shaking {
    float vibrato = 10;     // swings a second
    float randomness = 90;  // degrees by which a swing misses the way back: 0 shakes along one line
    bool fadesOut = true;
};

// An object's position, rotation or scale, by up to `strength` along each axis, and back to where it was:
// Shake(camera, &Object::position, {0.3f, 0.3f, 0}, 0.5f).
Tween Shake(Ref<Object> object, Vector3 Object::* place, Vector3 strength, float seconds, Shaking shaking = {});

// Knocked by that much, it swings back; with an elasticity of 0 never to the other side.
Tween Punch(Ref<Object> object, Vector3 Object::* place, Vector3 by, float seconds, float vibrato = 10,
            float elasticity = 1);

// Writes a text letter by letter, all at the same pace, and each where it will stay.
Tween TypeOut(Ref<Text> label, std::string text, float seconds);

}  // namespace engine
