#include "modes/ball/LevelGenerator.h"

#include "battle/notes/BoxBase.h"
#include "content/profile/PlayerSaveData.h"
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "modes/ball/LaneRules.h"
#include "modes/ball/Player.h"
#include "modes/ball/SkylaneGameController.h"
#include "ui/MovingLoop.h"

namespace game {
namespace {

constexpr float timeAfterLastNote = 30;  // seconds between the platforms that follow it

}  // namespace

void LevelGenerator::OnStart() { laneChanges_ = &LaneRules::ConfigFor(PlayerSaveData::GetPlayerExp()); }

void LevelGenerator::Init() {
    while (!platforms_.empty()) {
        Return(*platforms_.front(), *roadPieces_.front());
        platforms_.pop_front();
        roadPieces_.pop_front();
    }
    const float now = gameController->musicController->GetCurrentTimePlay();
    gameController->SeekPlayerNotes(now);
    Spawn(*platformPool, nullptr, now - gameController->GetNoteTimeOffset());
    while (std::ssize(platforms_) < platformsDrawn) {
        const ChartNote* note = TakeNextNote();
        Spawn(*platformPool, note, note ? note->time : lastTime_ + timeAfterLastNote);
    }
}

Platform& LevelGenerator::GetNextPlatform() {
    Platform& next = *platforms_[2];
    Return(*platforms_.front(), *roadPieces_.front());
    platforms_.pop_front();
    roadPieces_.pop_front();

    const ChartNote* note = TakeNextNote();
    const float time = note ? note->time : lastTime_ + timeAfterLastNote;
    const ChartNote* following = gameController->GetNextNoteTemp(gameController->isMustHit);
    const float gapAfter = following ? following->time - time : 9999;
    const bool isMoving = note && IsPlatformMoving(gapAfter, time - lastTime_);
    Spawn(isMoving ? *movingPlatformPool : *platformPool, note, time);
    if (auto& anim = platforms_.back()->anim) anim->SetTrigger("Spawn");
    return next;
}

// What follows too soon is left out.
const ChartNote* LevelGenerator::TakeNextNote() {
    const ChartNote* note = gameController->GetNextNote(gameController->isMustHit);
    while (note && note->time - lastTime_ < SkylaneTuning::MinPlatformGap) {
        note = gameController->GetNextNote(gameController->isMustHit);
    }
    return note;
}

bool LevelGenerator::IsPlatformMoving(float gapAfter, float gapBefore) {
    return gapAfter >= SkylaneTuning::MovingMinGapAfter && gapBefore >= SkylaneTuning::MovingMinGapBefore &&
           IsProbabilityMovingNote(Random::Range(0, 100));
}

bool LevelGenerator::IsProbabilityMovingNote(int random) {
    const bool moves = random <= movingChance_;
    movingChance_ = SkylaneTuning::MovingChanceStep + (moves ? 0 : movingChance_);
    return moves;
}

void LevelGenerator::Spawn(Pool& pool, const ChartNote* note, float time) {
    Platform& platform = *pool.GetItem().Get<Platform>();
    if (auto sway = platform.object().Get<MovingLoop>()) sway->SetEnabled(true);  // a revival has stopped it
    platform.noteData = note;
    platform.timePlay = time;
    if (note) {
        platform.SetSprite(note->lane, gameController->ArrowOf(note->lane));
        const Color color = gameController->ArrowColor();
        platform.SetSpriteColor(color.r, color.g, color.b, color.a);
    } else {
        platform.HideSprite();
    }
    ChooseLane(platform);
    Platform& roadPiece = *platformBackPool->GetItem().Get<Platform>();
    Place(platform, roadPiece, LaneRules::PositionOf(platform.currentLane));
    platforms_.emplace_back(platform);
    roadPieces_.emplace_back(roadPiece);
    lastTime_ = time;
    ++platformsPassed;
}

void LevelGenerator::ChooseLane(Platform& platform) const {
    const Platform* last = platforms_.empty() ? nullptr : platforms_.back().Get();
    platform.currentLane =
        last ? LaneRules::NextLane(last->currentLane, last->noteID, platform.noteID, platform.timePlay - last->timePlay,
                                   *laneChanges_, Random::Range(0, 2) == 1)
             : LaneRules::middle;
}

void LevelGenerator::Place(Platform& platform, Platform& roadPiece, float x) const {
    constexpr float roadHeight = -0.2f;
    const float z = player->PlaceAt(platform.timePlay + gameController->GetNoteTimeOffset());
    const float y = platform.object().WorldPosition().y;
    platform.object().SetWorldPosition({x, y, z});
    roadPiece.object().SetWorldPosition({0, roadHeight, z});
}

// One that sways is beside its lane, and the ball may rest on it there.
void LevelGenerator::Reposition() {
    for (std::size_t i = 0; i < platforms_.size(); ++i) {
        Place(*platforms_[i], *roadPieces_[i], platforms_[i]->object().WorldPosition().x);
    }
}

void LevelGenerator::Return(Platform& platform, Platform& roadPiece) {
    (platform.object().tag == "Moving" ? movingPlatformPool : platformPool)->ReturnItem(platform.object(), false);
    roadPiece.Reset();
    platformBackPool->ReturnItem(roadPiece.object(), false);
}

void LevelGenerator::OnFixedStep() {
    constexpr float farthest = 80;
    for (const auto& platform : platforms_) {
        platform->object().SetActive(platform->object().WorldPosition().z - player->object().WorldPosition().z <
                                     farthest);
    }
}

DESCRIBE(LevelGenerator, BASE(Component) FIELDS(platformsDrawn, player, gameController, platformPool,
                                                movingPlatformPool, platformBackPool))

}  // namespace game
