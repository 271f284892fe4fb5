#pragma once

#include <string_view>

#include "engine/objects/Types.h"
#include "engine/scenes/XmlFile.h"

namespace engine {

// Fills the described fields of a component, asset or record from an element of an authored file. A field is an
// attribute, or a child element of its name when it is a list, a record or a long text:
//
//     <SongCell title="Overture" price="100" onPick="Menu/Play(3)">
//         <tags><item>slow</item><item>loud</item></tags>
//     </SongCell>
//
// An object is named by its name or the end of its path, "Panel/Title": the nearest one is meant, first below the own
// object, then around each parent. "." is the own object, and "/templates/Note" a template in assets/. A call is
// "Panel/Show", "Panel/Show(2)", "Panel/Show('text')" or "Panel/Show(Other/Object)"; several are separated by ";", and
// without a path the nearest parent that has the handler is meant. Every object has SetActive: "Panel/SetActive(true)".
// What can't be read is logged with file and line.
class FieldReader {
public:
    FieldReader(const XmlFile& file, Object* scope) : file_(file), scope_(scope) {}

    void Read(const TypeInfo& type, void* owner, pugi::xml_node element) const;
    Shared<Asset> NewAsset(pugi::xml_node element) const;  // an authored record, its element named like its type

    // Reads a single value, such as a number or a colour; false when the text is none of that type.
    static bool Parse(const ValueType& type, void* value, std::string_view text);

private:
    void ReadText(const ValueType& type, void* value, std::string_view text, pugi::xml_node element) const;
    void ReadElement(const ValueType& type, void* value, pugi::xml_node element) const;
    void ReadReference(const ValueType& type, void* value, std::string_view text, pugi::xml_node element) const;
    void ReadCalls(AuthoredCalls& calls, std::string_view text, pugi::xml_node element) const;
    bool ReadCall(AuthoredCall& call, std::string_view text) const;
    Value ReadArgument(std::string_view text, std::type_index assetType, bool& understood) const;
    void Complain(pugi::xml_node element, std::string_view text) const;

    const XmlFile& file_;
    Object* scope_;
};

}  // namespace engine
