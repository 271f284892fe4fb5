#pragma once

#include <deque>

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// Idle copies of one template, handed out and taken back, so that a running song creates nothing. They stay below the
// pool's object until somebody moves them.
class Pool : public Component {
public:
    int startAmount = 1;  // copies made with the scene
    Ref<Object> itemTemplate;

    Object& GetItem();  // active; the pool grows by one when it is empty

    // To be called once for each item that was handed out. Without `active`, the item stays as it is.
    void ReturnItem(Object& item);
    void ReturnItem(Object& item, bool active);

protected:
    void OnCreate() override;

private:
    void Grow(int count);

    std::deque<Ref<Object>> items_;  // idle, the first to be handed out in front
};

}  // namespace game
