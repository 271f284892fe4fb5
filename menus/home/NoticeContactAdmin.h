#pragma once

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// For players in the countries that the constants name, where the web gives the game less than elsewhere.
class NoticeContactAdmin : public Component {
public:
    Ref<Object> bg;  // what is shown; hidden at first

protected:
    void OnStart() override;
};

}  // namespace game
