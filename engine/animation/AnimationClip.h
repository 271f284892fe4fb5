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

// Numbers of every kind, vectors and colours; or what changes from one moment to the next.
using KeyValue = std::variant<Vector4, std::string, Shared<Asset>>;

struct Key {
    float time;
    KeyValue value;
    Ease ease = Ease::InOut;  // of the way to it
};

// An element of an authored file, kept to be read when the objects are known that it names.
struct Saying {
    Shared<XmlFile> file;
    pugi::xml_node element;

    std::string Place() const { return file->Place(element); }
};

// What becomes of one value during a clip. It is written as its keys, each with its time, and if need be an ease:
//
//     rotation="0, 0.1: 12 Overshoot, 0.4: 5"
//
// Keys without times are spread evenly, so that sprite="a, b, c, d" is a flip-book. One alone holds all the time.
struct Track {
    std::string object;      // its path from the animator's object; empty for that one
    std::string part;        // or a part of the animator's figure
    const TypeInfo* type;    // that has the field
    const FieldInfo* field;  // none: whether the object is active
    std::vector<Key> keys;
    Saying said;

    const ValueType& Type() const;
    void Read(std::string_view text, float length);  // throws when it can't be understood

    bool IsOfSameValue(const Track& other) const;
    const Key& LastKey(float time) const;
    Vector4 NumbersAt(float time, float length, bool loops) const;
};

// A movement of a second or so. It stands as a <state> in the file of an AnimatorController, and has its name:
// Resources::Load<AnimationClip>("characters/lumi/moves#Idle").
class AnimationClip : public Asset {
public:
    float length = 1;  // in seconds
    bool loops = false;
    std::vector<Track> tracks;
    std::vector<Saying> calls;
};

// Numbers that pass through all that lies between two keys; the others jump.
bool IsSmooth(const ValueType& type);

KeyValue ReadValue(const ValueType& type, const void* address);
void WriteValue(const ValueType& type, void* address, const KeyValue& value);

}  // namespace engine
