#pragma once

#include <functional>
#include <optional>
#include <string>
#include <type_traits>

#include "engine/objects/Asset.h"
#include "engine/objects/Ref.h"
#include "engine/time/Routine.h"
#include "engine/tween/Ease.h"

namespace engine {

class TweenRun;

// What tweens can be found by: an object or component, or a text.
struct TweenId {
    Ref<const Tracked> thing;
    std::string text;

    TweenId() = default;
    TweenId(const Tracked& t) : thing(t) {}
    template <class T>
    TweenId(const Ref<T>& t) : thing(t) {}
    TweenId(std::string t) : text(std::move(t)) {}
    TweenId(const char* t) : text(t) {}
};

// A change that takes time. It starts at the end of the statement that creates it, and runs on game time for as long as
// its target exists, whether that is active or not:
//
//     Tween(camera, &Camera::orthographicSize, 3, 0.5f);
//     MoveY(star, 200, 0.3f).After(1).Eased(Ease::Linear).Then(*this, &Star::Pulse);
//     co_yield Fade(curtain, 1, 0.3f);
//
// It starts from the value that it finds after its delay. One that takes 0 seconds has ended when its statement ends.
// One that is kept in a variable starts when the variable goes out of scope, or with the next frame.
//
// Moves.h has the usual tweens ready; with Tweens.h they are ended early.
class Tween {
public:
    // Changes a field, or one number of it: Tween(lamp, &Drawable::color, &Color::a, 0, 1).
    template <class Owner, class Value>
    Tween(std::type_identity_t<Ref<Owner>> target, Value Owner::* field, std::type_identity_t<Value> to, float seconds)
        : Tween(target, seconds, target ? To(&(target.Get()->*field), to) : nullptr) {}
    template <class Owner, class Value, class Part>
    Tween(std::type_identity_t<Ref<Owner>> target, Value Owner::* field, Part Value::* part,
          std::type_identity_t<Part> to, float seconds)
        : Tween(target, seconds, target ? To(&(target.Get()->*field.*part), to) : nullptr) {}

    // Calls `set` with every value on the way, and at last with exactly `to`:
    // Tween(*this, 0.0f, 9.0f, 2, [this](float speed) {…}).
    template <class Value, class Set>
    Tween(Ref<Tracked> owner, Value from, std::type_identity_t<Value> to, float seconds, Set set)
        : Tween(owner, seconds, [from, to, set = std::move(set)](float progress) {
              set(progress == 1 ? to : from + (to - from) * progress);
          }) {}

    // Any other change, as a function of its eased progress from 0 to 1.
    Tween(Ref<Tracked> target, float seconds, std::function<void(float progress)> show);

    Tween(const Tween&) = default;
    Tween& operator=(const Tween&) = delete;
    ~Tween();

    Tween& After(float seconds);
    Tween& Eased(Ease ease);
    Tween& Repeat(int times = -1);  // each time from its beginning; -1 is for ever
    Tween& Id(TweenId id);
    Tween& InRealTime();

    // Calls a handler at its end, if the handler's owner still exists. It is not called when the tween is killed or its
    // target destroyed. Several handlers are called in their order.
    Tween& Then(Tracked& owner, std::function<void()> handler);
    template <class Owner, class Base>
    Tween& Then(Owner& owner, void (Base::*handler)()) {
        return Then(owner, [&owner, handler] { (owner.*handler)(); });
    }

    operator Shared<const Operation>() const;  // for routines that wait for its end

protected:
    explicit Tween(Shared<TweenRun> run);

    Shared<TweenRun> run_;

private:
    friend class Sequence;

    template <class Value>
    static std::function<void(float)> To(Value* value, Value to) {
        return [value, to, from = std::optional<Value>()](float progress) mutable {
            if (!from) from = *value;
            *value = progress == 1 ? to : *from + (to - *from) * progress;
        };
    }
};

// Tweens one after another, or side by side:
//
//     Sequence().Append(ScaleTo(star, 1.3f, 0.15f)).Append(ScaleTo(star, 1, 0.15f)).Repeat(5);
class Sequence : public Tween {
public:
    Sequence();

    Sequence& Append(const Tween& tween);  // after everything so far
    Sequence& Join(const Tween& tween);    // together with the last one
    Sequence& Wait(float seconds);
    Sequence& Call(Tracked& owner, std::function<void()> handler);  // at this point, in every repetition

    Tween& Eased(Ease ease) = delete;  // its tweens have eases of their own

private:
    Sequence& Add(double at, const Tween& tween);
};

}  // namespace engine
