/*
 * Lays out text, fetches a picture for each glyph and draws these as quads. Every use starts with
 * Laid, which renews the layout if the text, its style or the width has changed. The pictures are
 * kept in the order of the layout's glyphs and fetched again only when the layout, their size, the
 * outline or the atlas's edition is another. Places of characters, as for a cursor, come from the
 * same layout.
 */
#include "engine/interface/Text.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Painter.h"
#include "engine/objects/Describe.h"
#include "engine/text/GlyphAtlas.h"

namespace engine {
namespace {

constexpr float mostPixels = 240;  // larger letters are drawn from pictures of this size

}  // namespace

const TextLayout& Text::Laid(float width) const {
    // Gathers changes until the pictures are fetched: measuring the text between two drawings also
    // renews the layout, and that must not be forgotten.
    isNew_ |= layout_.Set(text, {font, size, bold, hasTags, lineSpacing, wraps ? width : 0});
    return layout_;
}

int Text::CharacterCount() const { return Laid(object().Size().x).LetterCount(); }
Vector2 Text::WantedSize(float width) const { return Laid(width).Size(); }

Vector2 Text::Start(const TextLayout::Line& line) const {
    const Rect area = object().LocalRect();
    // Lines are aligned one by one to the sides, but as a block in height: a text of 40 in an area
    // of 100 starts 30 below the top when align.y is 0.5.
    return {area.x + (area.width - line.width) * align.x,
            area.y + area.height - (area.height - layout_.Size().y) * (1 - align.y)};
}

void Text::Draw(Painter& painter, const Matrix& place) {
    const TextLayout& layout = Laid(object().Size().x);
    const Vector2 origin = painter.ToPixel(Vector3(place[3]));
    // How far one unit to the right, and one up, reaches on the screen.
    const Vector2 right = painter.ToPixel(Vector3(place[3] + place[0])) - origin;
    const Vector2 up = painter.ToPixel(Vector3(place[3] + place[1])) - origin;
    const float wanted = size * glm::length(up);
    if (color.a <= 0 || wanted < 1) return;
    FetchPictures(Sharpness(wanted));

    // Letters of a text that is not turned are put on whole pixels; between them they would blur.
    const bool isStraight = right.x > 0 && up.y > 0 && std::abs(right.y) + std::abs(up.x) < 0.001f;
    const bool isSharp = isStraight && form_.pixels == static_cast<int>(std::lround(wanted));
    const Vector2 scale(right.x, up.y);
    // The size of a picture's pixel in the object's units. At a size of 20, pictures of 40 pixels
    // give 0.5.
    const Vector2 pixel = isSharp ? 1.0f / scale : Vector2(size / static_cast<float>(form_.pixels));
    const auto draw = [&](const GlyphPicture* Pictures::* part) {
        auto pictures = pictures_.begin();
        for (const TextLayout::Line& line : layout.Lines()) {
            const Vector2 start = Start(line);
            for (const TextLayout::Glyph& glyph : layout.GlyphsOf(line)) {
                // Steps on before anything is skipped, or later glyphs would get the wrong
                // pictures.
                const GlyphPicture& picture = *(*pictures++.*part);
                if (!picture.texture || (visibleCharacters >= 0 && glyph.letter >= visibleCharacters)) continue;
                Vector2 pen = start + glyph.pen;
                // With the origin at 10.4 and a pen 7.3 pixels on, 17.7 is rounded to 18, and 7.6
                // pixels are turned back into units.
                if (isSharp) pen = (glm::round(origin + pen * scale) - origin) * pixel;
                const Vector2 corner = pen + Vector2(picture.place.x, picture.place.y) * pixel;
                const Vector2 extent = picture.place.Size() * pixel;
                Color own = part == &Pictures::rim ? outlineColor : glyph.color.value_or(color);
                // The text's own alpha fades outlines and tagged letters too: 0.8 in a text of 0.5
                // gives 0.4.
                if (part == &Pictures::rim || glyph.color) own.a *= color.a;
                painter.Quad(*picture.texture, picture.uv, place, {corner.x, corner.y, extent.x, extent.y}, own,
                             {.mask = maskInteraction});
            }
        }
    };
    // All outlines come first, so that none covers the letter beside it.
    if (outline > 0) draw(&Pictures::rim);
    draw(&Pictures::letter);
}

// The size of the glyph pictures to use, in pixels. While a text grows or shrinks, pictures of a similar size are good
// enough: exact ones would have to be drawn anew in every frame.
int Text::Sharpness(float wanted) {
    const int pixels = std::max(1, static_cast<int>(std::lround(std::min(wanted, mostPixels))));
    const bool isMoving = lastPixels_ != 0 && pixels != lastPixels_;
    lastPixels_ = pixels;
    if (!isMoving) return pixels;
    // Pictures serve from half their size to one and a half times it; beyond that, the next power
    // of two is taken. Those of 32 still do for 40, but 50 needs 64, which then lasts up to 96.
    // Once two drawings want the same size, the exact one is used.
    const bool does = form_.pixels * 3 >= pixels * 2 && form_.pixels <= pixels * 2;
    return does ? form_.pixels : static_cast<int>(std::exp2(std::ceil(std::log2(pixels))));
}

void Text::FetchPictures(int pixels) {
    const Form form{pixels, GlyphAtlas::Edition(), outline};
    if (!isNew_ && form == form_) return;
    isNew_ = false;
    form_ = form;
    // The outline in 64ths of a picture's pixel: 1 unit at a size of 20 and 40 pixels is 2 pixels,
    // so 128. Draw has already returned when the size is zero.
    const float thickness = outline / size * static_cast<float>(pixels) * 64;
    // At least 1, as 0 would ask for the plain letter.
    const int rim = outline > 0 ? std::max(1, static_cast<int>(thickness)) : 0;
    pictures_.clear();
    for (const TextLayout::Line& line : layout_.Lines()) {
        for (const TextLayout::Glyph& glyph : layout_.GlyphsOf(line)) {
            const auto get = [&](int border) {
                return &GlyphAtlas::Get(*glyph.face, glyph.id, {pixels, glyph.bolder, border});
            };
            pictures_.push_back({get(0), rim > 0 ? get(rim) : nullptr});
        }
    }
}

Vector2 Text::PlaceOf(int character) const {
    const auto lines = Laid(object().Size().x).Lines();
    // Searches from the last line up, so a character that begins a line is placed there and not at
    // the end of the line before.
    auto line = std::find_if(lines.rbegin(), lines.rend(), [&](auto& each) { return each.firstLetter <= character; });
    if (line == lines.rend()) return {};
    Vector2 place = Start(*line) + Vector2(0, line->baseline);
    for (const TextLayout::Glyph& glyph : layout_.GlyphsOf(*line)) {
        // A character equal to the count lands behind the last letter, as all advances are added.
        if (glyph.letter < character) place.x += glyph.advance;
    }
    return place;
}

int Text::CharacterAt(Vector2 place) const {
    const int count = CharacterCount();
    int nearest = 0;
    float least = std::numeric_limits<float>::max();
    // Includes the place behind the last letter; without letters the result is 0.
    for (int character = 0; character <= count; ++character) {
        const Vector2 away = glm::abs(PlaceOf(character) + Vector2(0, size / 3) - place);
        // Being 3 units off in height weighs as much as 300 to the side, so a far letter in the
        // right line wins over a near one in the next. The point compared lies a third of the size
        // above the baseline.
        const float distance = away.x + away.y * 100;  // first the line, then the place in it
        if (distance < least) {
            least = distance;
            nearest = character;
        }
    }
    return nearest;
}

DESCRIBE(Text, BASE(Drawable) FIELDS(text, font, size, bold, align, wraps, lineSpacing, outline, outlineColor, hasTags,
                                     visibleCharacters, maskInteraction))

}  // namespace engine
