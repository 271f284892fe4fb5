#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// What the screens have in common on which players find out by how much they hear the sound late. They are panels of
// the SettingsPanel, and run in real time, so that they work over a paused play, too.
class LatencyScreen : public Component {
protected:
    void OnEnable() override;   // the music of the menus waits
    void OnDisable() override;  // it goes on, and the settings show what has changed

private:
    bool wasMusicPlaying_ = false;
};

}  // namespace game
