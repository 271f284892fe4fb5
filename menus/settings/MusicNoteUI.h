#pragma once

#include "engine/interface/Text.h"
#include "menus/settings/SettingMusicDelayController.h"

namespace game {

// A note of the SettingMusicDelayController. It falls when its time has come, until it is tapped, and then shows how
// far off the tap was.
class MusicNoteUI : public Component {
public:
    int id = 0;
    float startTime = 0;  // seconds of the song
    Ref<Text> offsetTimeText;

    void SetInfo(SettingMusicDelayController& screen, int noteId, float time, Vector3 position);
    bool IsMoving() const;
    void OnTouchedNote();

protected:
    void OnFrame() override;

private:
    Ref<SettingMusicDelayController> owner_;
    bool isTouched_ = false;
};

}  // namespace game
