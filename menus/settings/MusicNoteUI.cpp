#include "menus/settings/MusicNoteUI.h"

#include <cmath>

#include "engine/base/Format.h"
#include "engine/objects/Describe.h"

namespace game {

void MusicNoteUI::SetInfo(const SettingMusicDelayController& screen, int noteId, float time, Vector3 position) {
    owner_ = screen;
    id = noteId;
    startTime = time;
    object().SetLocalPosition(position);
    offsetTimeText->text.clear();
    touchTime_.reset();
}

bool MusicNoteUI::IsMoving() const {
    return !touchTime_ && owner_->GetMusicTime() >= startTime + owner_->offsetTime / 1000 - owner_->timeMoving;
}

void MusicNoteUI::OnTouchedNote(float time) {
    touchTime_ = time;
    offsetTimeText->text = Format("{0}ms", static_cast<int>(std::floor((time - startTime) * 1000)));
}

// One that was tapped shows where that was, for another delay, too.
void MusicNoteUI::OnFrame() {
    if (!touchTime_ && !IsMoving()) return;
    const float time = touchTime_.value_or(owner_->GetMusicTime());
    object().position.y = owner_->timeLineSpeed * (startTime + owner_->offsetTime / 1000 - time);
}

DESCRIBE(MusicNoteUI, BASE(Component) FIELDS(id, startTime, offsetTimeText))

}  // namespace game
