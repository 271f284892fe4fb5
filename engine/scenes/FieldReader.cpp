#include "engine/scenes/FieldReader.h"

#include "engine/base/Color.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/objects/Object.h"
#include "engine/storage/Resources.h"

namespace engine {
namespace {

// The text before `end`; what follows the character there is left in `text`.
std::string_view TakeUpTo(std::size_t end, std::string_view& text) {
    end = std::min(end, text.size());
    const std::string_view taken = Trimmed(text.substr(0, end));
    text.remove_prefix(std::min(end + 1, text.size()));
    return taken;
}
std::string_view TakeUpTo(char mark, std::string_view& text) { return TakeUpTo(text.find(mark), text); }

// The first of several calls: a semicolon between quotes belongs to an argument.
std::string_view TakeCall(std::string_view& text) {
    bool quoted = false;
    std::size_t end = 0;
    for (; end < text.size() && (quoted || text[end] != ';'); ++end) quoted ^= text[end] == '\'';
    return TakeUpTo(end, text);
}

template <std::size_t Count>
bool Numbers(std::string_view text, std::array<float, Count>& numbers, std::size_t least = Count) {
    std::size_t count = 0;
    for (text = Trimmed(text); !text.empty(); text = Trimmed(text)) {
        const auto number = ParseNumber<double>(TakeUpTo(' ', text));
        if (!number || count == Count) return false;
        numbers[count++] = static_cast<float>(*number);
    }
    return count >= least;
}

// The first object in the tree that fits and has this name, or this end of its path.
template <class Fits>
Object* FindIn(Object& tree, std::string_view path, const Fits& fits) {
    const std::size_t slash = path.find('/');
    if (tree.name == path.substr(0, slash)) {
        Object* named = &tree;
        if (slash != std::string_view::npos) named = tree.Find(path.substr(slash + 1));
        if (named && fits(*named)) return named;
    }
    for (const auto& child : tree.Children()) {
        if (Object* found = FindIn(*child, path, fits)) return found;
    }
    return nullptr;
}
template <class Fits>
Object* FindNearest(Object* scope, std::string_view path, const Fits& fits) {
    if (!scope) return nullptr;
    if (path == ".") return fits(*scope) ? scope : nullptr;
    for (const auto& child : scope->Children()) {  // before the object itself, which may have the same name
        if (Object* found = FindIn(*child, path, fits)) return found;
    }
    for (Object* around = scope; around; around = around->Parent()) {
        if (Object* found = FindIn(*around, path, fits)) return found;
    }
    return nullptr;
}

}  // namespace

void FieldReader::Read(const TypeInfo& type, void* owner, pugi::xml_node element) const {
    const auto find = [&](std::string_view name) {
        std::pair<const ValueType*, void*> found{};
        type.VisitFields(owner, [&](const FieldInfo& field, void* value) {
            if (field.name == name) found = {field.type, value};
        });
        return found;
    };
    if (type.prepareFor) {
        for (const pugi::xml_attribute attribute : element.attributes()) type.prepareFor(owner, attribute.name());
    }
    for (const pugi::xml_attribute attribute : element.attributes()) {
        const auto [field, value] = find(attribute.name());
        if (field) {
            ReadText(*field, value, attribute.value(), element);
        } else if (std::string_view(attribute.name()) != "enabled") {
            Complain(element, Format("{0} has no field \"{1}\"", type.name, attribute.name()));
        }
    }
    for (const pugi::xml_node child : element.children()) {
        if (child.type() != pugi::node_element) continue;
        const auto [field, value] = find(child.name());
        if (field) {
            ReadElement(*field, value, child);
        } else {
            Complain(child, Format("{0} has no field \"{1}\"", type.name, child.name()));
        }
    }
}

Shared<Asset> FieldReader::NewAsset(pugi::xml_node element) const {
    const TypeInfo* type = Types::Find(element.name());
    if (!type || !type->createAsset) {
        Complain(element, Format("there is no kind of asset called \"{0}\"", element.name()));
        return nullptr;
    }
    auto asset = type->createAsset();
    Read(*type, type->fromAsset(*asset), element);
    return asset;
}

bool FieldReader::Parse(const ValueType& type, void* value, std::string_view text) {
    std::array<float, 4> numbers{};
    switch (type.kind) {
        case Kind::Text:
            *static_cast<std::string*>(value) = text;
            return true;
        case Kind::Bool:
            if (text != "true" && text != "false") return false;
            type.setNumber(value, text == "true");
            return true;
        case Kind::Enum: {
            const auto member = EnumValueOf(type.id, text);
            if (member) type.setNumber(value, *member);
            return member.has_value();
        }
        case Kind::Int:
        case Kind::Float:
        case Kind::Double: {
            const auto number = ParseNumber<double>(text);
            if (!number || (type.kind != Kind::Float && type.kind != Kind::Double && *number != std::floor(*number))) {
                return false;
            }
            type.setNumber(value, *number);
            return true;
        }
        case Kind::Vector2:
            if (!Numbers(text, numbers, 2) || numbers[2] != 0) return false;
            *static_cast<Vector2*>(value) = {numbers[0], numbers[1]};
            return true;
        case Kind::Vector3:
            if (!Numbers(text, numbers, 2)) return false;
            *static_cast<Vector3*>(value) = {numbers[0], numbers[1], numbers[2]};
            return true;
        case Kind::Rect:
            if (!Numbers(text, numbers)) return false;
            *static_cast<Rect*>(value) = {numbers[0], numbers[1], numbers[2], numbers[3]};
            return true;
        case Kind::Borders: {
            std::array<float, 2> pair{};
            std::array<float, 1> one{};
            if (Numbers(text, one)) {
                numbers = {one[0], one[0], one[0], one[0]};
            } else if (Numbers(text, pair)) {
                numbers = {pair[0], pair[1], pair[0], pair[1]};
            } else if (!Numbers(text, numbers)) {
                return false;
            }
            *static_cast<Borders*>(value) = {numbers[0], numbers[1], numbers[2], numbers[3]};
            return true;
        }
        case Kind::Color: {
            const auto color = Color::Parse(text);
            if (color) *static_cast<Color*>(value) = *color;
            return color.has_value();
        }
        default:
            return false;
    }
}

void FieldReader::ReadText(const ValueType& type, void* value, std::string_view text, pugi::xml_node element) const {
    if (type.kind == Kind::Reference) {
        ReadReference(type, value, text, element);
    } else if (type.kind == Kind::Calls) {
        ReadCalls(*type.calls(value), text, element);
    } else if (type.kind == Kind::Asset) {
        auto asset = text.empty() ? nullptr : Resources::Load(text, type.target);
        if (!text.empty() && !asset) Complain(element, Format("there is no fitting asset \"{0}\"", text));
        type.setAsset(value, asset);
    } else if (type.kind == Kind::List) {
        type.resize(value, 0);
        while (!text.empty()) {
            const std::string_view item = TakeUpTo(',', text);
            type.resize(value, type.size(value) + 1);
            ReadText(*type.element, type.at(value, type.size(value) - 1), item, element);
        }
    } else if (!Parse(type, value, text)) {
        Complain(element, Format("\"{0}\" can't be read as a value of this field", text));
    }
}

void FieldReader::ReadElement(const ValueType& type, void* value, pugi::xml_node element) const {
    const auto child = element.find_child([](pugi::xml_node node) { return node.type() == pugi::node_element; });
    if (type.kind == Kind::Record) {
        if (const TypeInfo* record = type.Record()) return Read(*record, value, element);
        Complain(element, "the records of this field are not described");
    } else if (type.kind == Kind::List && child) {
        type.resize(value, 0);
        for (const pugi::xml_node item : element.children()) {
            if (item.type() != pugi::node_element) continue;
            type.resize(value, type.size(value) + 1);
            void* added = type.at(value, type.size(value) - 1);
            const bool isInline = type.element->kind == Kind::Asset && std::string_view(item.name()) != "item";
            if (!isInline) {
                ReadElement(*type.element, added, item);
            } else if (!type.element->setAsset(added, NewAsset(item))) {
                Complain(item, "this kind of asset does not fit here");
            }
        }
    } else if (type.kind == Kind::Asset && child) {
        if (!type.setAsset(value, NewAsset(child))) Complain(child, "this kind of asset does not fit here");
    } else {
        ReadText(type, value, type.kind == Kind::Text ? element.child_value() : Trimmed(element.child_value()),
                 element);
    }
}

void FieldReader::ReadReference(const ValueType& type, void* value, std::string_view text,
                                pugi::xml_node element) const {
    type.setReference(value, nullptr);
    if (text.empty()) return;
    if (text.starts_with('/')) {
        const auto loaded = Resources::Load<Template>(text.substr(1));
        if (loaded && type.setFromObject(value, loaded->Root())) return Resources::Keep(loaded);
    } else if (FindNearest(scope_, text, [&](Object& object) { return type.setFromObject(value, object); })) {
        return;
    }
    Complain(element, Format("\"{0}\" names nothing that fits here", text));
}

void FieldReader::ReadCalls(AuthoredCalls& calls, std::string_view text, pugi::xml_node element) const {
    calls.calls.clear();
    while (!text.empty()) {
        const std::string_view one = TakeCall(text);
        AuthoredCall call;
        if (ReadCall(call, one)) {
            calls.calls.push_back(std::move(call));
        } else {
            Complain(element, Format("\"{0}\" names no handler that can be called so", one));
        }
    }
}

// "path/Handler(argument)", "path/Component.Handler", "Handler"
bool FieldReader::ReadCall(AuthoredCall& call, std::string_view text) const {
    const bool hasArgument = text.find('(') != std::string_view::npos;
    if (hasArgument && !text.ends_with(')')) return false;
    std::string_view target = TakeUpTo('(', text);
    const std::string_view argument = text.substr(0, text.size() - (hasArgument ? 1 : 0));
    const std::size_t slash = target.rfind('/');
    const std::string_view path = slash == std::string_view::npos ? std::string_view() : target.substr(0, slash);
    if (slash != std::string_view::npos) target.remove_prefix(slash + 1);
    const std::size_t dot = target.find('.');
    const std::string_view typeName = dot == std::string_view::npos ? std::string_view() : target.substr(0, dot);
    if (dot != std::string_view::npos) target.remove_prefix(dot + 1);

    const TypeInfo* type = nullptr;  // of what is called
    const auto take = [&](Tracked& called, const TypeInfo& info) {
        if ((!typeName.empty() && info.name != typeName) || !info.HasHandler(target)) return false;
        call.target = called;
        type = &info;
        return true;
    };
    const auto hasHandler = [&](Object& object) {
        for (const auto& component : object.Components()) {
            if (take(*component, component->Type())) return true;
        }
        return take(object, TypeInfoOf(typeid(Object)));
    };
    if (path.empty()) {
        Object* around = scope_;
        while (around && !hasHandler(*around)) around = around->Parent();
    } else {
        FindNearest(scope_, path, hasHandler);
    }
    if (!type) return false;

    bool understood = true;
    if (hasArgument) {
        const HandlerInfo* any = type->FindHandler(target, ArgumentKind::Asset);
        call.constant = ReadArgument(argument, any ? any->argumentType : typeid(void), understood);
    }
    call.handler = type->FindHandler(target, KindOf(call.constant));
    return understood && call.handler;
}

Value FieldReader::ReadArgument(std::string_view text, std::type_index assetType, bool& understood) const {
    if (text.size() >= 2 && text.front() == '\'' && text.back() == '\'')
        return std::string(text.substr(1, text.size() - 2));
    if (text == "true" || text == "false") return text == "true" ? 1 : 0;
    if (const auto number = ParseNumber<double>(text)) {
        if (text.find_first_of(".e") == std::string_view::npos) return Truncate<int>(*number);
        return static_cast<float>(*number);
    }
    if (assetType != typeid(void)) {
        auto asset = Resources::Load(text, assetType);
        understood = asset != nullptr;
        return asset;
    }
    Object* object = FindNearest(scope_, text, [](Object&) { return true; });
    understood = object != nullptr;
    return Ref<Object>(object);
}

void FieldReader::Complain(pugi::xml_node element, std::string_view text) const {
    Log::Error("{0}: {1}", file_.Place(element), text);
}

}  // namespace engine
