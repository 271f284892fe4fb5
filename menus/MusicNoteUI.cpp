#include "menus/MusicNoteUI.h"

#include <cmath>

#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {

void MusicNoteUI::SetInfo(SettingMusicDelayController& screen, int noteId, float time, Vector3 position) {
    owner = screen;
    id = noteId;
    startTime = time;
    object().SetLocalPosition(position);
    offsetTimeText->text.clear();
    isTouched = false;
}

bool MusicNoteUI::IsMoving() const {
    return !isTouched && owner->musicPlayer->GetTime() >= startTime + owner->offsetTime / 1000 - owner->timeMoving;
}

void MusicNoteUI::OnFrame() {
    if (IsMoving()) object().position.y -= owner->timeLineSpeed * Time::Delta();
}

void MusicNoteUI::OnTouchedNote() {
    isTouched = true;
    offsetTimeText->text =
        Format("{0}ms", static_cast<int>(std::floor((owner->musicPlayer->GetTime() - startTime) * 1000)));
}

DESCRIBE(MusicNoteUI, BASE(Component) FIELDS(id, startTime, offsetTimeText))

}  // namespace game
