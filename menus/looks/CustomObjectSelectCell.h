#pragma once

#include "menus/looks/CharacterSelectCell.h"

namespace game {

// Cells of the things that change the look of the battle.
class CustomObjectSelectCell : public CharacterSelectCell {};
class HealthBarSelectCell : public CharacterSelectCell {};
class TouchEffectSelectCell : public CharacterSelectCell {};

}  // namespace game
