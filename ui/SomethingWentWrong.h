#pragma once

#include <string>

#include "core/Game.h"
#include "engine/interface/Text.h"

namespace game {

// A panel on a screen that says what is the matter, until a button hides it.
class SomethingWentWrong : public Component {
public:
    Ref<Text> txtContent;

    void ShowWarning(std::string message);
    void Hide();
};

}  // namespace game
