#pragma once

#include <vector>

#include "battle/music/ITickable.h"
#include "engine/objects/Object.h"

namespace game {

// Tells objects of every beat. By itself it counts the beats of a tempo from its start on.
class BPMTick : public Component {
public:
    int bpm = 0;                        // the tempo, in beats a minute; at 0 there are none
    float timePerBeat = 0;              // seconds
    std::vector<Ref<Object>> listTick;  // those that are not active miss their beats

    void Add(Object* object);  // if it has an ITickable; only once
    void AddRange(const std::vector<Ref<Object>>& objects);
    void Remove(Object* object);

    void DispatchTick(int bpm);  // a beat is now

    float stepCrochet() const { return timePerBeat / 4; }  // a sixteenth note

protected:
    void OnStart() override;
    void OnFrame() override;

    // Ticks if a beat has come since the last time, `delay` seconds late, and counts it. Those that a long frame has
    // skipped are gone.
    void TickOnBeat(double time, double delay, int& beatIndex);

private:
    int beatIndex = 0;                 // the next one
    double elapsedTime = 0;            // seconds since its start
    std::vector<Ref<Object>> ticking;  // a copy of listTick, whose memory is used again
};

}  // namespace game
