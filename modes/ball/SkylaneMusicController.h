#pragma once

#include <utility>

#include "battle/music/MusicController.h"
#include "modes/ball/SkylaneLevelData.h"

namespace game::Skylane {

// The clock of a play with the ball. It hands out the notes of each side in their order.
class SkylaneMusicController : public MusicController {
public:
    using MusicController::GetNextNote;

    // --- For the road, and so ahead of the music. `side` is the mustHit of its notes.
    const ChartNote* GetNextNote(bool side);
    const ChartNote* GetNextNoteTemp(bool side) const;      // stays the next one
    void SeekPlayerNotes(float time);                       // the next one is the first after it
    std::pair<float, float> NotesAround(float time) const;  // when the last and the next one are, of any side

    // --- For the other side: one that is due, of those that are not of this side
    int currentOpNoteIndex = 0;
    const ChartNote* GetOpNoteByTime(float now, bool side);
    void SkipNoteToTime(float time) override { DebugSeekNoteToTime(time); }
    void DebugSeekNoteToTime(float time) override;

    SkylaneLevelData& Chart() const { return static_cast<SkylaneLevelData&>(*levelData); }

protected:
    void LoadLevelData(Shared<Song> song) override;

private:
    int FindNote(int from, bool side) const;
    int CountUntil(float time) const;
};

}  // namespace game::Skylane
