#pragma once

#include <cstdint>

#include "engine/base/Math.h"

namespace engine {

class Face;
class Texture;
struct GlyphForm;

// A glyph as it is seen at one size, in pixels of the screen.
struct GlyphPicture {
    const Texture* texture = nullptr;  // none for a blank
    Rect uv;
    Rect place;  // from the start of the glyph
};

// Pictures of glyphs, many on one texture. Each glyph is drawn once for every size and outline in which it is shown.
class GlyphAtlas {
public:
    static const GlyphPicture& Get(const Face& face, std::uint32_t glyph, const GlyphForm& form);

    // Removes all pictures when there are too many; to be called between two frames only. Whoever keeps a GlyphPicture
    // must get it again when the edition has changed.
    static void Tidy();
    static int Edition();

    static void Close();
};

}  // namespace engine
