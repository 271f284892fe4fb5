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
    static bool IsNoteUpFor(const Song& song, GameMode mode);  // wished, and open for the song: so it is played
    void SelectGameNoteDown();
    void SelectGameNoteUp();
    void SwapGameNote();

private:
    void Select(NoteDirection direction);
    void Refresh();

    Shared<Song> song_;
    Ref<SongUI> songUI_;
};

}  // namespace game
