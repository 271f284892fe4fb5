#include "engine/scenes/XmlFile.h"

#include <algorithm>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace engine {

XmlFile::XmlFile(const std::string& path) : path_(path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw std::runtime_error(path + ": can't be opened");
    std::ostringstream content;
    content << file.rdbuf();
    text_ = std::move(content).str();
    const pugi::xml_parse_result result = document_.load_buffer(text_.data(), text_.size());
    if (!result) throw std::runtime_error(Place(result.offset) + ": " + result.description());
}

std::string XmlFile::Place(pugi::xml_node node) const { return Place(node.offset_debug()); }

std::string XmlFile::Place(std::ptrdiff_t offset) const {
    const auto end = text_.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text_));
    return path_ + ":" + std::to_string(1 + std::count(text_.begin(), end, '\n'));
}

}  // namespace engine
