#include "modes/singertest/CharacterTestSimulatorMusicControllerV2.h"

#include <algorithm>

#include "core/GameConstants.h"
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"

namespace game {

void CharacterTestSimulatorMusicControllerV2::HandleLoadMusicCompleted() {
    constexpr int opponent = 1, anybody = 0;
    constexpr float before = 0.05f;  // a jump leaves out the notes that it reaches
    const float length = musicPlayer->GetLength(), part = GameConstants::CHARACTER_TEST_SEGMENT_TIME;
    float start = Random::Range(0.0f, std::max(length - part, 0.0f));
    if (const auto* first = GetNoteByTime(start, opponent)) start = std::max(first->start_time - before, 0.0f);
    float end = start + part;
    if (const auto* next = GetNoteByTime(end, anybody)) end = next->start_time;
    currentSong->startTime = start;
    currentSong->endTime = std::min(end, length);
    MusicController::HandleLoadMusicCompleted();
}

DESCRIBE(CharacterTestSimulatorMusicControllerV2, BASE(MusicController))

}  // namespace game
