#include "engine/draw/Sprite.h"

#include <filesystem>

#include "engine/base/Log.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/FieldReader.h"
#include "engine/storage/Resources.h"

namespace engine {
namespace {

constexpr float svgSharpness = 2;

// What a small file says about a part of a picture.
struct SpriteFile {
    std::string image;
    Rect area;  // the whole picture when empty
    Vector2 pivot{0.5f, 0.5f};
    float pixelsPerUnit = 100;
};
DESCRIBE(SpriteFile, FIELDS(image, area, pivot, pixelsPerUnit))

Shared<Sprite> FromPicture(const std::string& file) {
    const bool isSvg = std::filesystem::path(file).extension() == ".svg";
    const float sharpness = isSvg ? svgSharpness : 1;
    auto sprite = Sprite::Create(Texture::FromFile(file, sharpness));
    sprite->sharpness = sharpness;
    sprite->area.width /= sharpness;
    sprite->area.height /= sharpness;
    return sprite;
}

Shared<Asset> ReadSprite(const std::string& file) {
    if (std::filesystem::path(file).extension() != ".xml") return FromPicture(file);
    const XmlFile xml(file);
    if (std::string_view(xml.Root().name()) != "Sprite") return nullptr;
    SpriteFile said;
    FieldReader(xml, nullptr).Read(*Types::Find("SpriteFile"), &said, xml.Root());
    const auto whole = Resources::Load<Sprite>(said.image);
    if (!whole) throw std::runtime_error(file + ": there is no picture \"" + said.image + "\"");
    auto sprite = std::make_shared<Sprite>(*whole);
    if (said.area.width > 0) sprite->area = said.area;
    sprite->pivot = said.pivot;
    sprite->pixelsPerUnit = said.pixelsPerUnit;
    sprite->name.clear();
    return sprite;
}

const bool known = Resources::AddKind(typeid(Sprite), {".svg", ".png", ".jpg", ".xml"}, ReadSprite);

}  // namespace

Shared<Sprite> Sprite::Create(Shared<Texture> texture, Vector2 pivot, float pixelsPerUnit) {
    auto sprite = std::make_shared<Sprite>();
    sprite->area = {0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
    sprite->texture = std::move(texture);
    sprite->pivot = pivot;
    sprite->pixelsPerUnit = pixelsPerUnit;
    return sprite;
}

Rect Sprite::Bounds() const {
    const Vector2 size = Size() / pixelsPerUnit;
    return {-size.x * pivot.x, -size.y * pivot.y, size.x, size.y};
}

Rect Sprite::Uv() const {
    const float width = static_cast<float>(texture->Width()) / sharpness;
    const float height = static_cast<float>(texture->Height()) / sharpness;
    return {area.x / width, 1 - (area.y + area.height) / height, area.width / width, area.height / height};
}

}  // namespace engine
