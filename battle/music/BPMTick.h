#pragma once

#include <vector>

#include "battle/music/ITickable.h"
#include "engine/objects/Object.h"

namespace game {

// Tells objects of every beat.
class BPMTick : public Component {
public:
    int bpm = 0;
    float timePerBeat = 0;  // seconds
    std::vector<Ref<Object>> listTick;

    void Add(Object* object);  // if it has an ITickable; only once
    void AddRange(const std::vector<Ref<Object>>& objects);
    void Remove(Object* object);
    float stepCrochet() const { return timePerBeat / 4; }

protected:
    void OnStart() override;
    void OnFrame() override;
    void DispatchTick(int bpm);

private:
    int beatIndex = 0;
    float elapsedTime = 0;
};

}  // namespace game
