#pragma once

#include <memory>

#include "engine/objects/Asset.h"

namespace engine {

class Face;

// Chinese characters are written a little differently in each of these languages.
enum class HanForm { Japanese, Korean, Chinese };

// The look of letters: a font file in assets/, or the built-in font. What a file does not cover is taken from the
// built-in one, so that every text may mix all scripts.
class Font : public Asset {
public:
    explicit Font(std::shared_ptr<const Face> own) : own_(std::move(own)) {}

    // For Latin with Vietnamese, Cyrillic, Japanese, Korean and Chinese, from the fonts that the system has.
    static const Shared<Font>& BuiltIn();

    // For a text that has no other letters, as many a Japanese word: only the game knows its language.
    static inline HanForm usualHan = HanForm::Chinese;

    struct Choice {
        const Face* face;  // nothing when the system has no fonts at all
        bool bolder;       // has to be thickened, as there is no bold font file
    };
    Choice For(char32_t letter, bool bold, HanForm han) const;
    Choice Main(bool bold) const;  // sets the height of lines

private:
    friend class Engine;
    static void Close();

    std::shared_ptr<const Face> own_;
};

}  // namespace engine
