#include "engine/objects/Lifecycle.h"

#include <algorithm>
#include <vector>

#include "engine/base/Log.h"
#include "engine/objects/Object.h"
#include "engine/objects/Types.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Scheduler.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

struct Delayed {
    Ref<Object> object;
    double at;
};

// In the order of their creation. Destroyed ones are null until the frame ends, since a loop may be under way.
std::vector<Component*> fixedStepping, framing, lateFraming;
std::vector<Component*> toStart;
std::vector<Ref<Tracked>> toDestroy;  // objects and components, at the end of the frame
std::vector<Delayed> delayed;

// Destroyed, but perhaps still running a handler: their memory is freed at the end of the frame.
std::vector<std::unique_ptr<Object>> deadObjects;
std::vector<std::unique_ptr<Component>> deadComponents;

// The components of an object and all below it, in the order of the tree. Handlers may change the tree while a walk
// goes on, so it walks over a copy; walks nest, and share one buffer so that a steady frame allocates nothing.
class Walk {
public:
    explicit Walk(const Object& object) : begin_(buffer.size()) {
        Collect(object);
        end_ = buffer.size();
    }
    ~Walk() { buffer.resize(begin_); }
    template <class Visit>
    void Each(Visit visit) const {
        for (std::size_t i = begin_; i < end_; ++i) visit(*buffer[i]);
    }

private:
    static void Collect(const Object& object) {
        for (const auto& component : object.Components()) buffer.push_back(component.get());
        for (const auto& child : object.Children()) Collect(*child);
    }
    inline static std::vector<Component*> buffer;
    std::size_t begin_, end_ = 0;
};

void Forget(std::vector<Component*>& list, const Component& component) {
    std::replace(list.begin(), list.end(), const_cast<Component*>(&component), static_cast<Component*>(nullptr));
}

}  // namespace

template <class... Arguments>
void Lifecycle::Call(Component& component, const char* name, void (Component::*handler)(Arguments...),
                     std::type_identity_t<Arguments>... arguments) {
    Try(component, name, [&] { (component.*handler)(arguments...); });
}

void Lifecycle::LogError(const Component& component, std::string_view name, const std::exception& error) {
    Log::Exception(Format("{0}.{1} of \"{2}\"", component.Type().name, name, component.object().name), error);
}

void Lifecycle::SetFlags(Object& object, bool parentIsActive) {
    object.activeInHierarchy_ = object.active_ && parentIsActive && !object.destroying_;
    for (const auto& child : object.children_) SetFlags(*child, object.activeInHierarchy_);
}

void Lifecycle::Refresh(Object& object) {
    const bool parentIsActive = object.parent_ ? object.parent_->activeInHierarchy_ : object.isSceneRoot_;
    const bool active = object.active_ && parentIsActive && !object.destroying_;
    if (active == object.activeInHierarchy_) return;
    SetFlags(object, parentIsActive);  // all at once, so that handlers see the whole change
    const Walk walk(object);
    walk.Each([](Component& component) { Refresh(component); });
}

void Lifecycle::Refresh(Component& component) {
    if (component.destroying_) return;
    if (component.object_->activeInHierarchy_ && !component.created_) Create(component);
    const bool onActiveObject = component.object_->activeInHierarchy_;  // OnCreate may have changed it
    const bool active = onActiveObject && component.enabled_ && !component.destroying_;
    if (component.active_ && !active) Disable(component);
    if (!onActiveObject) Scheduler::StopAllOf(component);  // a disabled component's routines run on
    if (!active || component.active_) return;
    component.active_ = true;
    if (!component.started_) toStart.push_back(&component);
    Call(component, "OnEnable", &Component::OnEnable);
}

void Lifecycle::Create(Component& component) {
    component.created_ = true;
    if (component.type_->onFixedStep) fixedStepping.push_back(&component);
    if (component.type_->onFrame) framing.push_back(&component);
    if (component.type_->onLateFrame) lateFraming.push_back(&component);
    Call(component, "OnCreate", &Component::OnCreate);
}

void Lifecycle::Disable(Component& component) {
    component.active_ = false;
    Call(component, "OnDisable", &Component::OnDisable);
}

void Lifecycle::StartNew() {
    for (std::size_t i = 0; i < toStart.size(); ++i) {
        Component* component = toStart[i];
        if (!component || !component->active_ || component->started_) continue;
        component->started_ = true;
        Call(*component, "OnStart", &Component::OnStart);
    }
    toStart.clear();
}

void Lifecycle::CallAll(const std::vector<Component*>& list, const char* name, void (Component::*handler)()) {
    for (std::size_t i = 0, count = list.size(); i < count; ++i) {  // handlers may add more, for the next time
        Component* component = list[i];
        if (component && component->active_ && component->started_) Call(*component, name, handler);
    }
}

void Lifecycle::FixedStep() { CallAll(fixedStepping, "OnFixedStep", &Component::OnFixedStep); }
void Lifecycle::Frame() { CallAll(framing, "OnFrame", &Component::OnFrame); }
void Lifecycle::LateFrame() { CallAll(lateFraming, "OnLateFrame", &Component::OnLateFrame); }

void Lifecycle::Pause(bool paused) {
    for (Object* root : Scenes::Roots()) {
        const Walk walk(*root);
        walk.Each([&](Component& component) {
            if (component.active_) Call(component, "OnPause", &Component::OnPause, paused);
        });
    }
}

void Lifecycle::Meet(Object& object, Collider& other, bool enters) {
    const Walk walk(object);
    walk.Each([&](Component& component) {
        if (!component.active_ || component.object_ != &object) return;
        if (enters) {
            Call(component, "OnTriggerEnter", &Component::OnTriggerEnter, other);
        } else {
            Call(component, "OnTriggerExit", &Component::OnTriggerExit, other);
        }
    });
}

void Lifecycle::DestroyLater(Object& object, float afterSeconds) {
    if (afterSeconds > 0) {
        delayed.push_back({object, Time::Now() + afterSeconds});
    } else {
        toDestroy.emplace_back(object);
    }
}

void Lifecycle::DestroyLater(Component& component) { toDestroy.emplace_back(component); }

void Lifecycle::DestroyNow(Object& object) {
    if (std::exchange(object.destroying_, true)) return;
    Refresh(object);  // deactivates it for good, and with it whatever its handlers still add or show below it
    for (bool hasMore = true; std::exchange(hasMore, false);) {  // a handler may move others here
        const Walk walk(object);
        walk.Each([&](Component& component) {
            if (component.destroying_ || !component.object_->IsBelow(object)) return;  // or away from here
            hasMore = true;
            End(component);
        });
    }
    const auto vanish = [](const auto& self, Object& each) -> void {
        for (const auto& component : each.components_) component->Vanish();
        for (const auto& child : each.children_) self(self, *child);
        each.Vanish();
    };
    vanish(vanish, object);
    if (object.parent_) deadObjects.push_back(object.parent_->LetGo(object));
}

void Lifecycle::DestroyNow(Component& component) {
    if (component.destroying_) return;
    End(component);
    component.Vanish();
    auto& siblings = component.object_->components_;
    const auto place =
        std::find_if(siblings.begin(), siblings.end(), [&](const auto& c) { return c.get() == &component; });
    deadComponents.push_back(std::move(*place));
    siblings.erase(place);
}

// The last handlers; from then on nothing calls the component.
void Lifecycle::End(Component& component) {
    if (std::exchange(component.destroying_, true)) return;
    if (component.active_) Disable(component);
    if (component.created_) Call(component, "OnDestroy", &Component::OnDestroy);
    Scheduler::StopAllOf(component);
    for (auto* list : {&fixedStepping, &framing, &lateFraming, &toStart}) Forget(*list, component);
}

void Lifecycle::DestroyDue() {
    for (std::size_t i = 0; i < delayed.size(); ++i) {
        if (delayed[i].object && Time::Now() >= delayed[i].at) DestroyLater(*delayed[i].object, 0);
    }
    std::erase_if(delayed, [](const Delayed& each) { return !each.object || Time::Now() >= each.at; });
    for (std::size_t i = 0; i < toDestroy.size(); ++i) {  // handlers may add more
        Tracked* const due = toDestroy[i].Get();
        if (auto* object = dynamic_cast<Object*>(due)) {
            DestroyNow(*object);
        } else if (due) {
            DestroyNow(static_cast<Component&>(*due));
        }
    }
    toDestroy.clear();
    while (!deadObjects.empty() || !deadComponents.empty()) {  // a destructor may drop the last reference to others
        const auto objects = std::exchange(deadObjects, {});
        const auto components = std::exchange(deadComponents, {});
    }
    for (auto* list : {&fixedStepping, &framing, &lateFraming}) std::erase(*list, nullptr);
}

void Lifecycle::Reset() {
    DestroyDue();
    for (auto* list : {&fixedStepping, &framing, &lateFraming, &toStart}) list->clear();
    delayed.clear();
}

}  // namespace engine
