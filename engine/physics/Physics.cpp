#include "engine/physics/Physics.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <tuple>

#include "engine/draw/Drawable.h"
#include "engine/input/Input.h"
#include "engine/interface/Pointer.h"
#include "engine/objects/Layers.h"
#include "engine/objects/Lifecycle.h"
#include "engine/objects/Object.h"
#include "engine/physics/WorldShape.h"

namespace engine {
namespace {

// Two colliders that overlap.
struct Meeting {
    Ref<Collider> one, other;
    bool operator==(const Meeting&) const = default;
};

// A finger that came down on a collider.
struct Press {
    int finger;
    Ref<Collider> collider;
};

struct State {
    std::vector<Collider*> colliders;               // the active ones
    std::vector<WorldShape> shapes;                 // theirs, in the last fixed step
    std::vector<Meeting> meetings, meetingsBefore;  // of the last fixed step, and the one before it
    std::vector<Press> presses;
};
State state;

bool IsOn(const Collider& collider, std::uint32_t layers) { return layers >> collider.object().layer & 1; }

// To sort by: the distance, and for equal ones the order of drawing, from the top.
auto Nearness(const RayHit& hit) {
    const auto drawn = hit.collider->object().Get<Drawable>();
    return std::tuple(std::round(hit.distance * 1000), drawn ? -drawn->sortingLayer : 0,
                      drawn ? -drawn->sortingOrder : 0);
}

void FindMeetings() {
    const auto& colliders = state.colliders;
    auto& shapes = state.shapes;
    const auto isTrigger = [](const Collider* collider) { return collider->isTrigger; };
    state.meetings.clear();
    shapes.clear();
    if (std::none_of(colliders.begin(), colliders.end(), isTrigger)) return;
    for (const Collider* collider : colliders) shapes.push_back(collider->InWorld());
    for (std::size_t i = 0; i < shapes.size(); ++i) {
        const Rect bounds = shapes[i].Bounds();
        for (std::size_t j = 0; j < i; ++j) {
            if (!isTrigger(colliders[i]) && !isTrigger(colliders[j])) continue;
            if (&colliders[i]->object() == &colliders[j]->object()) continue;
            if (shapes[i].isFlat != shapes[j].isFlat || !bounds.Overlaps(shapes[j].Bounds())) continue;
            if (shapes[i].Overlaps(shapes[j])) state.meetings.push_back({colliders[j], colliders[i]});
        }
    }
}

// Calls OnTriggerEnter or OnTriggerExit on both sides of every meeting that is not among the others.
void Report(const std::vector<Meeting>& meetings, const std::vector<Meeting>& others, bool enters) {
    for (const Meeting& meeting : meetings) {
        if (std::find(others.begin(), others.end(), meeting) != others.end()) continue;
        if (meeting.one && meeting.other) Lifecycle::Meet(meeting.one->object(), *meeting.other, enters);
        if (meeting.one && meeting.other) Lifecycle::Meet(meeting.other->object(), *meeting.one, enters);
    }
}

Collider* TappableUnder(Vector2 pixel) {
    if (Pointer::TopMostAt(pixel)) return nullptr;
    for (const RayHit& hit : Physics::CastFromScreen(pixel)) {
        if (hit.collider->onTap.IsSet()) return hit.collider;
    }
    return nullptr;
}

}  // namespace

std::vector<RayHit> Physics::CastAll(const Ray& ray, float length, std::uint32_t layers) {
    const Ray straight{ray.origin, glm::normalize(ray.direction)};
    std::vector<RayHit> hits;
    for (Collider* collider : state.colliders) {
        if (!IsOn(*collider, layers)) continue;
        const auto distance = collider->InWorld().DistanceOn(straight);
        if (distance && *distance <= length) {
            hits.push_back({collider, straight.origin + straight.direction * *distance, *distance});
        }
    }
    std::sort(hits.begin(), hits.end(), [](const RayHit& a, const RayHit& b) { return Nearness(a) < Nearness(b); });
    return hits;
}

std::optional<RayHit> Physics::Cast(const Ray& ray, float length, std::uint32_t layers) {
    const auto hits = CastAll(ray, length, layers);
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

std::vector<RayHit> Physics::CastFromScreen(Vector2 pixel) {
    const Camera* camera = Camera::Main();
    if (!camera) return {};
    Ray ray = camera->ScreenRay(pixel);
    if (camera->orthographic) ray.origin -= ray.direction * camera->farPlane;  // it also shows what is behind it
    return CastAll(ray, everywhere, Layers::Mask(camera->layers));
}

std::vector<Collider*> Physics::InSphere(Vector3 center, float radius, std::uint32_t layers) {
    WorldShape sphere;
    sphere.center = center;
    sphere.radius = radius;
    std::vector<Collider*> found;
    for (Collider* collider : state.colliders) {
        if (!IsOn(*collider, layers)) continue;
        const WorldShape shape = collider->InWorld();
        if (!shape.isFlat && shape.Overlaps(sphere)) found.push_back(collider);
    }
    return found;
}

void Physics::Add(Collider& collider) { state.colliders.push_back(&collider); }
void Physics::Remove(Collider& collider) { std::erase(state.colliders, &collider); }

void Physics::FixedStep() {
    std::swap(state.meetings, state.meetingsBefore);
    FindMeetings();
    Report(state.meetingsBefore, state.meetings, false);
    Report(state.meetings, state.meetingsBefore, true);
}

void Physics::RaiseTaps() {
    for (const Touch& touch : Input::Touches()) {
        const auto isItsPress = [&](const Press& each) { return each.finger == touch.index; };
        if (touch.phase == TouchPhase::Began) {
            std::erase_if(state.presses, isItsPress);  // an advert can have hidden how the last one ended
            if (Collider* collider = TappableUnder(touch.position)) state.presses.push_back({touch.index, *collider});
        }
        if (!touch.IsLifted()) continue;
        const auto press = std::ranges::find_if(state.presses, isItsPress);
        if (press == state.presses.end()) continue;
        const Ref<Collider> collider = press->collider;
        state.presses.erase(press);
        if (touch.phase == TouchPhase::Ended && collider && collider->IsActive()) collider->onTap.Raise();
    }
}

void Physics::Reset() { state = {}; }

}  // namespace engine
