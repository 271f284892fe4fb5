#pragma once

#include "media/ButtonSound.h"

namespace game {

// Lets the button on the same object ring like a bell.
class ButtonController : public ButtonSound {
protected:
    std::string_view Sound() const override { return "Cartoon Effects Bell Hit"; }
};

}  // namespace game
