#pragma once

#include "ui/TextTranslatorUI.h"

namespace game {

// Writes which version of the game this is.
class GameVersionInfo : public InScriptTextTranslatorUI {
public:
    Ref<Text> gameVersionText;

    void OnUpdateTextLandguage() override;

protected:
    void OnStart() override { OnUpdateTextLandguage(); }
};

}  // namespace game
