#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Opens the privacy policy. Its object is hidden while there is none.
class PrivacyPolicyUI : public Component {
public:
    void OnClick();

protected:
    void OnStart() override;
};

}  // namespace game
