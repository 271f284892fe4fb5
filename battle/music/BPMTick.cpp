#include "battle/music/BPMTick.h"

#include <algorithm>
#include <cmath>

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
    if (bpm <= 0 || elapsedTime <= timePerBeat * beatIndex) return;
    beatIndex = std::trunc(elapsedTime / timePerBeat) + 1;
    DispatchTick(bpm);
}

void BPMTick::DispatchTick(int bpm) {
    const auto objects = listTick;  // a tick may add and remove some
    for (const Ref<Object>& object : objects) {
        if (!object || !object->IsActive()) continue;
        if (ITickable* receiver = ReceiverOf(object.Get())) receiver->Tick(bpm);
    }
}

DESCRIBE(BPMTick, BASE(Component) FIELDS(bpm, listTick))

}  // namespace game
