/*
 * Moves a star down the lanes in time with the music. Init picks a lane and a starting height,
 * OnFrame moves the star by its velocity, and Tick counts beats until ChangeLane gives it a
 * sideways speed towards the next lane. A tap clears isStarted, which stops both the fall and the
 * counting, and a tween then carries the star to the health bar.
 */
#include "battle/items/LuckyStarItem.h"

#include <cmath>

#include "battle/GameController.h"
#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"
#include "media/AudioManager2.h"

namespace game {
namespace {

float LaneX(int lane) {
    return GameController::THIS->GetDefaultBoxPos(false, 0)[static_cast<std::size_t>(lane)]->WorldPosition().x;
}

// Seconds from when something would reach the line until a note on the next beat does.
float UntilNextBeat(float secondsToLine) {
    const GameController& play = *GameController::THIS;
    const LevelData* chart = play.musicController->levelData.Get();
    // Without a tempo there is no wait, and the star starts at defaultPosY.
    if (!chart || chart->bpm <= 0) return 0;
    const float arrival = play.musicController->GetCurrentTimePlay() + secondsToLine - play.GetNoteTimeOffset();
    const LevelData::Tempo tempo = chart->TempoAt(arrival);
    const float beats = (arrival - tempo.since) * static_cast<float>(tempo.bpm) / 60;
    // At 120 beats a minute, an arrival 10.2 seconds into the tempo is beat 20.4; the 0.6 beats
    // left until 21 take 0.3 seconds. An arrival right on a beat gives 0.
    return (std::ceil(beats) - beats) * 60 / static_cast<float>(tempo.bpm);
}

}  // namespace

void LuckyStarItem::OnCreate() {
    // Done at creation and not in Init, which runs again whenever the star is reused.
    if (GameController::THIS) GameController::THIS->musicController->Add(&object());
}

void LuckyStarItem::Init(const LuckyItemInfo& kind) {
    LuckyItem::Init(kind);
    Tweens::Kill(object());
    object().scale = {1, 1, 1};
    const GameController& play = *GameController::THIS;
    const float speed = play.boxSpeed * speedRate;
    velocity = {0, -speed, 0};
    tickCount = 0;
    lane = Random::Range(0, 4);
    const float way = defaultPosY - play.GetPerfectArea(play.isNoteDownToUp)->WorldPosition().y;
    // The wait becomes extra height: at a speed of 10, 0.3 seconds put the star 3 units higher,
    // and it falls through them in just that time.
    object().SetWorldPosition({LaneX(lane), defaultPosY + UntilNextBeat(way / speed) * speed, 0});
}

// It waits where notes do.
void LuckyStarItem::OnFrame() {
    // Goes first, so that the time of help can run out even when the star itself must not move.
    LuckyItem::OnFrame();
    const GameController& play = *GameController::THIS;
    if (!isStarted || !(play.isPlaying() || play.gameState == GameState::PRE_GAME_OVER)) return;
    Vector3 place = object().WorldPosition() + velocity * Time::Delta();
    const bool hasArrived = velocity.x > 0 ? place.x >= targetX : place.x < targetX;
    if (velocity.x != 0 && hasArrived) {
        // A long frame may carry it past the lane, so it is set exactly on it.
        place.x = targetX;
        velocity.x = 0;
    }
    object().SetWorldPosition(place);
    constexpr float outOfSight = -10;
    if (place.y < outOfSight) End();
}

void LuckyStarItem::Tick(int) {
    if (!isStarted) return;
    Punch(object(), &Object::scale, {0.2f, 0.2f, 0}, 0.3f, 4);
    if (++tickCount < numBpmChangeLane) return;
    tickCount = 0;
    ChangeLane();
}

void LuckyStarItem::ChangeLane() {
    if (TraitsOf(LevelController::ins->gameMode).isLandscape) {
        lane ^= 1;  // its course stays the same
        return;
    }
    // The outer lanes leave one way to go: 0 goes right and 3 goes left. In between, a draw
    // decides.
    const bool isRight = lane == 0 || (lane != 3 && Random::Range(0, 2) == 1);
    lane += isRight ? 1 : -1;
    velocity.x = isRight ? speedChangeLane : -speedChangeLane;
    targetX = LaneX(lane);
}

void LuckyStarItem::OnActivate() {
    if (isActivated) return;
    isStarted = false;
    // Ends a punch of the last beat, which would work on the same scale as the flight.
    Tweens::Kill(object());
    constexpr float flight = 0.5f;
    Sequence()
        .Append(MoveInWorld(object(), HealthBarEnd(), flight))
        .Join(ScaleTo(object(), 0.5f, flight))
        .Then(*this, [this] {
            // Not before the flight is over: from here on OnLateFrame sets the place every frame,
            // which would override the tween.
            StayAtHealthBar();
            Pulse();
        });
    AudioManager2::Instance().PlaySFX(activateSoundEff);
    // The help counts from the tap, so the half second of flight is part of it.
    LuckyItem::OnActivate();
}

DESCRIBE(LuckyStarItem,
         BASE(LuckyItem) FIELDS(activateSoundEff, speedRate, numBpmChangeLane, speedChangeLane, defaultPosY))

}  // namespace game
