#include "menus/settings/MusicNoteUI.h"

#include <cmath>

#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {

void MusicNoteUI::SetInfo(SettingMusicDelayController& screen, int noteId, float time, Vector3 position) {
    owner_ = screen;
    id = noteId;
    startTime = time;
    object().SetLocalPosition(position);
    offsetTimeText->text.clear();
    isTouched_ = false;
}

bool MusicNoteUI::IsMoving() const {
    return !isTouched_ && owner_->musicPlayer->GetTime() >= startTime + owner_->offsetTime / 1000 - owner_->timeMoving;
}

void MusicNoteUI::OnFrame() {
    if (IsMoving()) object().position.y -= owner_->timeLineSpeed * Time::Delta();
}

void MusicNoteUI::OnTouchedNote() {
    isTouched_ = true;
    offsetTimeText->text =
        Format("{0}ms", static_cast<int>(std::floor((owner_->musicPlayer->GetTime() - startTime) * 1000)));
}

DESCRIBE(MusicNoteUI, BASE(Component) FIELDS(id, startTime, offsetTimeText))

}  // namespace game
