#pragma once

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// Who has cleared as many weeks as the constants say goes on in a newer version: the notice has one button, and stays.
class NoticeForceUpdateController : public Component {
public:
    Ref<Object> container;  // what is shown; hidden at first

    void OnUpdateNow();

protected:
    void OnStart() override;
};

}  // namespace game
