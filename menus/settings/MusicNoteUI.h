#pragma once

#include <optional>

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

    void SetInfo(const SettingMusicDelayController& screen, int noteId, float time, Vector3 position);
    bool IsMoving() const;
    bool IsTouched() const { return touchTime_.has_value(); }
    void OnTouchedNote(float time);  // of the song

protected:
    void OnFrame() override;

private:
    Ref<const SettingMusicDelayController> owner_;
    std::optional<float> touchTime_;
};

}  // namespace game
