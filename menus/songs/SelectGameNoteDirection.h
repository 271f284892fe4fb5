#pragma once

#include "content/songs/Song.h"
#include "ui/TabController.h"

namespace game {

class SongUI;

// Chooses whether the notes of a song travel down or up. For songs that have both; upwards opens for an advert.
class SelectGameNoteDirection : public Component {
public:
    Ref<TabHeader> tabNoteUp, tabNoteDown;
    Ref<Object> iconNoteUpLock;

    void Init(Shared<Song> song, SongUI& songUI);
    void SelectGameNoteDown();
    void SelectGameNoteUp();
    void SwapGameNote();

private:
    bool IsNoteUp() const;  // as it would be played
    void Select(NoteDirection direction);
    void Refresh();

    Shared<Song> song_;
    Ref<SongUI> songUI_;
};

}  // namespace game
