#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "engine/objects/Found.h"
#include "engine/objects/Ref.h"

namespace engine {

class AssetStore;

// The rectangle of an object, laid out in its parent's rectangle. Anchors are shares of the parent, 0 0 its lower left
// and 1 1 its upper right corner; `size` is what the rectangle is larger than the space between its anchors.
struct Layout {
    Vector2 anchorMin{0.5f, 0.5f};
    Vector2 anchorMax{0.5f, 0.5f};
    Vector2 pivot{0.5f, 0.5f};  // the point of the rectangle that is at the object's position
    Vector2 size{0, 0};
};

enum class Search { Active, IncludeInactive };

// A thing in a scene: a name, a place, components, and children that move with it.
class Object final : public Tracked {
public:
    std::string name;
    std::string tag;
    int layer = 0;  // selects which cameras and touches see it; see Layers

    // The place relative to the parent; with a layout, `position` is that of the pivot relative to the anchors.
    Vector3 position{0, 0, 0};
    Vector3 rotation{0, 0, 0};  // degrees
    Vector3 scale{1, 1, 1};
    std::optional<Layout> layout;

    // The assets that it was loaded with: Resources looks there first for it. Those of a bundle go when that is closed.
    std::weak_ptr<AssetStore> origin;

    // A new object without components, in the active scene or under a parent.
    static Object& Create(std::string name, Object* parent = nullptr);

    // At the end of the frame (or after some seconds of game time); or now, after which every reference reads as
    // absent.
    void Destroy(float afterSeconds = 0);
    void DestroyNow();
    void DestroyChildrenNow();  // so that new ones take their places at once
    void KeepAcrossScenes();    // only for an object without parent

    // Its own flag, and whether it and all its parents are active. The first activation creates the components.
    void SetActive(bool active);
    bool IsActive() const { return active_; }
    bool IsActiveInHierarchy() const { return activeInHierarchy_; }

    // --- Tree. An object without parent stands at the root of its scene.
    Found<Object> Parent() const;
    void SetParent(Object* parent, bool keepWorldPlace = true);  // becomes the last of its siblings
    std::span<const std::unique_ptr<Object>> Children() const { return children_; }
    Found<Object> Find(std::string_view path,
                       Search search = Search::IncludeInactive) const;  // "Panel/Title", below this
    int SiblingIndex() const;
    void SetSiblingIndex(int index);             // later siblings are drawn on top
    bool IsBelow(const Object& ancestor) const;  // or that object itself

    // --- Components
    template <class T>
    T& Add();
    Component& Add(const TypeInfo& type);
    template <class T>
    Found<T> Get() const;
    template <class T>
    T& GetOrAdd();
    template <class T>
    Found<T> GetInParents() const;  // the nearest, this object included
    template <class T>
    Found<T> GetInChildren(Search search = Search::Active) const;  // the first in the order of the tree, or this
    template <class T>
    std::vector<T*> GetAllInChildren(Search search = Search::Active) const;
    std::span<const std::unique_ptr<Component>> Components() const { return components_; }

    // Calls the public handler of that name on every component that has it.
    void Send(std::string_view handler, const Value& argument = {});

    // --- Places in the world
    Matrix ToParent() const;
    Matrix ToWorld() const;
    Vector3 WorldPosition() const;
    void SetWorldPosition(Vector3 position);
    Vector3 LocalPosition() const;  // relative to the parent's pivot, whatever the anchors
    void SetLocalPosition(Vector3 position);
    Rect LocalRect() const;  // the layout's rectangle around the own pivot; empty without a layout
    Vector2 Size() const { return LocalRect().Size(); }

private:
    friend class Lifecycle;
    friend class Scenes;
    friend class TreeBuilder;

    Object() = default;
    void Adopt(std::unique_ptr<Object> child);
    std::unique_ptr<Object> LetGo(Object& child);

    Object* parent_ = nullptr;  // a scene's hidden root for an object "without parent"
    std::vector<std::unique_ptr<Object>> children_;
    std::vector<std::unique_ptr<Component>> components_;
    bool isSceneRoot_ = false;
    bool active_ = true;
    bool activeInHierarchy_ = false;
    bool destroying_ = false;
};

// Copies an object with everything below it: authored fields are taken over, references inside the copied tree point
// into the copy, and run-time state starts afresh. The name gets "(Clone)".
Object& Instantiate(const Object& original, Object* parent = nullptr);
Object& Instantiate(const Object& original, Object* parent, Vector3 worldPosition);  // not rotated

// The same for a component's whole object.
template <class T>
T& Instantiate(const T& original, Object* parent = nullptr);

// Copies every described field; references then point to the same things. False when the other component is of another
// type and lacks some: it gets those of their common base.
bool CopyPublicFields(const Component& from, Component& to);

}  // namespace engine

#include "engine/objects/Object.inl"
