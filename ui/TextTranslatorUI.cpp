/*
 * Keeps the original text and font, so each change of language starts from them and not from the
 * last translation. InScriptTextTranslatorUI keeps just the font on creation and leaves the text
 * alone until an update is called for.
 */
#include "ui/TextTranslatorUI.h"

#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"

namespace game {

void TextTranslatorUI::OnCreate() {
    KeepOriginFont();
    if (textUI) originText_ = textUI->text;
    // Named with its class, the call runs this version even where a derived class overrides it.
    TextTranslatorUI::OnUpdateTextLandguage();  // at once: what a routine opens is drawn before its OnStart
}

void TextTranslatorUI::KeepOriginFont() {
    if (!textUI) textUI = object().Get<Text>();
    if (textUI) originFont_ = textUI->font;
}

void TextTranslatorUI::OnUpdateTextLandguage() {
    if (!originFont_ || !textUI) return;
    auto& translator = TextTranslator::Instance();
    const std::string text = translator.GetCurrentLanguageTextByContentDefault(originText_);
    // An empty answer leaves the text as it stands, but the font is still changed.
    if (!text.empty()) textUI->text = text;
    textUI->font = translator.GetFontByCurrentLanguage(*originFont_);
}

DESCRIBE(TextTranslatorUI, BASE(Component) FIELDS(textUI, id))
DESCRIBE(InScriptTextTranslatorUI, BASE(TextTranslatorUI))

}  // namespace game
