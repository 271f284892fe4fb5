#pragma once

#include "core/Game.h"

namespace game {

class GameController;

// Bars of the stage or the player take the places of those in the HUD, and stay hidden until the song begins.
void ReplaceHealthBar(GameController& play, Object& part);  // a part of the stage itself, or a template
void ReplaceTimeBar(GameController& play);                  // if the stage has one; a health bar can move it

}  // namespace game
