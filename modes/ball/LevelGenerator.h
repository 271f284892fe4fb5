#pragma once

#include <deque>

#include "core/pool/Pool.h"
#include "modes/ball/Platform.h"
#include "modes/ball/SkylaneTuning.h"

namespace game {

class Player;
namespace Skylane {
class SkylaneGameController;
}

// Lays the road ahead of the ball: a platform for each note of the player, where the ball is at its time. Those that it
// has left are used again.
class LevelGenerator : public Component {
public:
    // --- Set by the scene
    int platformsDrawn = 7;  // how many there are at a time
    Ref<Player> player;
    Ref<Skylane::SkylaneGameController> gameController;
    Ref<Pool> platformPool, movingPlatformPool;  // the items of the second have the tag "Moving"
    Ref<Pool> platformBackPool;                  // pieces of road, one below each platform

    void Init();                  // lays it anew, from where the music is
    Platform& GetNextPlatform();  // takes away the last one, which the ball has left, and returns the next goal
    Platform& GetSpecificPlatform(int index) const { return *platforms_[static_cast<std::size_t>(index)]; }
    Platform& GetSpecificPlatformBack(int index) const { return *roadPieces_[static_cast<std::size_t>(index)]; }
    void Reposition();  // all of them, after a change of speed or of the notes' delay

    int platformsPassed = 0;  // laid since the scene began

    bool IsPlatformMoving(float gapAfter, float gapBefore);  // by lot, if there is time for it
    bool IsProbabilityMovingNote(int random);                // of 0 to 99

protected:
    void OnStart() override;
    void OnFixedStep() override;

private:
    const ChartNote* TakeNextNote();
    void Spawn(Pool& pool, const ChartNote* note, float time);
    void ChooseLane(Platform& platform) const;
    void Place(Platform& platform, Platform& roadPiece, float x) const;
    void Return(Platform& platform, Platform& roadPiece);

    const VUDChangeLaneConfig* laneChanges_ = &SkylaneTuning::otherLaneChanges;
    std::deque<Ref<Platform>> platforms_, roadPieces_;  // the last one that the ball has touched in front
    float lastTime_ = 0;                                // of the farthest platform
    int movingChance_ = 0;                              // percent
};

}  // namespace game
