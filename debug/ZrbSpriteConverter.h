#pragma once

#include <pugixml.hpp>
#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/storage/Resources.h"

namespace game {

// Cuts a sheet, a picture of many frames, into sprites. As a component, it shows them one after the other, and stays at
// the last one. Where the frames are stands in XML, in pixels from the upper left corner:
//
//     <SubTexture name="hop0" x="0" y="0" width="120" height="160"/>
class ZrbSpriteConverter : public Component {
public:
    Ref<SpriteRenderer> spriteRenderer;
    Shared<Texture> texture;
    Shared<TextAsset> textAsset;  // the XML
    float animTime = 0.1f;        // seconds for each frame

    // In the order of the XML, standing on their lower edges. Frames in the same place come once. Throws when the XML
    // is broken.
    static std::vector<Shared<Sprite>> Convert(const Shared<Texture>& texture, const std::string& xml);

    static std::string GetAttribute(pugi::xml_node node, const char* name, const std::string& otherwise);
    static float GetFloatAttribute(pugi::xml_node node, const char* name, float otherwise);  // throws if it is none
    static bool HasAttribute(pugi::xml_node node, const char* name);

protected:
    void OnStart() override;

private:
    Routine ShowFrames();
};

}  // namespace game
