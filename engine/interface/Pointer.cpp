#include "engine/interface/Pointer.h"

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/input/Input.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/ClipArea.h"
#include "engine/interface/Image.h"
#include "engine/interface/PointerGuard.h"
#include "engine/interface/ScrollArea.h"
#include "engine/objects/Lifecycle.h"
#include "engine/time/Time.h"
#include "engine/window/Screen.h"

namespace engine {
namespace {

// A finger that moves farther than this share of the screen's shorter side may scroll.
constexpr float tapReach = 0.02f;

// The two taps of a double tap: at most so many seconds apart, and so far in shares of the screen's shorter side.
constexpr float doubleTapTime = 0.3f, doubleTapReach = 0.1f;

constexpr float notchLength = 140;  // of the mouse wheel, in the units of a list

struct Press {
    int finger;
    Ref<Canvas> canvas;
    Ref<Object> touched;  // what the finger came down on
    Ref<Object> holder;   // whose components have the finger
    Vector2 start, last;  // in pixels
    bool isDrag = false;
};
std::vector<Press> presses;

struct Tap {
    Ref<Object> holder;
    Vector2 place;
    double time;
};
std::optional<Tap> lastTap;

float ShorterSide() { return static_cast<float>(std::min(Screen::Width(), Screen::Height())); }

double TimeOf(const Touch& touch) { return Time::RealNow() - touch.age; }

PointerHandler* HandlerOf(Component& component) {
    return component.IsEnabled() ? dynamic_cast<PointerHandler*>(&component) : nullptr;
}

// The object itself or its nearest parent that has a handler which passes the test.
template <class Test>
Object* FindHandler(Object* from, Test test) {
    for (Object* object = from; object; object = object->Parent()) {
        for (const auto& component : object->Components()) {
            if (const PointerHandler* handler = HandlerOf(*component); handler && test(*handler)) return object;
        }
    }
    return nullptr;
}

// Calls every handler of an object, until one of them destroys it.
template <class Call>
void Tell(const Ref<Object> holder, Call call) {
    for (std::size_t i = 0; holder && i < holder->Components().size(); ++i) {
        Component& component = *holder->Components()[i];
        PointerHandler* handler = HandlerOf(component);
        if (!handler) continue;
        Lifecycle::Try(component, "OnPointer", [&] { call(*handler); });
    }
}

bool TakesTouches(const Object& object) {
    return std::any_of(object.Components().begin(), object.Components().end(), [](const auto& component) {
        if (HandlerOf(*component)) return true;
        const auto* image = dynamic_cast<const Image*>(component.get());
        return image && image->IsEnabled() && image->takesTouches && image->color.a > 0;
    });
}

Vector2 PlaceIn(const Matrix& place, Vector3 world) { return Vector2(Inverse(place) * Vector4(world, 1)); }

// Scaled to nothing, like a button that is about to grow. All points of its plane are one.
bool IsOutOfSight(const Matrix& place) { return glm::cross(Vector3(place[0]), Vector3(place[1])) == Vector3(0); }

Object* TopMost(Object& object, const Matrix& place, Vector3 world) {
    if (IsOutOfSight(place)) return nullptr;
    const bool isInside = object.LocalRect().Contains(PlaceIn(place, world));
    const auto clip = object.Get<ClipArea>();
    if (!isInside && clip && clip->IsEnabled()) return nullptr;
    for (auto child = object.Children().rbegin(); child != object.Children().rend(); ++child) {
        if (!(*child)->IsActive()) continue;
        if (Object* found = TopMost(**child, place * (*child)->ToParent(), world)) return found;
    }
    return isInside && TakesTouches(object) ? &object : nullptr;
}

PointerEvent EventFor(const Press& press, Vector2 pixel) {
    const Matrix place = press.holder->ToWorld();
    const Vector2 now = PlaceIn(place, press.canvas->ScreenToWorld(pixel));
    const Vector2 start = PlaceIn(place, press.canvas->ScreenToWorld(press.start));
    return {press.finger, now, now - start, press.holder->LocalRect().Contains(now)};
}

struct Touched {
    Canvas* canvas = nullptr;
    Object* object = nullptr;
};

Touched FindTouched(Vector2 pixel) {
    for (Canvas* canvas : Canvas::FromTopToBottom()) {
        Object* object = TopMost(canvas->object(), canvas->object().ToWorld(), canvas->ScreenToWorld(pixel));
        if (object) return {canvas, object};
    }
    return {};
}

// Whoever taps twice on what the first tap takes away or covers doesn't mean what has come into sight there.
bool IsSecondOfDoubleTap(const Touch& touch) {
    if (!lastTap || TimeOf(touch) - lastTap->time >= doubleTapTime ||
        glm::distance(touch.position, lastTap->place) >= doubleTapReach * ShorterSide()) {
        return false;
    }
    const Object* now = FindTouched(lastTap->place).object;
    return !lastTap->holder || !now || !now->IsBelow(*lastTap->holder);
}

bool IsRefused(const Touch& touch, const Object* touched) {
    for (const Object* object = touched; object; object = object->Parent()) {
        for (const auto& component : object->Components()) {
            auto* guard = component->IsEnabled() ? dynamic_cast<PointerGuard*>(component.get()) : nullptr;
            if (guard && guard->Refuses(touch.index)) return true;
        }
    }
    return false;
}

void Begin(const Touch& touch) {
    if (IsSecondOfDoubleTap(touch)) return;
    const Touched touched = FindTouched(touch.position);
    if (IsRefused(touch, touched.object)) return;
    Object* holder =
        FindHandler(touched.object, [](const PointerHandler& handler) { return handler.WantsTouchInside(); });
    if (!holder) holder = FindHandler(touched.object, [](const PointerHandler&) { return true; });
    if (!holder) return;
    const Press press{touch.index, touched.canvas, touched.object, holder, touch.position, touch.position};
    presses.push_back(press);
    const PointerEvent event = EventFor(press, touch.position);
    Tell(holder, [&](PointerHandler& handler) { handler.OnPointerDown(event); });
}

// Gives the finger to the nearest object that wants to be dragged in this direction, if there is one.
void TurnIntoDrag(Press& press, Vector2 pixel) {
    const Vector2 direction = pixel - press.start;
    Object* from = press.touched ? press.touched.Get() : press.holder.Get();  // a list may have got new rows
    const Ref<Object> next = FindHandler(from, [&](const PointerHandler& h) { return h.WantsDrag(direction); });
    press.isDrag = static_cast<bool>(next);
    if (!next || press.holder == next) return;
    Tell(press.holder, [](PointerHandler& handler) { handler.OnPointerCancel(); });
    press.holder = next;
    if (!next) return;
    press.start = pixel;
    const PointerEvent event = EventFor(press, pixel);
    Tell(next, [&](PointerHandler& handler) { handler.OnPointerDown(event); });
}

void Move(Press& press, Vector2 pixel) {
    if (pixel == press.last) return;
    press.last = pixel;
    if (!press.isDrag && glm::distance(pixel, press.start) > tapReach * ShorterSide()) TurnIntoDrag(press, pixel);
    if (!press.holder) return;
    const PointerEvent event = EventFor(press, pixel);
    Tell(press.holder, [&](PointerHandler& handler) { handler.OnPointerMove(event); });
}

bool IsOver(const Press& press) { return !press.canvas || !press.holder || !press.holder->IsActiveInHierarchy(); }

}  // namespace

void Pointer::Deliver() {
    if (const Wheel& wheel = Input::MouseWheel(); wheel.notches != 0) Roll(wheel.position, wheel.notches);
    for (const Touch& touch : Input::Touches()) {
        std::erase_if(presses, IsOver);  // for each: the finger before it may have closed a panel
        if (touch.phase == TouchPhase::Began) {
            Begin(touch);
            continue;
        }
        const auto press =
            std::find_if(presses.begin(), presses.end(), [&](auto& p) { return p.finger == touch.index; });
        if (press == presses.end()) continue;
        Move(*press, touch.position);
        if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Canceled) continue;
        const Press ended = *press;
        presses.erase(press);
        if (!ended.holder) continue;
        const PointerEvent event = EventFor(ended, touch.position);
        if (event.isInside) lastTap = {ended.holder, touch.position, TimeOf(touch)};
        Tell(ended.holder, [&](PointerHandler& handler) {
            touch.phase == TouchPhase::Ended ? handler.OnPointerUp(event) : handler.OnPointerCancel();
        });
    }
}

Object* Pointer::TopMostAt(Vector2 pixel) { return FindTouched(pixel).object; }

void Pointer::Roll(Vector2 pixel, float notches) {
    const Touched touched = FindTouched(pixel);
    for (const Vector2& way : {Vector2(0, -notches), Vector2(notches, 0)}) {
        const Object* list = FindHandler(touched.object, [&](const PointerHandler& handler) {
            return dynamic_cast<const ScrollArea*>(&handler) && handler.WantsDrag(way);
        });
        if (list) return list->Get<ScrollArea>()->Roll(way * notchLength);
    }
}

void Pointer::Close() {
    presses.clear();
    lastTap.reset();
}

}  // namespace engine
