#include "engine/text/GlyphAtlas.h"

#include <algorithm>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/draw/Texture.h"
#include "engine/text/Face.h"

namespace engine {
namespace {

constexpr int pageSize = 1024;
constexpr std::size_t mostPages = 12;  // 1 MB each
constexpr int gap = 1;                 // so that neighbours do not shine through

struct Key {
    int face;  // its number; a new face can have the address of a destroyed one
    std::uint32_t glyph;
    GlyphForm form;
    bool operator==(const Key&) const = default;
};
struct Hash {
    std::size_t operator()(const Key& key) const {
        const auto [size, bolder, outline] = key.form;
        const auto form = static_cast<std::size_t>(outline) << 10 | static_cast<std::size_t>(size) << 1 | bolder;
        return static_cast<std::size_t>(key.face) ^ (form << 20 ^ key.glyph) * 0x9E3779B97F4A7C15u;
    }
};

// Filled from left to right, in rows as high as their highest glyph.
struct Page {
    std::shared_ptr<Texture> texture = std::make_shared<Texture>(pageSize, pageSize);
    int x = gap, y = gap, rowHeight = 0;

    bool Take(int width, int height, int& left, int& top) {
        if (x + width + gap > pageSize) {
            x = gap;
            y += rowHeight + gap;
            rowHeight = 0;
        }
        if (y + height + gap > pageSize) return false;
        left = x;
        top = y;
        x += width + gap;
        rowHeight = std::max(rowHeight, height);
        return true;
    }
};

std::vector<Page> pages;
std::unordered_map<Key, GlyphPicture, Hash> pictures;
int edition = 0;

GlyphPicture Draw(const Face& face, std::uint32_t glyph, const GlyphForm& form) {
    Vector2 corner;
    const Pixels pixels = face.Draw(glyph, form, corner);
    if (pixels.rgba.empty() || std::max(pixels.width, pixels.height) > pageSize - 2 * gap) return {};
    int left = 0, top = 0;
    if (pages.empty() || !pages.back().Take(pixels.width, pixels.height, left, top)) {
        pages.emplace_back().Take(pixels.width, pixels.height, left, top);
    }
    Texture& texture = *pages.back().texture;
    const Vector2 size(pixels.width, pixels.height);
    texture.Write(left, top, pixels);
    const Vector2 from = Vector2(left, top) / static_cast<float>(pageSize), part = size / static_cast<float>(pageSize);
    return {&texture, {from.x, from.y, part.x, part.y}, {corner.x, corner.y, size.x, size.y}};
}

}  // namespace

const GlyphPicture& GlyphAtlas::Get(const Face& face, std::uint32_t glyph, const GlyphForm& form) {
    const auto [place, isNew] = pictures.try_emplace({face.Number(), glyph, form});
    if (isNew) place->second = Draw(face, glyph, form);
    return place->second;
}

void GlyphAtlas::Tidy() {
    if (pages.size() > mostPages) Close();
}

int GlyphAtlas::Edition() { return edition; }

void GlyphAtlas::Close() {
    pages.clear();
    pictures.clear();
    ++edition;
}

}  // namespace engine
