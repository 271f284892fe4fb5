#include "debug/ZrbSpriteConverter.h"

#include <set>
#include <stdexcept>
#include <utility>

#include "engine/base/Log.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/XmlFile.h"

namespace game {

std::vector<Shared<Sprite>> ZrbSpriteConverter::Convert(const Shared<Texture>& texture, const std::string& xml) {
    const XmlFile sheet("sheet", xml);
    const Vector2 standing(0.5f, 0);
    std::vector<Shared<Sprite>> frames;
    std::set<std::pair<int, int>> places;
    for (const auto& found : sheet.Root().select_nodes("//SubTexture")) {
        const pugi::xml_node node = found.node();
        const float x = GetFloatAttribute(node, "x", 0), y = GetFloatAttribute(node, "y", 0);
        Log::Info("{0}", GetAttribute(node, "name", ""));
        if (!places.emplace(static_cast<int>(x), static_cast<int>(y)).second) continue;
        const float width = GetFloatAttribute(node, "width", 0), height = GetFloatAttribute(node, "height", 0);
        const auto& frame = frames.emplace_back(Sprite::Create(texture, standing));
        frame->area = {x, static_cast<float>(texture->Height()) - y - height, width, height};
    }
    return frames;
}

std::string ZrbSpriteConverter::GetAttribute(pugi::xml_node node, const char* name, const std::string& otherwise) {
    return HasAttribute(node, name) ? node.attribute(name).value() : otherwise;
}

float ZrbSpriteConverter::GetFloatAttribute(pugi::xml_node node, const char* name, float otherwise) {
    if (!HasAttribute(node, name)) return otherwise;
    const std::string text = node.attribute(name).value();
    const auto number = ParseNumber<float>(text);
    if (!number) throw std::invalid_argument(Format("{0}=\"{1}\" is no number", name, text));
    return *number;
}

bool ZrbSpriteConverter::HasAttribute(pugi::xml_node node, const char* name) { return node.attribute(name); }

void ZrbSpriteConverter::OnStart() { StartRoutine(ShowFrames()); }

Routine ZrbSpriteConverter::ShowFrames() {
    for (const Shared<Sprite>& frame : Convert(texture, textAsset->text)) {
        spriteRenderer->sprite = frame;
        co_yield Seconds(animTime);
    }
}

DESCRIBE(ZrbSpriteConverter, BASE(Component) FIELDS(spriteRenderer, texture, textAsset, animTime))

}  // namespace game
