#include "engine/text/TextLayout.h"

#include <algorithm>

#include "engine/base/Text.h"

namespace engine {
namespace {

bool IsBlank(char32_t letter) { return letter == ' ' || letter == 0x3000 || letter == 0x200B; }

// Kana, Chinese characters and their punctuation: a line may end between any two.
bool IsEastern(char32_t letter) {
    return (letter >= 0x2E80 && letter < 0xA000) || (letter >= 0xF900 && letter < 0xFB00) ||
           (letter >= 0xFF00 && letter < 0xFFF0) || letter >= 0x20000;
}

// What never stands at the start of a line, and what never stands at its end.
bool Closes(char32_t letter) {
    constexpr std::u32string_view closing =
        U"、。，．：；！？）」』】〕》〉］｝・ー々…‥%,.:;!?)]}”’»ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮ";
    return closing.find(letter) != std::u32string_view::npos;
}
bool Opens(char32_t letter) {
    constexpr std::u32string_view opening = U"（「『【〔《〈［｛([{“‘«";
    return opening.find(letter) != std::u32string_view::npos;
}

bool MayBreakBetween(char32_t left, char32_t right) {
    if (IsBlank(left) || IsBlank(right)) return IsBlank(left) && !IsBlank(right);
    return (IsEastern(left) || IsEastern(right)) && !Closes(right) && !Opens(left);
}

char32_t LetterBefore(std::string_view text, std::size_t end) {
    std::size_t start = end;
    while (start > 0 && (text[--start] & 0xC0) == 0x80) {
    }
    std::string_view letter = text.substr(start, end - start);
    return letter.empty() ? 0 : TakeCharacter(letter);
}

HanForm HanFormOf(std::string_view text, HanForm usual) {
    while (!text.empty()) {
        const char32_t letter = TakeCharacter(text);
        if (letter >= 0x3040 && letter < 0x3100) return HanForm::Japanese;
        if (letter >= 0xAC00 && letter < 0xD7B0) return HanForm::Korean;
    }
    return usual;
}

}  // namespace

bool TextLayout::IsAsSet(std::string_view text, const TextStyle& style) const {
    const bool sameWidth = style.width == style_.width ||  // one that needed no breaking needs none in more room
                           (!isBroken_ && (style.width <= 0 || style.width >= size_.x));
    return isSet_ && sameWidth && text == text_ && style.font == style_.font && style.size == style_.size &&
           style.bold == style_.bold && style.hasTags == style_.hasTags && style.lineSpacing == style_.lineSpacing &&
           style.usualHan == style_.usualHan;
}

bool TextLayout::Set(std::string_view text, const TextStyle& style) {
    if (IsAsSet(text, style)) return false;
    text_ = text;
    style_ = style;
    isSet_ = true;
    isBroken_ = false;
    glyphs_.clear();
    lines_.clear();
    size_ = {};
    letterCount_ = 0;
    TakeOutTags();
    const HanForm han = HanFormOf(plain_, style_.usualHan);
    for (std::size_t from = 0; from <= plain_.size();) {
        const std::size_t end = std::min(plain_.find('\n', from), plain_.size());
        const std::size_t firstGlyph = glyphs_.size();
        const int firstLetter = letterCount_;
        Shape(from, end, han);
        BreakLines(firstGlyph, firstLetter);
        if (end < plain_.size()) ++letterCount_;
        from = end + 1;
    }
    return true;
}

void TextLayout::TakeOutTags() {
    plain_.clear();
    colors_.clear();
    openTags_.clear();
    for (std::string_view rest = text_; !rest.empty();) {
        if (style_.hasTags && TakeTag(rest)) continue;
        if (rest.front() != '\r') plain_ += rest.front() == '\t' ? ' ' : rest.front();
        rest.remove_prefix(1);
    }
}

// Takes "<color=red>" or "</color>" away from the text. An unknown colour changes nothing.
bool TextLayout::TakeTag(std::string_view& rest) {
    constexpr std::string_view opening = "<color=", closing = "</color>";
    const auto current = [&] { return openTags_.empty() ? std::nullopt : openTags_.back(); };
    if (rest.starts_with(closing)) {
        if (!openTags_.empty()) openTags_.pop_back();
        rest.remove_prefix(closing.size());
    } else if (rest.starts_with(opening)) {
        const std::size_t end = rest.find_first_of(">\n");
        if (end == std::string_view::npos || rest[end] != '>') return false;
        std::string_view name = rest.substr(opening.size(), end - opening.size());
        rest.remove_prefix(end + 1);
        if (name.size() >= 2 && name.front() == '"' && name.back() == '"') name = name.substr(1, name.size() - 2);
        const auto color = Color::Parse(name);
        openTags_.push_back(color ? color : current());
    } else {
        return false;
    }
    colors_.push_back({plain_.size(), current()});
    return true;
}

// Cuts a paragraph into parts that one font file has all letters for.
void TextLayout::Shape(std::size_t from, std::size_t end, HanForm han) {
    const Font& font = style_.font ? *style_.font : *Font::BuiltIn();
    std::string_view rest = std::string_view(plain_).substr(from, end - from);
    Font::Choice current{};
    while (!rest.empty()) {
        const std::size_t at = end - rest.size();
        const Font::Choice choice = font.For(TakeCharacter(rest), style_.bold, han);
        if (choice.face == current.face) continue;
        if (current.face) AddGlyphs(current, from, at);
        from = at;
        current = choice;
    }
    if (current.face) AddGlyphs(current, from, end);
}

void TextLayout::AddGlyphs(const Font::Choice& choice, std::size_t from, std::size_t end) {
    shaped_.clear();
    choice.face->Shape(plain_, from, end - from, shaped_);
    auto color = std::find_if(colors_.rbegin(), colors_.rend(), [&](const ColorChange& c) { return c.at <= from; });
    std::string_view rest = std::string_view(plain_).substr(from, end - from);
    char32_t letter = LetterBefore(plain_, from), before = 0;
    for (const ShapedGlyph& shaped : shaped_) {
        bool isFirst = false;  // glyph of its letter
        while (!rest.empty() && end - rest.size() <= shaped.letter) {
            before = letter;
            letter = TakeCharacter(rest);
            ++letterCount_;
            isFirst = true;
        }
        while (color != colors_.rbegin() && std::prev(color)->at <= shaped.letter) --color;
        glyphs_.push_back({choice.face, shaped.glyph, choice.bolder, letterCount_ - 1, shaped.offset * style_.size,
                           shaped.advance * style_.size, color == colors_.rend() ? std::nullopt : color->color,
                           IsBlank(letter), isFirst && MayBreakBetween(before, letter)});
    }
    while (!rest.empty()) {  // letters that are joined with the last glyph
        TakeCharacter(rest);
        ++letterCount_;
    }
}

void TextLayout::BreakLines(std::size_t firstGlyph, int firstLetter) {
    constexpr float tolerance = 0.01f;  // so that a text fits into exactly its own width
    std::size_t begin = firstGlyph, lastChance = firstGlyph;
    float width = 0;
    for (std::size_t i = firstGlyph; i < glyphs_.size(); ++i) {
        const Glyph& glyph = glyphs_[i];
        if (glyph.mayStartLine) lastChance = i;
        width += glyph.advance;
        // Twice at a word that is too long even for a line of its own.
        while (style_.width > 0 && width > style_.width + tolerance && !glyph.isBlank && i != begin) {
            const std::size_t end = lastChance > begin ? lastChance : i;
            AddLine(begin, end, firstLetter);
            isBroken_ = true;
            begin = end;
            firstLetter = glyphs_[end].letter;
            width = 0;
            for (std::size_t k = begin; k <= i; ++k) width += glyphs_[k].advance;
        }
    }
    AddLine(begin, glyphs_.size(), firstLetter);
}

void TextLayout::AddLine(std::size_t begin, std::size_t end, int firstLetter) {
    const Font& font = style_.font ? *style_.font : *Font::BuiltIn();
    const Face* face = font.Main(style_.bold).face;
    if (!face) return;
    // Capitals stand in the middle of their line, so that a label looks centred.
    const float height = face->LineHeight() * style_.lineSpacing * style_.size;
    const float baseline = -size_.y - (height + face->CapitalHeight() * style_.size) / 2;
    float pen = 0, width = 0;
    for (std::size_t i = begin; i < end; ++i) {
        Glyph& glyph = glyphs_[i];
        glyph.pen += Vector2(pen, baseline);
        pen += glyph.advance;
        if (!glyph.isBlank) width = pen;
    }
    lines_.push_back({begin, end, firstLetter, width, baseline});
    size_ = {std::max(size_.x, width), size_.y + height};
}

}  // namespace engine
