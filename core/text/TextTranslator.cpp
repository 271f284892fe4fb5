#include "core/text/TextTranslator.h"

#include "core/DevLog.h"
#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "engine/base/Format.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"

namespace game {

std::string Translated(std::string_view english) {
    return TextTranslator::Instance().GetCurrentLanguageTextByContentDefault(english);
}

std::string Translated(std::string_view english, std::span<const std::string> ownTexts) {
    const int language = SettingController::CurrentLanguage();
    const bool hasOwn = GameConstants::SETTING_LANGUAGE_ENABLE != 0 && language >= 0 && language < std::ssize(ownTexts);
    return hasOwn ? ownTexts[static_cast<std::size_t>(language)] : Translated(english);
}

std::string Labelled(std::string_view english, std::string_view value) {
    return Format(Translated("{0}: {1}"), Translated(english), value);
}

void TextTranslator::OnInstanceCreated() {
    SettingController::ApplyLanguage();
    defaultFont_ = Resources::Load<Font>("Arial.ttf");
    const auto file = Resources::Load<TextAsset>("TextTranslator");
    if (!file) return;
    try {
        table_ = Json::Parse(file->text);
    } catch (const std::exception& error) {
        Log::Exception("The game stays English", error);
    }
}

std::string TextTranslator::GetCurrentLanguageTextByContentDefault(std::string_view content) {
    if (!table_.Has(content)) {
        DevLog::Log("Không có data ngôn ngữ của content = ", content);
        return std::string(content);
    }
    const bool isEnglish = GameConstants::SETTING_LANGUAGE_ENABLE == 0;
    const std::string code = isEnglish ? "en" : SettingController::CurrentLanguageCode();
    const std::string text = GetText(content, code);
    if (!text.empty()) return text;
    DevLog::Log("Không có data cho ngôn ngữ ", code, " của content = ", content);
    return std::string(content);
}

std::string TextTranslator::GetCurrentLanguageText(std::string_view, std::string_view content) {
    return GetCurrentLanguageTextByContentDefault(content);
}

std::string TextTranslator::GetText(std::string_view textId, std::string_view languageCode) {
    return table_.Has(textId) ? table_[textId][languageCode].Text() : "";
}

std::string TextTranslator::GetText(std::string_view textId, std::string_view defaultText,
                                    std::string_view languageCode) {
    if (GameConstants::SETTING_LANGUAGE_ENABLE < 1) return std::string(defaultText);
    if (!table_.Has(textId)) {
        DevLog::Log("Không có data ngôn ngữ của text_id = ", textId);
        return "";
    }
    if (const std::string english = GetText(textId, "en"); english != defaultText) {
        DevLog::Log("ERROR: text default trong game và trong data không giống nhau \n text_id = ", textId,
                    " text_default = ", defaultText, " -- text trong data = ", english);
        return std::string(defaultText);
    }
    const std::string text = GetText(textId, languageCode);
    if (!text.empty()) return text;
    DevLog::Log("Không có data cho ngôn ngữ ", languageCode, " của text_id = ", textId);
    return std::string(defaultText);
}

Shared<Font> TextTranslator::GetFontByCurrentLanguage(Shared<Font> font) const {
    if (GameConstants::SETTING_LANGUAGE_ENABLE == 0 || SettingController::CurrentLanguageCode() == "en") return font;
    return defaultFont_;
}

DESCRIBE(TextTranslator, BASE(Component))

}  // namespace game
