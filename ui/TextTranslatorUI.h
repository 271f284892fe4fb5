#pragma once

#include <string>

#include "core/Game.h"
#include "engine/interface/Text.h"

namespace game {

// Shows the text beside it in the player's language. Scenes are written in English.
class TextTranslatorUI : public Component {
public:
    Ref<Text> textUI;
    std::string id;

    virtual void OnUpdateTextLandguage();  // called again when the language changes

protected:
    void OnCreate() override;
    void OnStart() override;
};

// For a text that code writes: it tells the English text to translate from.
class InScriptTextTranslatorUI : public TextTranslatorUI {
public:
    void SetOriginText(std::string text);

protected:
    void OnCreate() override;
    void OnStart() override;
};

}  // namespace game
