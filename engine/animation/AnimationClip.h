#pragma once

#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/Math.h"
#include "engine/objects/Types.h"
#include "engine/scenes/XmlFile.h"
#include "engine/tween/Ease.h"

namespace engine {

// Numbers, vectors and colours are all kept as a Vector4.
using KeyValue = std::variant<Vector4, std::string, Shared<Asset>>;

struct Key {
    float time;
    KeyValue value;
    Ease ease = Ease::InOut;  // from the last key to this one
};

// An element of an authored file. It is kept to be read later, when the objects exist that it names.
struct SourceElement {
    Shared<XmlFile> file;
    pugi::xml_node element;

    std::string Place() const { return file->Place(element); }
};

// How one value changes during a clip. It is written as a list of keys: time in seconds, value and, if wanted, ease:
//
//     rotation="0, 0.1: 12 Overshoot, 0.4: 5"
//
// Keys without times are spread evenly, so that sprite="a, b, c, d" is a flip-book. A single key holds all the time.
struct Track {
    std::string object;      // the path from the animator's object; empty for that object itself
    std::string part;        // or the name of a part of the animator's figure
    const TypeInfo* type;    // of the object, component or part pose that has the field
    const FieldInfo* field;  // null for an object's `active`, which is no field
    std::vector<Key> keys;
    SourceElement source;

    const ValueType& Type() const;
    void Read(std::string_view text, float length);  // throws when it can't be understood

    bool IsOfSameValue(const Track& other) const;
    const Key& LastKey(float time) const;
    Vector4 NumbersAt(float time, float length, bool loops) const;
};

// A movement. It is written as a <state> in the file of an AnimatorController, and found by the name of that state:
// Resources::Load<AnimationClip>("characters/lumi/moves#Idle").
class AnimationClip : public Asset {
public:
    float length = 1;  // in seconds
    bool loops = false;
    std::vector<Track> tracks;
    std::vector<SourceElement> calls;
};

// Whether values of this type pass smoothly from one key to the next; others jump.
bool IsSmooth(const ValueType& type);

KeyValue ReadValue(const ValueType& type, const void* address);
void WriteValue(const ValueType& type, void* address, const KeyValue& value);

}  // namespace engine
