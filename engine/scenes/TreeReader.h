#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/Object.h"
#include "engine/scenes/XmlFile.h"

namespace engine {

// Builds objects from a scene or template file:
//
//     <object name="PlayButton" anchor="0.5 0" position="0 180" size="420 120">
//         <Image sprite="ui/button" color="#FF5AA0"/>
//         <Button onClick="Home/EnterGame"/>
//         <object name="Label" stretch="1 1"><Text text="PLAY" size="48"/></object>
//     </object>
//
// An element in lower case is an object, any other a component with its fields. <object template="ui/Button" …> starts
// as a copy of that template: what stands in the element changes the component of the same type, or the child of the
// same name and what is in that, and adds what the template has not. A component of a derived type takes the place of
// the template's, with all that was set there. A whole <scene template="battle/Battle"> can start so, too.
//
// The constructor makes the objects and components. ReadMore then fills the fields of one component at a time, which
// loads pictures and sounds, so that another scene can play meanwhile.
class TreeReader {
public:
    explicit TreeReader(const Shared<XmlFile>& file);  // throws when its root is neither a <scene> nor an <object>

    bool ReadMore();                                             // one component's fields; false once all are read
    float Progress() const;                                      // 0 to 1
    std::unique_ptr<Object> Take() { return std::move(root_); }  // for a <scene>, an object that holds all others

private:
    // An element with fields for a component. There are several for one component when it comes from a template: the
    // template's element stands first, and the later ones change what it has set.
    struct ComponentElement {
        Component* component;
        Shared<XmlFile> file;
        pugi::xml_node element;
    };

    void ReadObject(Object& object, const Shared<XmlFile>& file, pugi::xml_node element);
    void ReadPlace(Object& object, const XmlFile& file, pugi::xml_node element);
    void ApplyTemplate(Object& object, const XmlFile& file, pugi::xml_node element);
    Component& Specialise(Component& general, const TypeInfo& type);

    std::unique_ptr<Object> root_;
    std::size_t objects_ = 0;  // read so far
    std::vector<ComponentElement> elements_;
    std::size_t read_ = 0;                              // how many of them
    std::map<std::string, Shared<XmlFile>> templates_;  // those in use, by their paths
    std::vector<std::string> openTemplates_;            // one inside of the other
};

}  // namespace engine
