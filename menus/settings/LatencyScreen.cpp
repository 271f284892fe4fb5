#include "menus/settings/LatencyScreen.h"

#include "engine/objects/Describe.h"
#include "media/AudioManager2.h"
#include "menus/settings/SettingsPanel.h"

namespace game {

void LatencyScreen::OnEnable() {
    AudioManager2& audio = AudioManager2::Instance();
    wasMusicPlaying_ = audio.IsPlayingBGM();
    if (wasMusicPlaying_) audio.PauseBGM();
}

void LatencyScreen::OnDisable() {
    if (wasMusicPlaying_) AudioManager2::Instance().PlayBGM();
    if (auto settings = object().GetInParents<SettingsPanel>()) settings->UpdateDelayTimeText();
}

DESCRIBE(LatencyScreen, BASE(Component))

}  // namespace game
