#pragma once

#include <string>
#include <vector>

#include "engine/draw/Drawable.h"
#include "engine/interface/Arranged.h"
#include "engine/text/TextLayout.h"

namespace engine {

struct GlyphPicture;

// A text in its object's rectangle, sharp at every size. "\n" starts a line, <color=#FF5AA0>…</color> colours a part.
class Text : public Drawable, public Sized {
public:
    std::string text;
    Shared<Font> font;  // the built-in one when absent
    float size = 32;
    bool bold = false;
    Vector2 align{0.5f, 0.5f};  // where in the rectangle: 0 0 is the lower left corner, as with anchors
    bool wraps = true;          // breaks lines that are longer than the rectangle
    float lineSpacing = 1;
    float outline = 0;  // how thick the rim around the letters is
    Color outlineColor{0, 0, 0, 1};
    bool hasTags = true;
    int visibleCharacters = -1;  // shows only the first ones, without counting tags; all with -1
    MaskInteraction maskInteraction = MaskInteraction::None;

    int CharacterCount() const;  // without the tags
    Vector2 WantedSize(float width) const override;
    void Draw(Painter& painter, const Matrix& place) override;

    // For a cursor: where a character starts, on its line, and which one starts nearest to a point.
    Vector2 PlaceOf(int character) const;
    int CharacterAt(Vector2 place) const;

private:
    const TextLayout& Laid(float width) const;
    Vector2 Start(const TextLayout::Line& line) const;  // of its letters, from the object's pivot
    int Sharpness(float wanted);
    void FetchPictures(int pixels);

    struct Pictures {
        const GlyphPicture* letter;
        const GlyphPicture* rim;  // nothing without an outline
    };
    struct Form {  // what they were fetched for
        int pixels = 0, edition = 0;
        float outline = 0;
        bool operator==(const Form&) const = default;
    };

    mutable TextLayout layout_;
    mutable bool isNew_ = true;  // laid out since its pictures were fetched
    std::vector<Pictures> pictures_;
    Form form_;
    int lastPixels_ = 0;
};

}  // namespace engine
