#include "engine/draw/Sprite.h"

#include <filesystem>

#include "engine/draw/Painter.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/FieldReader.h"
#include "engine/storage/Resources.h"

namespace engine {

Shared<Sprite> Sprite::Create(Shared<Texture> texture, Vector2 pivot, float pixelsPerUnit) {
    auto sprite = std::make_shared<Sprite>();
    sprite->texture = std::move(texture);
    sprite->pivot = pivot;
    sprite->pixelsPerUnit = pixelsPerUnit;
    return sprite;
}

Shared<Sprite> Sprite::Decode(std::span<const std::byte> file) {
    const auto pixels = Pixels::Decode(file);
    return pixels ? Create(std::make_shared<Texture>(std::move(*pixels))) : nullptr;
}

Vector2 Sprite::Size() const {
    if (area.width > 0) return area.Size();
    return texture ? Vector2(texture->Width(), texture->Height()) : Vector2(1);
}

Rect Sprite::Bounds() const {
    const Vector2 size = Size() / pixelsPerUnit;
    return {-size.x * pivot.x, -size.y * pivot.y, size.x, size.y};
}

Rect Sprite::Uv() const {
    if (area.width <= 0 || !texture) return {0, 0, 1, 1};
    const auto width = static_cast<float>(texture->Width()), height = static_cast<float>(texture->Height());
    return {area.x / width, 1 - (area.y + area.height) / height, area.width / width, area.height / height};
}

void Sprite::Draw(Painter& painter, const Matrix& place, const Rect& corners, Color color,
                  const PaintStyle& style) const {
    if (texture) painter.Quad(*texture, Uv(), place, corners, color, style);
}

DESCRIBE(Sprite, BASE(Asset) FIELDS(texture, area, pivot, pixelsPerUnit))

namespace {

Shared<Asset> ReadSprite(const std::string& file) {
    if (std::filesystem::path(file).extension() != ".xml") return Sprite::Create(Texture::FromFile(file));
    const XmlFile xml(file);
    if (std::string_view(xml.Root().name()) != "Sprite") return nullptr;
    const auto sprite = std::dynamic_pointer_cast<Sprite>(FieldReader(xml, nullptr).NewAsset(xml.Root()));
    return sprite->texture ? sprite : nullptr;
}

const bool known = Resources::AddKind(typeid(Sprite), {".svg", ".png", ".jpg", ".xml"}, ReadSprite);

}  // namespace
}  // namespace engine
