#include "engine/animation/AnimationClip.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>

#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/FieldReader.h"
#include "engine/storage/Resources.h"

namespace engine {
namespace {

// The floats that a value of this kind is made of; 0 for single numbers of any width.
std::size_t FloatsIn(Kind kind) {
    switch (kind) {
        case Kind::Vector2:
            return 2;
        case Kind::Vector3:
            return 3;
        case Kind::Color:
        case Kind::Rect:
        case Kind::Borders:
            return 4;
        default:
            return 0;
    }
}

// Takes the time away from "0.1: 12".
std::optional<float> TakeTime(std::string_view& text) {
    float time = 0;
    const std::size_t colon = text.find(':');
    if (colon == std::string_view::npos) return std::nullopt;
    if (!FieldReader::Parse(ValueTypeOf<float>(), &time, text.substr(0, colon))) return std::nullopt;
    text = Trimmed(text.substr(colon + 1));
    return time;
}

// Takes the ease away from "12 Overshoot".
Ease TakeEase(std::string_view& text) {
    const std::size_t space = text.find_last_of(' ');
    for (const EnumMember& ease : ValueTypeOf<Ease>().Members()) {
        if (space == std::string_view::npos || text.substr(space + 1) != ease.name) continue;
        text = Trimmed(text.substr(0, space));
        return static_cast<Ease>(ease.value);
    }
    return Key().ease;
}

KeyValue ParseValue(const ValueType& type, std::string_view field, std::string_view text) {
    if (type.kind == Kind::Text) return std::string(text);
    if (type.kind == Kind::Asset) {
        if (auto asset = Resources::Load(text, type.target)) return asset;
        throw std::runtime_error(Format("there is no fitting asset \"{0}\"", text));
    }
    std::array<double, 2> value{};  // has room for all numbers, vectors and colours
    if (FieldReader::Parse(type, value.data(), text)) return ReadValue(type, value.data());
    float number = 0;  // one for all axes, as in scene files
    if (FloatsIn(type.kind) > 0 && FieldReader::Parse(ValueTypeOf<float>(), &number, text)) {
        if (field == "rotation") return Vector4(0, 0, number, 0);
        if (field == "scale" || field == "stretch") return Vector4(number);
    }
    throw std::runtime_error(Format("\"{0}\" can't be read as a value of this field", text));
}

}  // namespace

bool IsSmooth(const ValueType& type) {
    return type.kind == Kind::Float || type.kind == Kind::Double || FloatsIn(type.kind) > 0;
}

KeyValue ReadValue(const ValueType& type, const void* address) {
    if (type.kind == Kind::Text) return *static_cast<const std::string*>(address);
    if (type.kind == Kind::Asset) return type.getAsset(address);
    Vector4 numbers;
    if (const std::size_t floats = FloatsIn(type.kind)) {
        std::memcpy(&numbers.x, address, floats * sizeof(float));
    } else {
        numbers.x = static_cast<float>(type.getNumber(address));
    }
    return numbers;
}

void WriteValue(const ValueType& type, void* address, const KeyValue& value) {
    if (auto* text = std::get_if<std::string>(&value)) {
        *static_cast<std::string*>(address) = *text;
    } else if (auto* asset = std::get_if<Shared<Asset>>(&value)) {
        type.setAsset(address, *asset);
    } else if (const std::size_t floats = FloatsIn(type.kind)) {
        std::memcpy(address, &std::get<Vector4>(value).x, floats * sizeof(float));
    } else {
        type.setNumber(address, std::get<Vector4>(value).x);
    }
}

const ValueType& Track::Type() const { return field ? *field->type : ValueTypeOf<bool>(); }

void Track::Read(std::string_view text, float length) {
    const ValueType& value = Type();
    const auto count = static_cast<float>(1 + std::count(text.begin(), text.end(), ','));
    const bool isTimed = text.find(':') != std::string_view::npos;
    for (std::size_t comma = 0; comma != std::string_view::npos;) {
        comma = text.find(',');
        std::string_view one = Trimmed(text.substr(0, comma));
        if (comma != std::string_view::npos) text.remove_prefix(comma + 1);
        const auto index = static_cast<float>(keys.size());
        const auto time = TakeTime(one);
        if (!time && isTimed && !keys.empty()) throw std::runtime_error(Format("\"{0}\" has no time", one));
        if (time && !keys.empty() && *time < keys.back().time) throw std::runtime_error("the times go backwards");
        const Ease ease = IsSmooth(value) ? TakeEase(one) : Ease::Hold;
        keys.push_back({time.value_or(index * length / count), ParseValue(value, field ? field->name : "", one), ease});
    }
}

bool Track::IsOfSameValue(const Track& other) const {
    return object == other.object && part == other.part && type == other.type && field == other.field;
}

const Key& Track::LastKey(float time) const {
    auto next = std::find_if(keys.begin(), keys.end(), [&](const Key& key) { return key.time > time; });
    return next == keys.begin() ? *next : *std::prev(next);
}

Vector4 Track::NumbersAt(float time, float length, bool loops) const {
    const auto next = std::find_if(keys.begin(), keys.end(), [&](const Key& key) { return key.time > time; });
    if (!loops && next == keys.begin()) return std::get<Vector4>(keys.front().value);
    if (!loops && next == keys.end()) return std::get<Vector4>(keys.back().value);
    // In a loop, the last key is followed by the first.
    const Key& from = next == keys.begin() ? keys.back() : *std::prev(next);
    const Key& to = next == keys.end() ? keys.front() : *next;
    const float start = next == keys.begin() ? from.time - length : from.time;
    const float end = next == keys.end() ? to.time + length : to.time;
    const float share = end > start ? Eased(to.ease, (time - start) / (end - start)) : 0;
    const Vector4 first = std::get<Vector4>(from.value), last = std::get<Vector4>(to.value);
    return first + (last - first) * share;
}

}  // namespace engine
