#pragma once

#include <string>
#include <vector>

#include "ui/DoTrigger.h"

namespace game {

// Sets something off with a key.
class ButtonTrigger : public Component {
public:
    std::vector<Ref<DoTrigger>> listTrigger;
    std::string key = "A";  // as Input names it

protected:
    void OnFrame() override;
};

}  // namespace game
