#pragma once

#include <optional>
#include <string>

#include "core/Game.h"
#include "engine/interface/Text.h"

namespace game {

// Shows a text of a scene, which is written in English, in the player's language. It stands beside the text:
//
//     <Text text="Settings"/><TextTranslatorUI/>
//
// Where code writes the text, use InScriptTextTranslatorUI: this one would put the scene's text back.
class TextTranslatorUI : public Component {
public:
    Ref<Text> textUI;  // the one beside it when absent
    std::string id;    // free for derived classes: what their text is about

    virtual void OnUpdateTextLandguage();  // called again when the language changes

protected:
    void OnCreate() override;

    void KeepOriginFont();
    std::string originText_;  // English

private:
    std::optional<Shared<Font>> originFont_;  // nothing before OnCreate
};

// For a text that code writes. Each time, it also tells the English text, from which later languages are translated:
//
//     label->text = Translated("HIGH");
//     label->object().Get<InScriptTextTranslatorUI>()->SetOriginText("HIGH");
class InScriptTextTranslatorUI : public TextTranslatorUI {
public:
    void SetOriginText(std::string text) { originText_ = std::move(text); }

protected:
    void OnCreate() override { KeepOriginFont(); }
};

}  // namespace game
