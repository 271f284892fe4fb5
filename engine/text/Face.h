#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/draw/Texture.h"

namespace engine {

// A glyph is the picture of a letter, or of several that are joined. Lengths are shares of the text's size.
struct ShapedGlyph {
    std::uint32_t glyph;
    std::size_t letter;  // the byte at which its letter starts in the text
    float advance;       // how far the next glyph starts from this one
    Vector2 offset;
};

// How a glyph is drawn, in pixels.
struct GlyphForm {
    int size;
    bool bolder;
    int outline;  // this much thicker all round, in 64ths of a pixel
    bool operator==(const GlyphForm&) const = default;
};

// An open font file: which letters it has, how they are placed beside each other, and how they look.
class Face {
public:
    explicit Face(const std::string& file, int index = 0);  // throws when it can't be read
    ~Face();
    Face(const Face&) = delete;
    Face& operator=(const Face&) = delete;

    int Number() const { return number_; }  // no two faces ever have the same one
    bool Has(char32_t letter) const;

    // As shares of the text's size.
    float LineHeight() const { return lineHeight_; }
    float CapitalHeight() const { return capitalHeight_; }

    // Adds the glyphs of a part of a text, with kerning and joined accents.
    void Shape(std::string_view text, std::size_t from, std::size_t length, std::vector<ShapedGlyph>& glyphs) const;

    // A white picture, opaque where the glyph is. `corner` is set to its lower left corner, from the glyph's start.
    Pixels Draw(std::uint32_t glyph, const GlyphForm& form, Vector2& corner) const;

private:
    struct Handles;
    std::unique_ptr<Handles> handles_;
    int number_;
    float lineHeight_ = 1, capitalHeight_ = 0.7f;
};

}  // namespace engine
