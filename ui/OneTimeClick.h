#pragma once

#include <string>

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// For a hint or a "new" badge: once it has been clicked, it is not shown again.
class OneTimeClick : public Component {
public:
    std::string key;  // under which that is remembered: the name of the object when empty

    void Click();
    void ResetClick();  // it shows again from the next start

protected:
    void OnStart() override;

private:
    const std::string& Key() const;
};

}  // namespace game
