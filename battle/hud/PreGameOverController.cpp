#include "battle/hud/PreGameOverController.h"

#include <algorithm>

#include "battle/GameController.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"
#include "media/AudioManager2.h"
#include "ui/EarlyPresses.h"

namespace game {
namespace {

constexpr int orderAboveNotes = 100;

// With any finger: others may still be held down for notes.
bool IsTapped() {
    return std::ranges::any_of(Input::Touches(), [](const Touch& touch) { return touch.phase == TouchPhase::Began; });
}

void Flinch(int lane) {
    if (const auto& player = GameController::THIS->mapData->myPlayer) player->MissNote(lane);
}

void ShowMiss(int lane) {
    AudioManager2::Instance().PlaySFX("missnote1", {}, 0.1f);
    Flinch(lane);
}

}  // namespace

void PreGameOverController::OnCreate() { Instance = this; }

void PreGameOverController::PreGameOver(Action onFinished) { StartRoutine(Replay(std::move(onFinished))); }

Routine PreGameOverController::Replay(Action onFinished) {
    GameController& play = *GameController::THIS;
    play.StartSlowMotion();
    const Routine reason = StartRoutine(ShowReason());
    EarlyPresses early;
    while (!reason.IsDone() && (!IsTapped() || early.Include())) {
        early.PassFrame();
        co_yield NextFrame{};
    }
    StopRoutine(reason);
    if (cause_) cause_->Destroy();
    play.healthBar->UpdateBar(false);
    play.FinishSlowMotion();
    if (onFinished) onFinished();
}

Routine PreGameOverController::ShowReason() {
    switch (gameOverReason) {
        case GameOverReason::MISS_NOTE:
            if (missNoteTarget) {
                TakePlaceOf(*missNoteTarget);
                const Object& line = *GameController::THIS->GetPerfectArea(missNoteTarget->isNoteDownToUp);
                const int lane = missNoteTarget->lane;
                co_yield MoveYInWorld(cause_, line.WorldPosition().y, 0.2f);  // back from below the texts
                co_yield ShowCause(lane);
            }
            break;
        case GameOverReason::HURT_NOTE:
            if (touchNoteTarget) {
                TakePlaceOf(*touchNoteTarget);
                co_yield ShowCause(touchNoteTarget->lane);
            }
            break;
        case GameOverReason::WRONG_NOTE:
            MakeWrongNote();
            co_yield ShowCause(wrongTouchedLane);
            break;
        default:
            ShowMiss(Random::Range(0, 4));
            co_yield Seconds(0.75f);
    }
    co_yield Seconds(0.5f);
}

Routine PreGameOverController::ShowCause(int lane) {
    const Vector3 scale = cause_->scale;
    for (auto* picture : cause_->GetAllInChildren<SpriteRenderer>(Search::IncludeInactive)) {
        picture->sortingOrder += orderAboveNotes;
    }
    ShowMiss(lane);
    for (int pulse = 0; pulse < 2; ++pulse) {
        co_yield Sequence().Append(ScaleTo(cause_, scale * 1.3f, 0.15f)).Append(ScaleTo(cause_, scale, 0.15f));
        Flinch(lane);  // or the singer would smile at it
    }
    co_yield ScaleTo(cause_, scale * 3.0f, 0.2f);
    cause_->Destroy();
    ShowMiss(lane);
}

void PreGameOverController::TakePlaceOf(BoxBase& note) {
    BoxBase& copy = Instantiate(note, note.object().Parent());
    note.object().SetActive(false);
    copy.object().SetActive(true);
    if (!note.IsLongNote()) copy.icon->object().SetActive(true);  // a touched note has lost its head
    cause_ = copy.object();
}

void PreGameOverController::MakeWrongNote() {
    GameController& play = *GameController::THIS;
    const auto lane = static_cast<std::size_t>(wrongTouchedLane);
    BoxBase& note = *Instantiate(play.boxSquarePrefab->Root()).Get<BoxBase>();
    note.SetInfo(play);
    note.initBox(0, wrongTouchedLane, 0, false, true, "", -1, 0, {0, 0, 0}, 0, 0);
    note.setScaleBox(1);
    const auto& lanes = play.GetListTouchEffect();
    if (lane < lanes.size() && !lanes[lane]->spriteList.empty()) note.icon->sprite = lanes[lane]->spriteList.front();
    const float x = play.GetDefaultBoxPos(play.isNoteDownToUp, 0)[lane]->WorldPosition().x;
    note.object().SetWorldPosition({x, play.GetPerfectArea(play.isNoteDownToUp)->WorldPosition().y, 0});
    note.object().SetActive(true);
    cause_ = note.object();
}

DESCRIBE(PreGameOverController, BASE(Component))

}  // namespace game
