#pragma once

#include <algorithm>
#include <array>
#include <bit>
#include <cstring>
#include <deque>
#include <exception>
#include <functional>
#include <string>
#include <variant>
#include <vector>

#include "engine/objects/Asset.h"
#include "engine/objects/Ref.h"

namespace engine {

class Component;
class Object;
struct HandlerInfo;

// What a scene file can hand to a handler: nothing, or one of these. A bool is an int.
using Value = std::variant<std::monostate, int, float, std::string, Ref<Object>, Shared<Asset>>;

// A call that a scene file gives to an event: onClick="Panel/Select(2)".
struct AuthoredCall {
    Ref<Tracked> target;  // a component, or an object itself
    const HandlerInfo* handler = nullptr;
    Value constant;  // passed in place of the event's own value, unless empty
    bool enabled = true;
};

// The part of an event that scene files fill in.
class AuthoredCalls {
public:
    std::vector<AuthoredCall> calls;

    AuthoredCalls() = default;
    AuthoredCalls(const AuthoredCalls& other);  // not inline: every class with an event would compile them
    AuthoredCalls& operator=(const AuthoredCalls& other);
    ~AuthoredCalls();

    void SetAuthoredEnabled(bool enabled);  // switches them all off and on, without removing any
    void RaiseAuthored(const Value& value) const;

protected:
    static void LogError(const std::exception& error);
};

// Calls its listeners when it is raised: first those of the scene file, then those added by code, in the order in which
// they were added. Listeners may add and remove others meanwhile. Those whose owner is destroyed are not called any
// more, and an error in one is logged and stops no other.
template <class... Arguments>
class Event : public AuthoredCalls {
    static_assert(sizeof...(Arguments) <= 1, "a scene file can hand over one value");

public:
    using Handler = std::function<void(Arguments...)>;

    Event() = default;
    Event(const Event& other) : AuthoredCalls(other) {}  // added listeners stay with the event that they were added to
    Event& operator=(const Event& other) {
        AuthoredCalls::operator=(other);
        return *this;
    }

    // Calls a member function of its owner, until `Remove` is called with the same two.
    template <class Owner, class Base>
    void Add(Owner& owner, void (Base::*handler)(Arguments...)) {
        Listen(
            {&owner, Identity(handler), [&owner, handler](Arguments... arguments) { (owner.*handler)(arguments...); }});
    }
    template <class Owner, class Base>
    void Remove(Owner& owner, void (Base::*handler)(Arguments...)) {
        Forget([&, id = Identity(handler)](const Listener& l) { return l.owner == &owner && l.identity == id; });
    }

    // Calls any function, as long as its owner exists.
    void Add(Tracked& owner, Handler handler) { Listen({&owner, {}, std::move(handler)}); }
    void RemoveAllOf(const Tracked& owner) {
        Forget([&](const Listener& l) { return l.owner == &owner; });
    }
    void RemoveAllAdded() {
        Forget([](const Listener&) { return true; });
    }

    bool IsSet() const {
        return !calls.empty() ||
               std::any_of(listeners_.begin(), listeners_.end(), [](const auto& l) { return l.owner; });
    }

    void Raise(Arguments... arguments) {
        ++raising_;
        if constexpr (sizeof...(Arguments) == 0) {
            RaiseAuthored({});
        } else if (!calls.empty()) {
            RaiseAuthored(ToValue(arguments...));
        }
        for (std::size_t i = 0, count = listeners_.size(); i < count; ++i) {
            if (!listeners_[i].owner) continue;
            try {
                listeners_[i].handler(arguments...);
            } catch (const std::exception& error) {
                LogError(error);
            }
        }
        --raising_;
        ForgetGone();
    }

private:
    using HandlerId = std::array<std::byte, 16>;
    struct Listener {
        Ref<const Tracked> owner;  // absent once removed or destroyed
        HandlerId identity;
        Handler handler;
    };

    template <class Member>
    static HandlerId Identity(Member member) {
        static_assert(sizeof(member) <= sizeof(HandlerId));
        HandlerId id{};
        std::memcpy(id.data(), &member, sizeof member);
        return id;
    }
    template <class T>
    static Value ToValue(const T& value) {
        if constexpr (std::is_floating_point_v<T>) {
            return static_cast<float>(value);
        } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
            return static_cast<int>(value);
        } else if constexpr (std::is_constructible_v<Value, T>) {
            return value;
        } else {
            return {};
        }
    }
    // Some events are hardly ever raised, and every screen listens to them. So it also forgets here who is gone,
    // whenever there are twice as many: with each new one, a long list of listeners would take its time.
    void Listen(Listener listener) {
        if (std::has_single_bit(listeners_.size())) ForgetGone();
        listeners_.push_back(std::move(listener));
    }
    template <class Test>
    void Forget(Test test) {
        for (Listener& listener : listeners_) {
            if (test(listener)) listener.owner = nullptr;
        }
        ForgetGone();
    }
    void ForgetGone() {
        if (raising_ == 0) std::erase_if(listeners_, [](const Listener& l) { return !l.owner; });
    }

    std::deque<Listener> listeners_;  // stays in place while it grows: a handler may add others
    int raising_ = 0;
};

}  // namespace engine
