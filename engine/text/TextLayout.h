#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Math.h"
#include "engine/text/Face.h"
#include "engine/text/Font.h"

namespace engine {

struct TextStyle {
    Shared<Font> font;  // the built-in one when absent
    float size = 32;    // of the letters
    bool bold = false;
    bool hasTags = true;  // <color=#FF5AA0>…</color>, or the name of a colour
    float lineSpacing = 1;
    float width = 0;  // longer lines are broken; never with 0
    HanForm usualHan = Font::usualHan;
};

// Places the letters of a text in lines. Positions are measured from its upper left corner with y going up, so that
// every y is negative.
class TextLayout {
public:
    struct Glyph {
        const Face* face;
        std::uint32_t id;
        bool bolder;
        int letter;  // its number in the text, without the tags
        Vector2 pen;
        float advance;
        std::optional<Color> color;  // given by a tag
        bool isBlank, mayStartLine;
    };
    struct Line {
        std::size_t begin, end;  // of its glyphs
        int firstLetter;
        float width, baseline;
    };

    bool Set(std::string_view text, const TextStyle& style);  // false when nothing has changed

    Vector2 Size() const { return size_; }
    int LetterCount() const { return letterCount_; }
    std::span<const Line> Lines() const { return lines_; }
    std::span<const Glyph> GlyphsOf(const Line& line) const {
        return std::span(glyphs_).subspan(line.begin, line.end - line.begin);
    }

private:
    struct ColorChange {
        std::size_t at;  // in the plain text, in bytes
        std::optional<Color> color;
    };

    bool IsAsSet(std::string_view text, const TextStyle& style) const;
    void TakeOutTags();
    bool TakeTag(std::string_view& rest);
    void Shape(std::size_t from, std::size_t end, HanForm han);
    void AddGlyphs(const Font::Choice& choice, std::size_t from, std::size_t end);
    void BreakLines(std::size_t firstGlyph, int firstLetter);
    void AddLine(std::size_t begin, std::size_t end, int firstLetter);

    std::string text_;
    TextStyle style_;
    bool isSet_ = false, isBroken_ = false;

    std::string plain_;  // without tags
    std::vector<ColorChange> colors_;
    std::vector<std::optional<Color>> openTags_;
    std::vector<ShapedGlyph> shaped_;
    std::vector<Glyph> glyphs_;
    std::vector<Line> lines_;
    Vector2 size_;
    int letterCount_ = 0;
};

}  // namespace engine
