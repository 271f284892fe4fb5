#pragma once

#include <span>
#include <string>
#include <string_view>

#include "core/Singleton.h"
#include "engine/storage/Json.h"
#include "engine/text/Font.h"

namespace game {

// An English text of the game in the player's language. Translate first, fill in placeholders after:
//
//     Format(Translated("Clear {0} in STORY MODE …"), week)
std::string Translated(std::string_view english);

// The same for content that brings texts of its own where the table doesn't do: by the index of the language.
std::string Translated(std::string_view english, std::span<const std::string> ownTexts);

// An English label in the player's language, with its value: "Score: 12" is "スコア：12" in Japanese.
std::string Labelled(std::string_view english, std::string_view value);

// Has the translations, which stand in assets/TextTranslator.json. Never place this component in a scene: it would have
// none.
class TextTranslator : public Singleton<TextTranslator> {
public:
    // The text itself is the key. What has no translation stays English.
    std::string GetCurrentLanguageTextByContentDefault(std::string_view content);
    std::string GetCurrentLanguageText(std::string_view textId, std::string_view content);

    // For a table whose keys are identifiers. The first is empty when there is no such text. The second returns the
    // default text instead, also when that is not the English text of the table.
    std::string GetText(std::string_view textId, std::string_view languageCode);
    std::string GetText(std::string_view textId, std::string_view defaultText, std::string_view languageCode);

    // Decorative fonts only cover English.
    Shared<Font> GetFontByCurrentLanguage(Shared<Font> font) const;
    Shared<Font> DefaultFont() const { return defaultFont_; }

protected:
    void OnInstanceCreated() override;

private:
    Json table_;  // English text → language code → text
    Shared<Font> defaultFont_;
};

}  // namespace game
