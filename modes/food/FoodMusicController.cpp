#include "modes/food/FoodMusicController.h"

#include <algorithm>

#include "core/GameConstants.h"
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"

namespace game {

void FoodMusicController::HandleLoadMusicCompleted() {
    const float length = musicPlayer->GetLength(), part = GameConstants::FOOD_SEGMENT_TIME;
    const auto nextChange = [this](float time, int side) {
        const BoxBaseData* note = GetNextNoteSwap(time, side);
        return note ? note->start_time : time;
    };
    constexpr int any = 0, player = 2;
    const float start = nextChange(Random::Range(0.0f, std::max(length - part, 0.0f)), player);
    currentSong->startTime = start;
    currentSong->endTime = std::min(nextChange(start + part, any), length);
    MusicController::HandleLoadMusicCompleted();
}

DESCRIBE(FoodMusicController, BASE(MusicController))

}  // namespace game
