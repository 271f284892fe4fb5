/*
 * Counts the beats of a tempo and passes them on to the listed objects. OnFrame adds up time and
 * hands it to TickOnBeat, which calls DispatchTick when the next beat has passed.
 */
#include "battle/music/BPMTick.h"

#include <algorithm>

#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {
namespace {

ITickable* ReceiverOf(const Object* object) { return object ? object->Get<ITickable>() : nullptr; }

}  // namespace

void BPMTick::Add(Object* object) {
    if (ReceiverOf(object) && std::ranges::find(listTick, object) == listTick.end()) listTick.push_back(object);
}

void BPMTick::AddRange(const std::vector<Ref<Object>>& objects) {
    for (const Ref<Object>& object : objects) Add(object.Get());
}

void BPMTick::Remove(Object* object) { std::erase(listTick, object); }

void BPMTick::OnStart() { timePerBeat = 60 / static_cast<float>(bpm); }

void BPMTick::OnFrame() {
    elapsedTime += Time::Delta();
    timePerBeat = 60 / static_cast<float>(bpm);
    TickOnBeat(elapsedTime, 0, beatIndex);
}

void BPMTick::TickOnBeat(double time, double delay, int& beatIndex) {
    if (bpm <= 0) return;
    const double period = 60.0 / bpm;
    if (time - delay <= period * beatIndex) return;
    // Jumps past skipped beats: at 120, a time of 1.2 with index 1 ticks once and sets 3, so the
    // next tick comes after 1.5 seconds.
    beatIndex = static_cast<int>(time / period) + 1;
    DispatchTick(bpm);
}

void BPMTick::DispatchTick(int bpm) {
    ticking = listTick;  // a tick may add and remove some
    for (const Ref<Object>& object : ticking) {
        // An earlier receiver in the same round may have destroyed or switched off this one.
        if (!object || !object->IsActive()) continue;
        if (ITickable* receiver = ReceiverOf(object.Get())) receiver->Tick(bpm);
    }
}

DESCRIBE(BPMTick, BASE(Component) FIELDS(bpm, listTick) HANDLERS(DispatchTick))

}  // namespace game
