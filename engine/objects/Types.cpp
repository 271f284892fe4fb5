#include "engine/objects/Types.h"

#include <cstdio>
#include <deque>
#include <unordered_map>

#include "engine/base/Date.h"
#include "engine/base/Format.h"
#include "engine/objects/Describe.h"

namespace engine {
namespace {

// Filled before main() by the DESCRIBE statements, in whatever order the files were linked.
struct Registry {
    std::deque<TypeInfo> all;
    std::unordered_map<std::string_view, TypeInfo*> byName;
    std::unordered_map<std::type_index, TypeInfo*> byId;
};
Registry& registry() {
    static Registry registry;
    return registry;
}

DESCRIBE_ENUM(Weekday, MEMBERS(Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday))

}  // namespace

TypeInfo& Types::Register(TypeInfo info) {
    Registry& known = registry();
    TypeInfo& added = known.all.emplace_back(std::move(info));
    if (!known.byName.emplace(added.name, &added).second) {
        std::fprintf(stderr, "Two classes are described as \"%s\"\n", added.name.data());
        std::abort();
    }
    known.byId.emplace(added.id, &added);
    return added;
}

const TypeInfo* Types::Find(std::string_view name) {
    const auto found = registry().byName.find(name);
    return found == registry().byName.end() ? nullptr : found->second;
}

const TypeInfo* Types::Find(std::type_index id) {
    const auto found = registry().byId.find(id);
    return found == registry().byId.end() ? nullptr : found->second;
}

std::vector<const TypeInfo*> Types::All() {
    std::vector<const TypeInfo*> all;
    for (const TypeInfo& type : registry().all) all.push_back(&type);
    return all;
}

const TypeInfo& TypeInfoOf(const std::type_info& type) {
    const TypeInfo* info = Types::Find(std::type_index(type));
    if (!info) throw std::logic_error(std::string(type.name()) + " has no DESCRIBE");
    return *info;
}

const TypeInfo* ValueType::Record() const { return Types::Find(id); }

std::span<const EnumMember> ValueType::Members() const {
    const TypeInfo* type = Types::Find(id);
    return type ? std::span(type->members) : std::span<const EnumMember>();
}

const TypeInfo* TypeInfo::Base() const { return toBase ? Types::Find(baseId) : nullptr; }

const HandlerInfo* TypeInfo::FindHandler(std::string_view handler, ArgumentKind argument) const {
    const HandlerInfo* fallback = nullptr;
    for (const TypeInfo* type = this; type; type = type->Base()) {
        for (const HandlerInfo& each : type->handlers) {
            if (each.name != handler) continue;
            if (each.argument == argument) return &each;
            const bool fits = argument == ArgumentKind::None || each.argument == ArgumentKind::None ||
                              (argument == ArgumentKind::Int && each.argument == ArgumentKind::Float);
            if (fits && (!fallback || each.argument == ArgumentKind::None)) fallback = &each;
        }
    }
    return fallback;
}

bool TypeInfo::HasHandler(std::string_view handler) const {
    for (const TypeInfo* type = this; type; type = type->Base()) {
        for (const HandlerInfo& each : type->handlers) {
            if (each.name == handler) return true;
        }
    }
    return false;
}

const EnumMember* EnumMemberOf(std::type_index type, int value) {
    if (const TypeInfo* info = Types::Find(type)) {
        for (const EnumMember& member : info->members) {
            if (member.value == value) return &member;
        }
    }
    return nullptr;
}

std::optional<int> EnumValueOf(std::type_index type, std::string_view text) {
    if (const TypeInfo* info = Types::Find(type)) {
        for (const EnumMember& member : info->members) {
            if (member.name == text) return member.value;
        }
    }
    return ParseNumber<int>(text);
}

}  // namespace engine
