#pragma once

#include "common/enabling/ObjectEnableController.h"

namespace game {

// The way to the support screen: there while the game talks to its servers.
class CustomerSupportButton : public ObjectEnableController {
public:
    CustomerSupportButton();
};

}  // namespace game
