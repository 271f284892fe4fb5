#include "modes/ball/SkylaneGameManager.h"

#include "battle/effects/RoundRingEffect.h"
#include "content/ActiveBoosts.h"
#include "engine/objects/Describe.h"
#include "modes/ball/SkylaneGameController.h"

namespace game {
namespace {

BonusTextState Judge(float distance) {
    if (distance <= SkylaneTuning::PerfectDistance) return BonusTextState::PERFECT;
    if (distance <= SkylaneTuning::GoodDistance) return BonusTextState::GOOD;
    return distance <= SkylaneTuning::CoolDistance ? BonusTextState::COOL : BonusTextState::BAD;
}

}  // namespace

void SkylaneGameManager::InitGame() {
    levelGenerator->Init();
    player->Reset();
    gameTheme->RandomTheme();
}

void SkylaneGameManager::StartGame() { StartRoutine(StartWithMusic()); }

Routine SkylaneGameManager::StartWithMusic() {
    const MusicController& music = *gameController->musicController;
    co_yield Until([&] { return music.GetCurrentTimePlay() > music.currentSong->startTime; });
    if (gameController->isPlaying()) player->StartMoving();
}

void SkylaneGameManager::AddScore(float distance) {
    auto& ring = *roundRingPool->GetItem().Get<RoundRingEffect>();
    ring.object().SetWorldPosition(player->fromPlatform->object().WorldPosition());
    ring.Init(*roundRingPool, gameTheme->currentGameColor);
    const BonusTextState state = Judge(distance);
    const int bonus = gameController->GetScoreTouchedBonus(state);  // the hit itself makes the combo longer
    gameController->PlayBoxTouchedEffectTextByState(state);
    gameController->AddScore(Truncate<int>(ActiveBoosts::GetSpeedMultiplier() * static_cast<float>(bonus)));
    gameController->OnUpdateAccuracy();
}

DESCRIBE(SkylaneGameManager,
         BASE(Component) FIELDS(player, levelGenerator, gameTheme, roundRingPool, gameController) HANDLERS(InitGame))

}  // namespace game
