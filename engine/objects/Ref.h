#pragma once

#include <concepts>
#include <cstdint>

#include "engine/objects/Found.h"

namespace engine {

// Remembers whether a thing still exists, for the references that outlive it.
struct Anchor {
    std::uint32_t references = 0;
    bool alive = true;
};

// What a Ref can point to: scene objects and their components.
class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;
    virtual ~Tracked() { Vanish(); }

protected:
    void Vanish();  // makes every reference read as absent

private:
    template <class T>
    friend class Ref;
    friend class Lifecycle;

    Anchor* KeepAnchor() const;
    static void Release(Anchor* anchor);

    mutable Anchor* anchor_ = nullptr;
    bool gone_ = false;
};

// A reference to a scene object or component that somebody else owns. Once that is destroyed it reads as absent, and
// using it throws: test it where that can happen.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) { Set(target); }
    Ref(T& target) { Set(&target); }
    template <class U>
        requires std::convertible_to<U*, T*>
    Ref(const Found<U>& found) {
        Set(found);
    }
    Ref(const Ref& other) : target_(other.target_), anchor_(other.anchor_) {
        if (anchor_) ++anchor_->references;
    }
    Ref(Ref&& other) noexcept : target_(other.target_), anchor_(other.anchor_) {
        other.target_ = nullptr;
        other.anchor_ = nullptr;
    }
    template <class U>
        requires(std::convertible_to<U*, T*> && !std::same_as<T, U>)
    Ref(const Ref<U>& other) {
        Set(other.Get());
    }
    ~Ref() { Tracked::Release(anchor_); }
    Ref& operator=(Ref other) noexcept {
        std::swap(target_, other.target_);
        std::swap(anchor_, other.anchor_);
        return *this;
    }

    T* Get() const { return anchor_ && anchor_->alive ? target_ : nullptr; }
    T* operator->() const { return &Needed(Get()); }
    T& operator*() const { return Needed(Get()); }
    explicit operator bool() const { return Get() != nullptr; }
    bool operator==(const Ref& other) const { return Get() == other.Get(); }
    bool operator==(const T* other) const { return Get() == other; }
    bool operator==(const Found<T>& other) const { return Get() == other; }

private:
    void Set(T* target) {
        if (!target) return;
        target_ = target;
        anchor_ = static_cast<const Tracked*>(target)->KeepAnchor();
        if (anchor_) ++anchor_->references;
    }

    T* target_ = nullptr;
    Anchor* anchor_ = nullptr;
};

template <class T>
Ref(const Found<T>&) -> Ref<T>;

}  // namespace engine
