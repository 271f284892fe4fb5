#include "battle/hud/PreGameOverController.h"

#include "battle/GameController.h"
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"
#include "media/AudioManager2.h"

namespace game {
namespace {

constexpr int orderAboveNotes = 100;
constexpr float belowLine = 1.5f;  // where a missed note is shown: it was too late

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
    float rest = 1;
    play.StartSlowMotion();
    switch (gameOverReason) {
        case GameOverReason::MISS_NOTE:
            if (missNoteTarget) {
                BoxBase& note = TakePlaceOf(*missNoteTarget);
                const bool isUpwards = missNoteTarget->isNoteDownToUp;
                const float y = play.GetPerfectArea(isUpwards)->WorldPosition().y - (isUpwards ? 0 : belowLine);
                const int lane = missNoteTarget->lane;
                co_yield MoveYInWorld(note.object(), y, 0.2f);
                co_yield ShowCause(note, lane);
            }
            break;
        case GameOverReason::HURT_NOTE:
            if (touchNoteTarget) co_yield ShowCause(TakePlaceOf(*touchNoteTarget), touchNoteTarget->lane);
            break;
        case GameOverReason::WRONG_NOTE:
            co_yield ShowCause(MakeWrongNote(), wrongTouchedLane);
            break;
        default:
            ShowMiss(Random::Range(0, 4));
            co_yield Seconds(1);
            rest = 0.5f;
    }
    play.healthBar->UpdateBar(false);
    play.FinishSlowMotion();
    co_yield Seconds(rest);
    if (onFinished) onFinished();
}

Routine PreGameOverController::ShowCause(Ref<BoxBase> cause, int lane) {
    const Ref<Object> note = cause->object();
    const Vector3 scale = note->scale;
    for (auto* picture : note->GetAllInChildren<SpriteRenderer>(Search::IncludeInactive)) {
        picture->sortingOrder += orderAboveNotes;
    }
    ShowMiss(lane);
    for (int pulse = 0; pulse < 5; ++pulse) {
        co_yield Sequence().Append(ScaleTo(note, scale * 1.3f, 0.15f)).Append(ScaleTo(note, scale, 0.15f));
        Flinch(lane);  // or the singer would smile at it
    }
    co_yield ScaleTo(note, scale * 3.0f, 0.2f);
    note->Destroy();
    ShowMiss(lane);
}

BoxBase& PreGameOverController::TakePlaceOf(BoxBase& note) const {
    BoxBase& copy = Instantiate(note, note.object().Parent());
    note.object().SetActive(false);
    copy.object().SetActive(true);
    if (!note.IsLongNote()) copy.icon->object().SetActive(true);  // a touched note has lost its head
    return copy;
}

BoxBase& PreGameOverController::MakeWrongNote() const {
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
    return note;
}

DESCRIBE(PreGameOverController, BASE(Component))

}  // namespace game
