/*
 * Sends the death sound out as an effect and the other two as background music. No state is kept,
 * so the order of the animation's events decides what is heard when.
 */
#include "battle/hud/GameOverSubstate.h"

#include "engine/objects/Describe.h"
#include "media/AudioManager2.h"

namespace game {

void GameOverSubstate::firstDeath() { AudioManager2::Instance().PlaySFX(deathSound); }
void GameOverSubstate::coolStartDeath() { AudioManager2::Instance().PlayBGMusic(loopSound, true); }
void GameOverSubstate::endBullshit() { AudioManager2::Instance().PlayBGMusic(endSound, true); }

DESCRIBE(GameOverSubstate, BASE(Component) FIELDS(deathAnim, deathSound, loopSound, endSound)
                               HANDLERS(firstDeath, coolStartDeath, endBullshit))

}  // namespace game
