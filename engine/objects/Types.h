#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/objects/Asset.h"
#include "engine/objects/Component.h"
#include "engine/objects/Event.h"

namespace engine {

struct TypeInfo;

enum class Kind {
    Bool,
    Int,  // of any width
    Float,
    Double,
    Text,
    Enum,       // written by its member's name or as a number; unknown numbers are kept
    Vector2,    // "1 2"
    Vector3,    // "1 2 3"
    Color,      // "#FF5AA0"
    Rect,       // "x y width height"
    Borders,    // "left bottom right top", "sideways upright", or one length for all four
    Reference,  // Ref of an object or a component
    Asset,      // Shared asset
    List,       // std::vector
    Record,     // a described struct
    Calls       // an Event's authored calls
};

struct EnumMember {
    std::string_view name;
    int value;
    std::string_view text;  // a description for the player or for stored keys; may be empty
};

// How to read, write and copy a value of a C++ type that is only known at run time. `value` points to it.
struct ValueType {
    Kind kind;
    std::type_index id;
    std::type_index target = typeid(void);  // what a Reference or an Asset points to

    double (*getNumber)(const void* value) = nullptr;  // Bool, Int, Float, Double, Enum
    void (*setNumber)(void* value, double number) = nullptr;
    void (*copy)(const void* from, void* to) = nullptr;

    Tracked* (*getReference)(const void* value) = nullptr;
    bool (*setReference)(void* value, Tracked* target) = nullptr;  // false: it is of another type
    bool (*setFromObject)(void* value, Object& object) = nullptr;  // the object, or the fitting component on it

    Shared<Asset> (*getAsset)(const void* value) = nullptr;
    bool (*setAsset)(void* value, const Shared<Asset>& asset) = nullptr;

    const ValueType* element = nullptr;  // List
    std::size_t (*size)(const void* value) = nullptr;
    void (*resize)(void* value, std::size_t size) = nullptr;
    void* (*at)(void* value, std::size_t index) = nullptr;

    AuthoredCalls* (*calls)(void* value) = nullptr;

    const TypeInfo* Record() const;  // of a Record, nothing if it is not described
    std::span<const EnumMember> Members() const;
};

struct FieldInfo {
    std::string_view name;
    const ValueType* type;
    void* (*address)(void* owner);  // owner: the object of the class that declared the field
};

enum class ArgumentKind { None, Int, Float, Text, Object, Asset };  // in the order of the alternatives of Value
inline ArgumentKind KindOf(const Value& value) { return static_cast<ArgumentKind>(value.index()); }

struct HandlerInfo {
    std::string_view name;
    ArgumentKind argument;
    std::type_index argumentType;
    void (*call)(Tracked& target, const Value& argument);
};

// What is known by name about a component, an authored asset, a record or an enumeration: the DESCRIBE in its .cpp.
struct TypeInfo {
    std::string_view name;  // without namespace
    std::type_index id;
    std::type_index baseId = typeid(void);
    std::vector<FieldInfo> fields;  // its own, in the order of their description
    std::vector<HandlerInfo> handlers;
    std::vector<EnumMember> members;

    void (*prepareFor)(void* self, std::string_view attribute) = nullptr;  // see Describe.h

    std::unique_ptr<Component> (*createComponent)() = nullptr;  // for components that are not abstract
    Shared<Asset> (*createAsset)() = nullptr;
    void* (*fromComponent)(Component& component) = nullptr;  // the address that `FieldInfo::address` wants
    void* (*fromAsset)(Asset& asset) = nullptr;
    void* (*toBase)(void* self) = nullptr;

    // Whether the class overrides these handlers: a frame calls no others.
    bool onFrame = false, onLateFrame = false, onFixedStep = false;

    const TypeInfo* Base() const;

    // Calls visit(field, address of its value) for every field, those of the base first.
    template <class Visit>
    void VisitFields(void* self, Visit visit) const {
        if (const TypeInfo* base = Base()) base->VisitFields(toBase(self), visit);
        for (const FieldInfo& field : fields) visit(field, field.address(self));
    }
    const HandlerInfo* FindHandler(std::string_view handler, ArgumentKind argument) const;  // None fits any
    bool HasHandler(std::string_view handler) const;
};

class Types {
public:
    static const TypeInfo* Find(std::string_view name);
    static const TypeInfo* Find(std::type_index id);
    static std::vector<const TypeInfo*> All();

private:
    template <class T>
    friend class TypeBuilder;
    static TypeInfo& Register(TypeInfo info);
};

const EnumMember* EnumMemberOf(std::type_index type, int value);
std::optional<int> EnumValueOf(std::type_index type, std::string_view text);

// The name of an enumeration's member, and the text described with it; empty for an unknown value.
template <class E>
std::string_view EnumName(E value) {
    const EnumMember* member = EnumMemberOf(typeid(E), static_cast<int>(value));
    return member ? member->name : std::string_view();
}
template <class E>
std::string_view EnumText(E value) {
    const EnumMember* member = EnumMemberOf(typeid(E), static_cast<int>(value));
    return member ? member->text : std::string_view();
}

// The member of that name, or the value of that number.
template <class E>
std::optional<E> ParseEnum(std::string_view text) {
    const auto value = EnumValueOf(typeid(E), text);
    return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

}  // namespace engine
