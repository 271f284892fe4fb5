#pragma once

#include "core/Game.h"
#include "engine/interface/Text.h"

namespace game {

// The pause screen: says which song waits, and starts it again if the player wants that. Its other buttons are those of
// GameUI, which opens and closes it.
class PauseGameUI : public Component {
public:
    Ref<Object> panel;
    Ref<Text> textSong;

    void OnBtnReplayClick();

protected:
    void OnEnable() override;
};

}  // namespace game
