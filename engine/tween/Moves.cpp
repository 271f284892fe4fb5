#include "engine/tween/Moves.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/constants.hpp>
#include <glm/trigonometric.hpp>

#include "engine/base/Random.h"
#include "engine/interface/Text.h"

namespace engine {
namespace {

// Along one axis of the world, or with -1 along all three.
Tween MoveAxisInWorld(const Ref<Object>& object, int axis, Vector3 to, float seconds) {
    return {object, seconds, [object, axis, to, from = std::optional<Vector3>()](float progress) mutable {
                Vector3 place = object->WorldPosition();
                if (!from) from = place;
                for (int i = 0; i < 3; ++i) {
                    if (axis == i || axis < 0) place[i] = progress == 1 ? to[i] : glm::mix((*from)[i], to[i], progress);
                }
                object->SetWorldPosition(place);
            }};
}

// Adds an offset that is 0 at the start and at the end.
template <class Offset>
Tween Swing(const Ref<Object>& object, Vector3 Object::* place, float seconds, Offset offset) {
    return Tween(object, seconds,
                 [object, place, offset, from = std::optional<Vector3>()](float progress) mutable {
                     Vector3& value = object.Get()->*place;
                     if (!from) from = value;
                     value = progress == 1 ? *from : *from + offset(progress);
                 })
        .Eased(Ease::Linear);
}

}  // namespace

Tween MoveTo(Ref<Object> object, Vector3 position, float seconds) {
    return {object, &Object::position, position, seconds};
}
Tween MoveY(Ref<Object> object, float y, float seconds) { return {object, &Object::position, &Vector3::y, y, seconds}; }

Tween MoveInWorld(Ref<Object> object, Vector3 position, float seconds) {
    return MoveAxisInWorld(object, -1, position, seconds);
}
Tween MoveYInWorld(Ref<Object> object, float y, float seconds) {
    return MoveAxisInWorld(object, 1, {0, y, 0}, seconds);
}

Tween ScaleTo(Ref<Object> object, Vector3 scale, float seconds) { return {object, &Object::scale, scale, seconds}; }
Tween ScaleTo(Ref<Object> object, float scale, float seconds) { return ScaleTo(object, Vector3(scale), seconds); }

Tween TurnTo(Ref<Object> object, Vector3 rotation, float seconds) {
    return {object, &Object::rotation, rotation, seconds};
}
Tween TurnBy(Ref<Object> object, Vector3 rotation, float seconds) {
    return {object, seconds, [object, rotation, from = std::optional<Vector3>()](float progress) mutable {
                if (!from) from = object->rotation;
                object->rotation = *from + rotation * progress;
            }};
}

Tween Fade(Ref<Drawable> drawable, float alpha, float seconds) {
    return {drawable, &Drawable::color, &Color::a, alpha, seconds};
}
Tween Tint(Ref<Drawable> drawable, Color color, float seconds) { return {drawable, &Drawable::color, color, seconds}; }

Tween Shake(Ref<Object> object, Vector3 Object::* place, Vector3 strength, float seconds, Shaking shaking) {
    const float swings = std::max(2.0f, std::ceil(shaking.vibrato * seconds));
    const float start = Random::Range(0.0f, 360.0f);
    // Where each swing ends: on the other side of the last one, more or less.
    const auto turningPoint = [=](float swing) -> Vector3 {
        if (swing == 0 || swing >= swings) return {0, 0, 0};
        const float chance = std::fmod(std::sin(start + swing * 78.233f) * 43758.55f, 1.0f);  // -1 to 1
        const float angle = glm::radians(start + swing * 180 + chance * shaking.randomness);
        const float reach = shaking.fadesOut ? 1 - swing / swings : 1;
        const Vector3 direction(std::cos(angle), std::sin(angle), std::cos(angle - glm::radians(start)));
        return strength * direction * reach;
    };
    return Swing(object, place, seconds, [=](float progress) {
        const float swing = std::floor(progress * swings);
        const float share = Eased(Ease::InOut, progress * swings - swing);
        return glm::mix(turningPoint(swing), turningPoint(swing + 1), share);
    });
}

Tween Punch(Ref<Object> object, Vector3 Object::* place, Vector3 by, float seconds, float vibrato, float elasticity) {
    const float swings = std::max(1.0f, std::round(vibrato * seconds));
    return Swing(object, place, seconds, [=](float progress) {
        const float swing = std::sin(progress * swings * glm::pi<float>()) * (1 - progress);
        return by * (swing < 0 ? swing * elasticity : swing);
    });
}

Tween TypeOut(Ref<Text> label, std::string text, float seconds) {
    const auto show = [label, text = std::move(text), begun = false](float progress) mutable {
        if (!std::exchange(begun, true)) label->text = text;
        const bool isWhole = progress == 1 || label->text != text;  // or the label has another text by now
        label->visibleCharacters = isWhole ? -1 : static_cast<int>(progress * label->CharacterCount());
    };
    return Tween(label, seconds, show).Eased(Ease::Linear);
}

}  // namespace engine
