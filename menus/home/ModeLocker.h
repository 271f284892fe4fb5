#pragma once

#include <string>

#include "core/GameMode.h"
#include "engine/objects/Component.h"
#include "ui/SomethingWentWrong.h"

namespace game {

// The lock on the card of a mode, whose button it is: until the player has got far enough in the story, a tap only
// tells how far that is. A mode that no scene plays has no card.
class ModeLocker : public Component {
public:
    GameMode mode = GameMode::FreePlay;
    Ref<Object> lockIcon;
    Ref<SomethingWentWrong> modeWarning;  // one panel for all cards

    int RequiredWeek() const;  // that has to be cleared; -1 for none
    bool IsLocked() const;
    std::string RequirementName() const;  // whoever sings in that week
    void ShowLockWarning();

protected:
    void OnCreate() override;
    void OnStart() override;
};

}  // namespace game
