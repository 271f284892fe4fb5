#include "engine/scenes/XmlFile.h"

#include <algorithm>
#include <stdexcept>

#include "engine/storage/Files.h"

namespace engine {
namespace {

// Stops at the first element that lies in too many others. Whoever reads those goes from one into the next, and would
// exhaust the stack.
struct DepthCheck : pugi::xml_tree_walker {
    static constexpr int deepest = 100;
    pugi::xml_node tooDeep;

    bool for_each(pugi::xml_node& node) override {
        if (depth() >= deepest) tooDeep = node;
        return !tooDeep;
    }
};

}  // namespace

XmlFile::XmlFile(const std::string& path) : XmlFile(path, Files::ReadText(path)) {}

XmlFile::XmlFile(std::string name, std::string text) : path_(std::move(name)), text_(std::move(text)) {
    const pugi::xml_parse_result result = document_.load_buffer(text_.data(), text_.size());
    if (!result) throw std::runtime_error(Place(result.offset) + ": " + result.description());
    DepthCheck check;
    document_.traverse(check);
    if (check.tooDeep) throw std::runtime_error(Place(check.tooDeep) + ": too many elements in one another");
}

std::string XmlFile::Place(pugi::xml_node node) const { return Place(node.offset_debug()); }

std::string XmlFile::Place(std::ptrdiff_t offset) const {
    const auto end = text_.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text_));
    return path_ + ":" + std::to_string(1 + std::count(text_.begin(), end, '\n'));
}

}  // namespace engine
