#include "engine/storage/JsonRecord.h"

#include <array>
#include <charconv>
#include <stdexcept>

#include "engine/objects/Object.h"
#include "engine/objects/Types.h"
#include "engine/storage/Json.h"

namespace engine {
namespace {

Json Write(const ValueType& type, void* value);
void Read(Json& node, const ValueType& type, void* value);

const TypeInfo& Described(const TypeInfo* type, std::type_index id) {
    if (!type) throw std::logic_error(std::string(id.name()) + " has no DESCRIBE");
    return *type;
}

// The double that is written like the float: 0.1, and not 0.10000000149011612.
double Widened(float number) {
    std::array<char, 32> text;
    const char* const end = std::to_chars(text.data(), text.data() + text.size(), number).ptr;
    double wide = 0;
    std::from_chars(text.data(), end, wide);
    return wide;
}

Json WriteFields(const TypeInfo& type, void* record) {
    Json object(Json::Type::Object);
    type.VisitFields(record,
                     [&](const FieldInfo& field, void* value) { object[field.name] = Write(*field.type, value); });
    return object;
}

// Absent for types without a JSON form.
Json Write(const ValueType& type, void* value) {
    switch (type.kind) {
        case Kind::Bool:
            return type.getNumber(value) != 0;
        case Kind::Int:
        case Kind::Enum:
        case Kind::Double:
            return type.getNumber(value);
        case Kind::Float:
            return Widened(*static_cast<const float*>(value));
        case Kind::Text:
            return *static_cast<const std::string*>(value);
        case Kind::Record:
            return WriteFields(Described(type.Record(), type.id), value);
        case Kind::List: {
            Json list(Json::Type::Array);
            for (std::size_t i = 0; i < type.size(value); ++i) list.Add(Write(*type.element, type.at(value, i)));
            return list;
        }
        default:
            return {};
    }
}

void ReadFields(Json& object, const TypeInfo& type, void* record) {
    type.VisitFields(record, [&](const FieldInfo& field, void* value) {
        if (object.Has(field.name)) Read(object[field.name], *field.type, value);
    });
}

// Leaves the value alone when the node is of another kind.
void Read(Json& node, const ValueType& type, void* value) {
    const Json::Type is = node.GetType();
    const bool isPlain = is == Json::Type::Bool || is == Json::Type::Number || is == Json::Type::Text;
    if (type.kind == Kind::Text && isPlain) {
        *static_cast<std::string*>(value) = node.Text();
    } else if (type.kind == Kind::Record && is == Json::Type::Object) {
        ReadFields(node, Described(type.Record(), type.id), value);
    } else if (type.kind == Kind::List && is == Json::Type::Array) {
        type.resize(value, 0);
        type.resize(value, node.Size());
        for (std::size_t i = 0; i < node.Size(); ++i) Read(node[i], *type.element, type.at(value, i));
    } else if (type.kind == Kind::Bool && is == Json::Type::Text) {
        type.setNumber(value, node.Bool());
    } else if (type.setNumber && isPlain) {
        type.setNumber(value, node.Number());
    }
}

}  // namespace

std::string detail::WriteJson(const std::type_info& type, const void* record) {
    return WriteFields(Described(Types::Find(type), type), const_cast<void*>(record)).Write();
}

void detail::ReadJson(std::string_view text, const std::type_info& type, void* record) {
    Json object = Json::ParseObject(text);
    ReadJson(object, type, record);
}

void detail::ReadJson(Json& object, const std::type_info& type, void* record) {
    ReadFields(object, Described(Types::Find(type), type), record);
}

}  // namespace engine
