#pragma once

#include "battle/items/LuckyItem.h"
#include "battle/music/ITickable.h"
#include "engine/sound/AudioClip.h"

namespace game {

// Falls with the beat, and hops from lane to lane. Whoever taps it on the line has its help.
class LuckyStarItem : public LuckyItem, public ITickable {
public:
    Shared<AudioClip> activateSoundEff;
    float speedRate = 2;        // of the speed of the notes
    int numBpmChangeLane = 4;   // beats that it stays in a lane
    float speedChangeLane = 3;  // units a second
    float defaultPosY = 10;     // it starts there, or so much higher that it reaches the line on a beat

    int lane = 0;
    int tickCount = 0;  // beats in this lane
    float targetX = 0;  // of the lane
    Vector3 velocity;   // units a second

    void Init(const LuckyItemInfo& info) override;
    void OnActivate() override;
    void Tick(int bpm) override;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void ChangeLane();
};

}  // namespace game
