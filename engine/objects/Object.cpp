#include "engine/objects/Object.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/Describe.h"
#include "engine/objects/Lifecycle.h"
#include "engine/objects/Nesting.h"
#include "engine/objects/TreeBuilder.h"
#include "engine/scenes/Scenes.h"

namespace engine {

Object& Object::Create(std::string name, Object* parent) {
    return TreeBuilder::Place(TreeBuilder::New(std::move(name)), parent);
}

void Object::Destroy(float afterSeconds) { Lifecycle::DestroyLater(*this, afterSeconds); }
void Object::DestroyNow() { Lifecycle::DestroyNow(*this); }
void Object::DestroyChildrenNow() {
    std::vector<Ref<Object>> leaving;  // one that is going already may have led here
    for (const auto& child : children_) leaving.emplace_back(*child);
    for (const auto& child : leaving) {
        if (child && child->parent_ == this) child->DestroyNow();  // else a handler has moved it elsewhere
    }
}

void Object::KeepAcrossScenes() {
    if (Parent()) {
        Log::Warning("\"{0}\" has a parent, so it can't outlive its scene", name);
    } else if (Object& root = Scenes::PersistentRoot(); parent_ && parent_ != &root && !root.destroying_) {
        root.Adopt(parent_->LetGo(*this));
        Lifecycle::Refresh(*this);  // its scene may be closing
    }
}

void Object::SetActive(bool active) {
    if (active_ == active) return;
    const Nesting nesting;
    active_ = active;
    Lifecycle::Refresh(*this);
}

Found<Object> Object::Parent() const { return parent_ && !parent_->isSceneRoot_ ? parent_ : nullptr; }

void Object::SetParent(Object* parent, bool keepWorldPlace) {
    if (!Ref(*this)) return;  // a handler may go on after the end of its object
    Object& next = parent ? *parent : Scenes::ActiveRoot();
    if (!Ref(next)) return DestroyNow();  // what comes to one that is gone goes, too
    if (next.IsBelow(*this)) {
        Log::Error("\"{0}\" can't be moved below itself", name);
        return;
    }
    const Matrix world = keepWorldPlace ? ToWorld() : Matrix(1);
    next.Adopt(parent_->LetGo(*this));
    if (keepWorldPlace) {
        Vector3 local;
        TakeApart(Inverse(next.ToWorld()) * world, local, rotation, scale);
        SetLocalPosition(local);
    }
    Lifecycle::Refresh(*this);
}

void Object::Adopt(std::unique_ptr<Object> child) {
    child->parent_ = this;
    children_.push_back(std::move(child));
}

std::unique_ptr<Object> Object::LetGo(Object& child) {
    const auto place =
        std::find_if(children_.begin(), children_.end(), [&](const auto& c) { return c.get() == &child; });
    auto owned = std::move(*place);
    children_.erase(place);
    owned->parent_ = nullptr;
    return owned;
}

Found<Object> Object::Find(std::string_view path, Search search) const {
    const std::size_t slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    for (const auto& child : children_) {
        if (child->name != first || (search == Search::Active && !child->activeInHierarchy_)) continue;
        if (slash == std::string_view::npos) return child.get();
        if (Object* found = child->Find(path.substr(slash + 1), search)) return found;
    }
    return nullptr;
}

int Object::SiblingIndex() const {
    if (!parent_) return 0;
    const auto& siblings = parent_->children_;
    const auto place = std::find_if(siblings.begin(), siblings.end(), [&](const auto& c) { return c.get() == this; });
    return static_cast<int>(place - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
    if (!parent_) return;
    auto& siblings = parent_->children_;
    const auto from = siblings.begin() + SiblingIndex();
    const auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
    if (from < to) {
        std::rotate(from, from + 1, to + 1);
    } else {
        std::rotate(to, from, from + 1);
    }
}

bool Object::IsBelow(const Object& ancestor) const {
    for (const Object* object = this; object; object = object->parent_) {
        if (object == &ancestor) return true;
    }
    return false;
}

Component& Object::Add(const TypeInfo& type) {
    if (!type.createComponent) throw std::logic_error(std::string(type.name) + " can't be added to an object");
    Component& component = *components_.emplace_back(type.createComponent());
    component.object_ = this;
    component.type_ = &type;
    Lifecycle::Refresh(component);
    return component;
}

void Object::Send(std::string_view handler, const Value& argument) {
    const Nesting nesting;
    std::vector<Ref<Component>> receivers;
    for (const auto& component : components_) receivers.emplace_back(component.get());
    for (const auto& receiver : receivers) {
        if (!receiver) continue;
        if (const HandlerInfo* found = receiver->Type().FindHandler(handler, KindOf(argument))) {
            found->call(*receiver, argument);
        }
    }
}

Matrix Object::ToParent() const { return Placement(LocalPosition(), rotation, scale); }

Matrix Object::ToWorld() const {
    if (!parent_) return ToParent();
    return parent_->ToWorld() * ToParent();
}

Vector3 Object::WorldPosition() const {
    return parent_ ? Vector3(parent_->ToWorld() * Vector4(LocalPosition(), 1)) : LocalPosition();
}

void Object::SetWorldPosition(Vector3 target) {
    SetLocalPosition(parent_ ? Vector3(Inverse(parent_->ToWorld()) * Vector4(target, 1)) : target);
}

namespace {

// Where the position of a layout counts from: the pivot's share of the space between the anchors.
Vector3 AnchorPoint(const Layout& layout, const Object* parent) {
    if (!parent || !parent->layout) return {0, 0, 0};
    const Rect space = parent->LocalRect();
    const Vector2 share = layout.anchorMin + (layout.anchorMax - layout.anchorMin) * layout.pivot;
    return {space.x + space.width * share.x, space.y + space.height * share.y, 0};
}

}  // namespace

Vector3 Object::LocalPosition() const { return layout ? position + AnchorPoint(*layout, parent_) : position; }
void Object::SetLocalPosition(Vector3 local) { position = layout ? local - AnchorPoint(*layout, parent_) : local; }

Rect Object::LocalRect() const {
    if (!layout) return {};
    Vector2 size = layout->size;
    if (parent_ && parent_->layout && layout->anchorMin != layout->anchorMax) {
        size += parent_->Size() * (layout->anchorMax - layout->anchorMin);
    }
    return {-size.x * layout->pivot.x, -size.y * layout->pivot.y, size.x, size.y};
}

DESCRIBE(Object, FIELDS(position, rotation, scale) HANDLERS(SetActive))  // for animation clips, and for buttons

}  // namespace engine
