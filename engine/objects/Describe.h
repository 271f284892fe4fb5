/*
 * Turns a class named in DESCRIBE into a TypeInfo through which its fields and handlers are
 * reached at run time. The macro runs a TypeBuilder while the statics of the .cpp file are set up;
 * BASE, FIELDS and HANDLERS are calls chained to it that add to the registered entry. ValueTypeOf
 * makes one table of functions for each field type, which read and write a value behind a void
 * pointer. MakeHandler wraps a method so that it takes a Value, which WithArgument converts to the
 * declared parameter. The casts check nothing, so a pointer must be of the very type that its
 * table was made for.
 */
#pragma once

// DESCRIBE makes the fields and handlers of a class known by name, for scene files, content and saved data. It stands
// at the end of the .cpp file of the class; only .cpp files include this header:
//
//     DESCRIBE(HomeController, BASE(Component) FIELDS(curtain, playButton) HANDLERS(EnterGame, OpenSettings))
//     DESCRIBE(GameCounterEvent, FIELDS(time, label))                                     // a record
//     DESCRIBE_ENUM(Difficulty, MEMBERS(Easy, Normal, Hard))
//
// A type of another namespace or class is named in full, in files too: <Skylane::GameUI/>.
//
// Fields: numbers, texts, enumerations, vectors, colours, Ref of objects and components, Shared assets, Events,
// records, and std::vector of any of these. Handlers take nothing or one int, float, text, object, component or asset;
// one that returns a Routine is started. Of overloads, name each: HANDLER(Show, void(int)) HANDLER(Show, void(float)).
//
// Where one attribute changes the defaults of others, a record has `void PrepareFor(std::string_view attribute)`. It is
// called for each that a file gives, before any of them is read.

#include "engine/base/Color.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/objects/Object.h"
#include "engine/objects/Types.h"

namespace engine {

// Declared ahead, because the value type of a list asks for that of its elements, which may be
// lists again.
template <class T>
const ValueType& ValueTypeOf();

namespace detail {

template <class T>
struct IsRef : std::false_type {};
template <class T>
struct IsRef<Ref<T>> : std::true_type {
    using Target = T;
};
template <class T>
struct IsShared : std::false_type {};
template <class T>
struct IsShared<Shared<T>> : std::true_type {
    using Target = std::remove_const_t<T>;
};
template <class T>
struct IsList : std::false_type {};
template <class T>
struct IsList<std::vector<T>> : std::true_type {
    using Element = T;
};

// bool has to come before the integers, since it counts as one of them. What fits no case is a
// record, even a type that no DESCRIBE names.
template <class T>
constexpr Kind KindOf() {
    if constexpr (std::is_same_v<T, bool>)
        return Kind::Bool;
    else if constexpr (std::is_enum_v<T>)
        return Kind::Enum;
    else if constexpr (std::is_integral_v<T>)
        return Kind::Int;
    else if constexpr (std::is_same_v<T, float>)
        return Kind::Float;
    else if constexpr (std::is_same_v<T, double>)
        return Kind::Double;
    else if constexpr (std::is_same_v<T, std::string>)
        return Kind::Text;
    else if constexpr (std::is_same_v<T, Vector2>)
        return Kind::Vector2;
    else if constexpr (std::is_same_v<T, Vector3>)
        return Kind::Vector3;
    else if constexpr (std::is_same_v<T, Color>)
        return Kind::Color;
    else if constexpr (std::is_same_v<T, Rect>)
        return Kind::Rect;
    else if constexpr (std::is_same_v<T, Borders>)
        return Kind::Borders;
    else if constexpr (IsRef<T>::value)
        return Kind::Reference;
    else if constexpr (IsShared<T>::value)
        return Kind::Asset;
    else if constexpr (IsList<T>::value)
        return Kind::List;
    else if constexpr (std::is_base_of_v<AuthoredCalls, T>)
        return Kind::Calls;
    else
        return Kind::Record;
}

template <class T>
ValueType MakeValueType() {
    constexpr Kind kind = KindOf<T>();
    ValueType type{.kind = kind, .id = typeid(T)};
    type.copy = [](const void* from, void* to) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    if constexpr (kind == Kind::Calls) {
        type.calls = [](void* value) -> AuthoredCalls* { return static_cast<T*>(value); };
    }
    if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
        // Numbers travel as double, which holds a 32-bit int exactly, but not every 64-bit one
        // beyond 2^53.
        type.getNumber = [](const void* value) { return static_cast<double>(*static_cast<const T*>(value)); };
        type.setNumber = [](void* value, double number) {
            if constexpr (std::is_same_v<T, bool>)
                *static_cast<T*>(value) = number != 0;
            else if constexpr (std::is_enum_v<T>)
                *static_cast<T*>(value) = static_cast<T>(Truncate<int>(number));
            else if constexpr (std::is_integral_v<T>)
                *static_cast<T*>(value) = Truncate<T>(number);
            else
                *static_cast<T*>(value) = static_cast<T>(number);
        };
    }
    if constexpr (kind == Kind::Reference) {
        using Target = typename IsRef<T>::Target;
        type.target = typeid(Target);
        type.getReference = [](const void* value) -> Tracked* { return static_cast<const T*>(value)->Get(); };
        // A fitting target is stored; an absent one clears the reference and counts as success;
        // one of another type clears it as well, but gives false. setAsset below keeps the same
        // rule.
        type.setReference = [](void* value, Tracked* target) {
            auto* fitting = dynamic_cast<Target*>(target);
            *static_cast<T*>(value) = fitting;
            return fitting != nullptr || target == nullptr;
        };
        // A reference to a component takes the one that the object has; without one it is cleared,
        // and the result is false.
        type.setFromObject = [](void* value, Object& object) {
            Target* target;
            if constexpr (std::is_same_v<Target, Object>)
                target = &object;
            else
                target = object.Get<Target>();
            *static_cast<T*>(value) = target;
            return target != nullptr;
        };
    }
    if constexpr (kind == Kind::Asset) {
        using Target = typename IsShared<T>::Target;
        type.target = typeid(Target);
        type.getAsset = [](const void* value) -> Shared<Asset> {
            return std::const_pointer_cast<Target>(*static_cast<const T*>(value));
        };
        type.setAsset = [](void* value, const Shared<Asset>& asset) {
            auto fitting = std::dynamic_pointer_cast<Target>(asset);
            *static_cast<T*>(value) = fitting;
            return fitting != nullptr || asset == nullptr;
        };
    }
    if constexpr (kind == Kind::List) {
        static_assert(!std::is_same_v<T, std::vector<bool>>, "a list of flags has no addresses: use std::vector<int>");
        type.element = &ValueTypeOf<typename IsList<T>::Element>();
        type.size = [](const void* value) { return static_cast<const T*>(value)->size(); };
        type.resize = [](void* value, std::size_t size) { static_cast<T*>(value)->resize(size); };
        // The address holds until a resize, which may move the elements. index must be below size,
        // as nothing checks it.
        type.at = [](void* value, std::size_t index) -> void* { return &(*static_cast<T*>(value))[index]; };
    }
    return type;
}

template <class Argument>
constexpr ArgumentKind ArgumentKindOf() {
    using T = std::remove_cvref_t<Argument>;
    // bool and enumerations go as Int, and const std::string& is Text, because the reference and
    // const are stripped first.
    if constexpr (std::is_floating_point_v<T>)
        return ArgumentKind::Float;
    else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>)
        return ArgumentKind::Int;
    else if constexpr (std::is_constructible_v<std::string, T>)
        return ArgumentKind::Text;
    else if constexpr (IsShared<T>::value)
        return ArgumentKind::Asset;
    else
        return ArgumentKind::Object;
}

template <class Argument>
std::type_index AssetTypeOf() {
    using T = std::remove_cvref_t<Argument>;
    if constexpr (IsShared<T>::value)
        return typeid(typename IsShared<T>::Target);
    else
        return typeid(void);
}

// Calls with the argument that the handler wants; an object or asset that is absent or of another type is not passed.
template <class Argument, class Call>
void WithArgument(const Value& value, Call call) {
    using T = std::remove_cvref_t<Argument>;
    constexpr ArgumentKind kind = ArgumentKindOf<Argument>();
    if constexpr (kind == ArgumentKind::Int || kind == ArgumentKind::Float) {
        // An int and a float stand in for each other: 2.7 for an int handler arrives as 2. A value
        // of another kind becomes 0, and the handler still runs.
        if (auto* number = std::get_if<int>(&value))
            call(static_cast<T>(*number));
        else if (auto* real = std::get_if<float>(&value))
            call(static_cast<T>(*real));
        else
            call(T{});
    } else if constexpr (kind == ArgumentKind::Text) {
        auto* text = std::get_if<std::string>(&value);
        // A std::string_view points into value, so the handler can use it during the call but must
        // not keep it.
        call(text ? T(*text) : T{});
    } else if constexpr (kind == ArgumentKind::Asset) {
        auto* asset = std::get_if<Shared<Asset>>(&value);
        call(asset ? std::dynamic_pointer_cast<typename IsShared<T>::Target>(*asset) : nullptr);
    } else {
        auto* reference = std::get_if<Ref<Object>>(&value);
        Object* object = reference ? reference->Get() : nullptr;
        const auto fitting = [&]<class Target>(Target*) -> Target* {
            if constexpr (std::is_same_v<std::remove_const_t<Target>, Object>)
                return object;
            else
                return object ? object->Get<std::remove_const_t<Target>>() : nullptr;
        };
        // A Ref or pointer can be empty, so such a handler is called even without a fitting
        // object, as one for an asset is. A reference can't: a handler that takes Button& is then
        // not called at all.
        if constexpr (IsRef<T>::value)
            call(T(fitting(static_cast<typename IsRef<T>::Target*>(nullptr))));
        else if constexpr (std::is_pointer_v<T>)
            call(fitting(T{}));
        else if (T* target = fitting(static_cast<T*>(nullptr)))
            call(*target);
    }
}

template <auto Handler, class Self, class... Arguments>
void Run(Self& self, Arguments&&... arguments) {
    // decltype doesn't run the handler, so it is called once. For one that returns a Routine, Self
    // needs a StartRoutine, as components have it.
    if constexpr (std::is_same_v<decltype((self.*Handler)(arguments...)), Routine>) {
        self.StartRoutine((self.*Handler)(arguments...));
    } else {
        (self.*Handler)(arguments...);
    }
}

// The template argument is what gets called; the unnamed parameter repeats it so that the compiler
// can read the signature. Base differs from Self when the method is inherited. A const method
// doesn't match.
template <auto Handler, class Self, class Base, class Result, class... Arguments>
HandlerInfo MakeHandler(std::string_view name, Result (Base::*)(Arguments...)) {
    static_assert(sizeof...(Arguments) <= 1, "a handler called by name takes at most one argument");
    if constexpr (sizeof...(Arguments) == 0) {
        return {name, ArgumentKind::None, typeid(void),
                [](Tracked& target, const Value&) { Run<Handler>(static_cast<Self&>(target)); }};
    } else {
        using Argument = std::tuple_element_t<0, std::tuple<Arguments...>>;
        return {name, ArgumentKindOf<Argument>(), AssetTypeOf<Argument>(), [](Tracked& target, const Value& value) {
                    WithArgument<Argument>(
                        value, [&](auto&& argument) { Run<Handler>(static_cast<Self&>(target), argument); });
                }};
    }
}

}  // namespace detail

// Which of the handlers that run every frame a component class overrides. Derived from it, since they are protected.
template <class T>
struct HandlersOf : T {
    // The type of &HandlersOf::OnFrame names the class whose declaration is found first, from T
    // upwards. For TextInput it is void (TextInput::*)(), so frame is true; without an override on
    // the way it remains Component's. An override in a class between the two counts, too.
    static constexpr bool frame = !std::is_same_v<decltype(&HandlersOf::OnFrame), void (Component::*)()>;
    static constexpr bool lateFrame = !std::is_same_v<decltype(&HandlersOf::OnLateFrame), void (Component::*)()>;
    static constexpr bool fixedStep = !std::is_same_v<decltype(&HandlersOf::OnFixedStep), void (Component::*)()>;
};

template <class T>
const ValueType& ValueTypeOf() {
    // Made at the first call and kept, so fields can hold its address, and the order in which .cpp
    // files register doesn't matter. The fields of a record are not looked at here, which lets a
    // record hold a list of its own type.
    static const ValueType type = detail::MakeValueType<T>();
    return type;
}

template <class T>
class TypeBuilder {
public:
    explicit TypeBuilder(std::string_view name) : info_(Types::Register({.name = name, .id = typeid(T)})) {
        if constexpr (requires(T& record) { record.PrepareFor(std::string_view()); }) {
            info_.prepareFor = [](void* self, std::string_view given) { static_cast<T*>(self)->PrepareFor(given); };
        }
        if constexpr (std::is_base_of_v<Component, T>) {
            // The cast to T* comes first, because fields are reached from a void* that must point
            // at a T, and in a class with several bases the Component part need not lie at its
            // start.
            info_.fromComponent = [](Component& component) -> void* { return static_cast<T*>(&component); };
            // An abstract class can be described as the base of others, but gets no way to be
            // created.
            if constexpr (!std::is_abstract_v<T>) {
                info_.createComponent = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
            }
            info_.onFrame = HandlersOf<T>::frame;
            info_.onLateFrame = HandlersOf<T>::lateFrame;
            info_.onFixedStep = HandlersOf<T>::fixedStep;
        }
        if constexpr (std::is_base_of_v<Asset, T>) {
            info_.fromAsset = [](Asset& asset) -> void* { return static_cast<T*>(&asset); };
            if constexpr (!std::is_abstract_v<T>)
                info_.createAsset = []() -> Shared<Asset> { return std::make_shared<T>(); };
        }
    }

    template <class B>
    TypeBuilder& Base() {
        static_assert(std::is_base_of_v<B, T>);
        // Keeps just the id, so the base may be registered later than this class. There is room
        // for one: a second BASE would replace the first.
        info_.baseId = typeid(B);
        info_.toBase = [](void* self) -> void* { return static_cast<B*>(static_cast<T*>(self)); };
        return *this;
    }
    template <auto Member>
    TypeBuilder& Field(std::string_view name) {
        using Value = std::remove_reference_t<decltype(std::declval<T&>().*Member)>;
        info_.fields.push_back(
            {name, &ValueTypeOf<Value>(), [](void* owner) -> void* { return &(static_cast<T*>(owner)->*Member); }});
        return *this;
    }
    template <auto Handler>
    TypeBuilder& Handles(std::string_view name) {
        info_.handlers.push_back(detail::MakeHandler<Handler, T>(name, Handler));
        return *this;
    }
    // For enumerations. The body is compiled just where it is used, so other types need no
    // conversion to int.
    TypeBuilder& Member(std::string_view name, T value, std::string_view text = {}) {
        info_.members.push_back({name, static_cast<int>(value), text});
        return *this;
    }

private:
    TypeInfo& info_;
};

// Picks one of several overloads by its signature.
template <class Signature>
struct OverloadOf;
template <class Result, class... Arguments>
struct OverloadOf<Result(Arguments...)> {
    // An overloaded &Self::Show passed to a parameter of this type leaves one candidate: void(int)
    // picks Show(int). It is constexpr because the result becomes a template argument.
    template <class T>
    static constexpr auto Of(Result (T::*handler)(Arguments...)) {
        return handler;
    }
};

}  // namespace engine

// The parts bring their own dots, so no commas stand between them: BASE(Component) FIELDS(a, b)
// becomes .Base<Component>().Field<&Self::a>("a").Field<&Self::b>("b"). The name of the static
// contains the line, so that one .cpp file can hold several. Fields and handlers are named from
// outside the class and must be public.
#define DESCRIBE(Type, ...)                                                    \
    [[maybe_unused]] static const bool ENGINE_JOIN(described, __LINE__) = [] { \
        using Self = Type;                                                     \
        ::engine::TypeBuilder<Self>(#Type) __VA_ARGS__;                        \
        return true;                                                           \
    }();
#define DESCRIBE_ENUM(Type, ...) DESCRIBE(Type, __VA_ARGS__)

#define BASE(Type) .Base<Type>()
#define FIELDS(...) ENGINE_EACH(ENGINE_FIELD, __VA_ARGS__)
#define HANDLERS(...) ENGINE_EACH(ENGINE_HANDLER, __VA_ARGS__)
#define HANDLER(name, signature) .Handles<::engine::OverloadOf<signature>::Of<Self>(&Self::name)>(#name)
#define MEMBERS(...) ENGINE_EACH(ENGINE_MEMBER, __VA_ARGS__)
#define MEMBER(name, text) .Member(#name, Self::name, text)

#define ENGINE_FIELD(name) .Field<&Self::name>(#name)
#define ENGINE_HANDLER(name) .Handles<&Self::name>(#name)
#define ENGINE_MEMBER(name) .Member(#name, Self::name)

// Two steps, since ## pastes its arguments unexpanded: in one step the name would be
// described__LINE__ each time.
#define ENGINE_JOIN(a, b) ENGINE_JOIN_EXPANDED(a, b)
#define ENGINE_JOIN_EXPANDED(a, b) a##b

// Applies a macro to each of its arguments, up to 300 or so.
#define ENGINE_PARENTHESES ()
// Four levels of four make 4 * 4 * 4 * 4 = 256 scans at the bottom, and the outer levels add some.
// With a longer list an ENGINE_AGAIN is left over, and the file doesn't compile.
#define ENGINE_EXPAND(...) ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(__VA_ARGS__))))
#define ENGINE_EXPAND4(...) ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND3(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) __VA_ARGS__
#define ENGINE_EACH(macro, ...) __VA_OPT__(ENGINE_EXPAND(ENGINE_NEXT(macro, __VA_ARGS__)))
// A macro is not expanded inside itself, so the rest of the list waits as ENGINE_AGAIN () (macro,
// ...) for the next scan. With a and b, the first scan writes macro(a) and the second macro(b),
// where __VA_OPT__ finds nothing more and ends it.
#define ENGINE_NEXT(macro, first, ...) macro(first) __VA_OPT__(ENGINE_AGAIN ENGINE_PARENTHESES(macro, __VA_ARGS__))
#define ENGINE_AGAIN() ENGINE_NEXT
