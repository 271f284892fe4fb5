#pragma once

#include <string>
#include <string_view>

#include "core/Singleton.h"
#include "engine/text/Font.h"

namespace game {

// Turns the English texts of the game into the player's language. Translate first, fill in placeholders after:
//
//     Format(TextTranslator::Instance().GetCurrentLanguageText("text_3019", "Clear {0} in STORY MODE …"), week)
class TextTranslator : public Singleton<TextTranslator> {
public:
    // The text itself is the key. What has no translation stays English.
    std::string GetCurrentLanguageTextByContentDefault(std::string_view content) const;
    std::string GetCurrentLanguageText(std::string_view textId, std::string_view content) const;

    std::string GetText(std::string_view textId, std::string_view languageCode) const;
    std::string GetText(std::string_view textId, std::string_view defaultText, std::string_view languageCode) const;

    // Decorative fonts only cover English.
    Shared<Font> GetFontByCurrentLanguage(Shared<Font> font) const;
    Shared<Font> DefaultFont() const;

protected:
    void OnInstanceCreated() override;
};

}  // namespace game
