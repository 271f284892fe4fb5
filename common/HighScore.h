#pragma once

#include "core/GameMode.h"
#include "ui/TextTranslatorUI.h"

namespace game {

// A label with the player's best score in a song or week, whose key is `id`. It hides its object while there is none.
class HighScore : public TextTranslatorUI {
public:
    GameMode gameMode = GameMode::FreePlay;

    void RefreshInfo(GameMode mode, const std::string& key);
    void OnUpdateTextLandguage() override;

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void FindText();
};

}  // namespace game
