#pragma once

#include <pugixml.hpp>
#include <string>

namespace engine {

// An XML file that knows the line of each of its elements, for messages about them.
class XmlFile {
public:
    explicit XmlFile(const std::string& path);  // throws "path:line: …" when it can't be read, or is nested too deeply
    XmlFile(std::string name, std::string text);

    pugi::xml_node Root() const { return document_.document_element(); }
    std::string Place(pugi::xml_node node) const;  // "path:line"

private:
    std::string Place(std::ptrdiff_t offset) const;

    std::string path_, text_;
    pugi::xml_document document_;
};

}  // namespace engine
