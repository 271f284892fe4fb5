#include "tests/Fingers.h"

#include "battle/items/LuckyItemManager.h"
#include "engine/input/Input.h"
#include "tests/BallFingers.h"
#include "tests/FoodFingers.h"
#include "tests/GunFingers.h"
#include "tests/WaitingFingers.h"

using namespace game;

std::unique_ptr<Fingers> Fingers::For(GameMode mode) {
    switch (mode) {
        case GameMode::SkylaneFreePlay:
            return std::make_unique<BallFingers>();
        case GameMode::FreePlayShottingGame:
            return std::make_unique<GunFingers>();
        case GameMode::Food:
            return std::make_unique<FoodFingers>();
        case GameMode::CharacterTest:
        case GameMode::CharacterTestV2:
            return std::make_unique<WaitingFingers>();
        default:
            return std::make_unique<Fingers>();
    }
}

void Fingers::Move(const GameController& play) {
    for (std::size_t i = 0; i < fingers_.size(); ++i) {
        if (!fingers_[i].isDown || IsHolding(fingers_[i])) continue;
        Input::FeedTouch(static_cast<int>(i), TouchPhase::Ended, fingers_[i].place);
        fingers_[i].isDown = false;
    }
    play.notes.ForEach([&](BoxBase& note) { Consider(play, note); });
}

void Fingers::Consider(const GameController& play, BoxBase& note) {
    const std::tuple id(note.noteStartTime, note.lane, note.isNoteDownToUp);
    if (!note.ActsOnTapArea() || done_.contains(id)) return;
    const Hit hit = plan(note);
    const float line = play.GetPerfectArea(note.isNoteDownToUp)->WorldPosition().y;
    const float above = note.object().WorldPosition().y - line;
    const float late = (note.isNoteDownToUp ? above : -above) / play.boxSpeed;
    constexpr float frame = 1.0f / 60;
    if (hit.never || late + 1.5f * frame < hit.late) return;  // it is seen in the next frame

    const int lane = hit.beside ? (note.lane + 1) % 4 : note.lane;
    const int index = lane + (note.isNoteDownToUp ? 4 : 0);
    Finger& finger = fingers_[static_cast<std::size_t>(index)];
    if (finger.isDown) return;
    done_.insert(id);
    const auto& lanes = play.GetDefaultBoxPos(note.isNoteDownToUp, note.isOpponent);
    const float x = lanes[static_cast<std::size_t>(lane)]->WorldPosition().x;
    const float row = play.isTwoBopsterMode ? line : play.GetTapHeight();
    finger = {true, note, note.sizeY * hit.held, play.mainCamera->WorldToScreen({x, row, 0})};
    Input::FeedTouch(index, TouchPhase::Began, finger.place);
}

bool Fingers::IsHolding(const Finger& finger) {
    const Ref<BoxBase>& note = finger.note;
    return note && note->IsLongNote() && note->isTouched && !note->isTouchEnded && note->holdProgress < finger.length;
}

void TakeStarsAway() {
    const Ref<LuckyItemManager>& items = LuckyItemManager::ins;
    auto* stars = items ? items->GetListLuckyItemsByType(LuckyItemType::LuckyStar) : nullptr;
    if (stars) stars->itemInfo.numberItemMax = 0;
}
