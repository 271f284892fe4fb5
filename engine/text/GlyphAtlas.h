#pragma once

#include <cstdint>

#include "engine/base/Math.h"

namespace engine {

class Face;
class Texture;
struct GlyphForm;

// A glyph as it is seen at one size, in pixels of the screen.
struct GlyphPicture {
    const Texture* texture = nullptr;  // nothing for a blank
    Rect uv;
    Rect place;  // relative to the pen
};

// Pictures of glyphs, many on one texture, each drawn once for every form in which it is shown.
class GlyphAtlas {
public:
    static const GlyphPicture& Get(const Face& face, std::uint32_t glyph, const GlyphForm& form);

    // Starts afresh once too much has come together; only between two pictures. Whoever keeps glyph pictures fetches
    // them again when the edition has changed.
    static void Tidy();
    static int Edition();

    static void Close();
};

}  // namespace engine
