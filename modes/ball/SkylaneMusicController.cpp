#include "modes/ball/SkylaneMusicController.h"

#include <algorithm>
#include <limits>

#include "battle/GameController.h"
#include "content/LevelController.h"
#include "engine/objects/Describe.h"

namespace game {
namespace Skylane {

void SkylaneMusicController::LoadLevelData(Shared<Song> song) {
    levelData = object().GetOrAdd<SkylaneLevelData>();
    levelData->Init(song->id, song->GetAudioFileName() + LevelController::ins->gameDifficultyText(),
                    gameController->mapData);
    DebugSeekNoteToTime(currentSong->startTime);
}

// The first one at or behind `from`; the size of the list when there is none.
int SkylaneMusicController::FindNote(int from, bool side) const {
    const auto& notes = Chart().listNotesData;
    const auto found = std::find_if(notes.begin() + std::min<std::ptrdiff_t>(from, std::ssize(notes)), notes.end(),
                                    [=](const auto& note) { return note->mustHit == side; });
    return static_cast<int>(found - notes.begin());
}

int SkylaneMusicController::CountUntil(float time) const {
    const auto& notes = Chart().listNotesData;
    return static_cast<int>(std::ranges::upper_bound(notes, time, {}, [](const auto& note) { return note->time; }) -
                            notes.begin());
}

const ChartNote* SkylaneMusicController::GetNextNote(bool side) {
    const ChartNote* note = GetNextNoteTemp(side);
    currentNoteIndex = FindNote(currentNoteIndex, side) + 1;
    return note;
}

const ChartNote* SkylaneMusicController::GetNextNoteTemp(bool side) const {
    const auto& notes = Chart().listNotesData;
    const int index = FindNote(currentNoteIndex, side);
    return index < std::ssize(notes) ? notes[static_cast<std::size_t>(index)].get() : nullptr;
}

std::pair<float, float> SkylaneMusicController::NotesAround(float time) const {
    const auto& notes = Chart().listNotesData;
    const auto next = static_cast<std::size_t>(CountUntil(time));
    constexpr float never = std::numeric_limits<float>::max();
    return {next > 0 ? notes[next - 1]->time : -never, next < notes.size() ? notes[next]->time : never};
}

void SkylaneMusicController::SeekPlayerNotes(float time) { currentNoteIndex = CountUntil(time); }

const ChartNote* SkylaneMusicController::GetOpNoteByTime(float now, bool side) {
    const auto& notes = Chart().listNotesData;
    const int index = FindNote(currentOpNoteIndex, !side);
    if (index >= std::ssize(notes) || notes[static_cast<std::size_t>(index)]->time >= now) return nullptr;
    currentOpNoteIndex = index + 1;
    return notes[static_cast<std::size_t>(index)].get();
}

void SkylaneMusicController::DebugSeekNoteToTime(float time) { currentOpNoteIndex = CountUntil(time); }

}  // namespace Skylane

DESCRIBE(Skylane::SkylaneMusicController, BASE(MusicController))

}  // namespace game
