#include <algorithm>

#include "battle/GameController.h"
#include "battle/hud/TapAreaController.h"
#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"
#include "engine/window/Screen.h"
#include "online/BannerArea.h"
#include "ui/ImageAnimate.h"

namespace game {
namespace {

// An object of the stage itself, or a copy of a template, comes below the play.
Object& Copy(const Object& area, Object& play, float y) { return Instantiate(area, &play, {0, y, 0}); }
Object& Place(Object& area, Object& play, float y) {
    if (!area.Parent()) return Copy(area, play, y);
    area.SetParent(&play);
    area.scale = {1, 1, 1};
    area.position.y = y;
    return area;
}

void Tint(const Ref<Object>& area, Color color) {
    const auto row = area ? area->Get<TapAreaController>() : nullptr;
    if (!row) return;
    for (const auto& target : row->sNotesLayer1) target->color = {color.r, color.g, color.b, target->color.a};
}

// All but its targets.
void MoveDecorations(Object& from, Object& to) {
    const auto row = from.Get<TapAreaController>();
    if (!row) return;
    const std::vector<Object*> targets = row->Targets();
    std::vector<Object*> decorations;
    for (const auto& child : from.Children()) {
        if (std::ranges::find(targets, child.get()) == targets.end()) decorations.push_back(child.get());
    }
    for (Object* each : decorations) each->SetParent(&to);
}

constexpr float dip = 0.18f, dipTime = 0.1f;  // of targets without a controller, with the notes

// `ofController` for rows that have one, `ofImage` for the others.
template <class OfImage>
void AnimateLane(const GameController& play, int lane, bool isSecondRow,
                 void (TapAreaController::*ofController)(int, bool), OfImage ofImage) {
    const auto animate = [&](const Ref<TapAreaController>& row, const std::vector<Ref<ImageAnimate>>& images,
                             bool isSecond) {
        if (!play.ShowsTouches(isSecond, isSecondRow)) return;
        const bool isUpwards = isSecond && isSecondRow;
        if (row) {
            (row.Get()->*ofController)(lane, isUpwards);
        } else if (lane >= 0 && lane < std::ssize(images)) {
            ImageAnimate& image = *images[static_cast<std::size_t>(lane)];
            Tweens::Kill(image.object());
            ofImage(image, isUpwards ? dip : -dip);
        }
    };
    animate(play.tapAreaController, play.GetListTouchEffect(), false);
    animate(play.tapAreaController2, play.listNoteTargetEffect, true);
}

}  // namespace

// --- Before the song

void GameController::SetUpTapAreas(const NoteThemeData* theme) {
    theme ? PlaceTapAreasOfTheme(*theme) : PlaceTapAreasOfStage();
    for (const auto& area : {tTapArea, tTapArea2}) {
        if (notes.color) Tint(area, *notes.color);
    }
    UseTapArea(*tTapArea, listTouchEffect, tapAreaController);
    tTapArea->SetActive(false);  // the HUD shows them
    if (tTapArea2) {
        UseTapArea(*tTapArea2, listNoteTargetEffect, tapAreaController2);
        tTapArea2->SetActive(false);
    }
    SetTapAreaTransparent();
    OnTapAreaChanged();
}

void GameController::PlaceTapAreasOfStage() {
    const Ref<Object> first = mapData->tapArea ? mapData->tapArea : gDefaultTapArea;
    const Ref<Object> second = mapData->perfectArea ? mapData->perfectArea : first;
    tTapArea = Place(*first, object(), tapAreaPositionY);
    if (!HasSecondTapArea()) return;
    tTapArea2 =
        second == first ? Copy(*first, object(), tapArea2PositionY) : Place(*second, object(), tapArea2PositionY);
}

// A stage whose targets are no row of notes keeps them.
void GameController::PlaceTapAreasOfTheme(const NoteThemeData& theme) {
    if (mapData->tapArea) tTapArea = Place(*mapData->tapArea, object(), tapAreaPositionY);
    const auto row = tTapArea ? tTapArea->Get<TapAreaController>() : nullptr;
    if (row || !tTapArea) {
        Object& themed = Copy(theme.tapArea->Root(), object(), tapAreaPositionY);
        if (row) {
            MoveDecorations(*tTapArea, themed);
            tTapArea->DestroyNow();
        }
        tTapArea = themed;
    }
    if (HasSecondTapArea()) tTapArea2 = Copy(*tTapArea, object(), tapArea2PositionY);
}

// --- The line, where the targets stand

void GameController::LoadTapAreaPositionConfig() {
    tapAreaPositionY = CalculateTapAreaPositionY();
    tapArea2PositionY = GameConstants::TOP_TAP_LINE_Y;
}

float GameController::CalculateTapAreaPositionY() const {
    return IsHasNoteDownToUp() ? GameConstants::TAP_LINE_Y : SettingController::TapAreaPosition();
}

float GameController::HeightOnScreen(float y) const {
    const auto toWorld = [this](float pixels) {
        return (2 * pixels / static_cast<float>(Screen::Height()) - 1) * mainCamera->baseCameraSize;
    };
    const Rect free = Screen::SafeArea();
    const float banner = BannerArea::heightDevideWidth() * static_cast<float>(Screen::Width());
    const float lowest = toWorld(free.y + banner) + roomBelowTargets;
    const float highest = toWorld(free.y + free.height) - roomAboveTargets;
    return std::max(lowest, std::min(y * screenScale, highest));
}

void GameController::UpdateTapAreaPosition(float seconds) {
    if (!tTapArea) return;
    for (const Ref<Object>& lane : defaulBoxPos) lane->position.z = tTapArea->position.z;
    const auto move = [&](const Ref<Object>& area, float y) {
        Tweens::Kill(area);
        const float goal = HeightOnScreen(y);
        Tween(area, area->position.y, goal, seconds, [this, area, goal](float now) {
            area->position.y = now;
            // Before the music no note has reached it: else they would rise with a line that comes in.
            if (preRollRemaining <= 0 || now == goal) FitNotesToLine();
        });
    };
    if (HasSecondTapArea() && tTapArea2) move(tTapArea2, tapArea2PositionY);
    move(tTapArea, tapAreaPositionY);
}

void GameController::FitNotesToLine() {
    MeasureDistanceMoving();
    ChangeSpeed(boxSpeed);
}

void GameController::SetTapAreaTransparent() {
    for (const Ref<TapAreaController>& row : {tapAreaController, tapAreaController2}) {
        if (!row) continue;
        row->UpdateTransparent(SettingController::TapAreaOpacity());
        row->AllowGlow(SettingController::isFlashLightEnable());
    }
}

void GameController::ChangeTapArea(Object* tapArea) {
    if (!tTapArea || !tapArea) return;
    const auto copyInPlaceOf = [&](const Object& old) -> Object& {
        Tweens::Finish(old);  // it may still be on its way
        Object& area = Instantiate(*tapArea, old.Parent());
        area.SetWorldPosition(old.WorldPosition());
        return area;
    };
    Object& first = copyInPlaceOf(*tTapArea);
    MoveDecorations(*tTapArea, first);
    musicController->Remove(tTapArea.Get());
    tTapArea->DestroyNow();
    tTapArea = first;
    UseTapArea(first, listTouchEffect, tapAreaController);
    first.SetActive(true);
    if (HasSecondTapArea() && tTapArea2) {
        Object& second = copyInPlaceOf(*tTapArea2);
        musicController->Remove(tTapArea2.Get());
        tTapArea2->Destroy();
        tTapArea2 = second;
        UseTapArea(second, listNoteTargetEffect, tapAreaController2);
        second.SetActive(true);
    }
    SetTapAreaTransparent();
    OnTapAreaChanged();
}

void GameController::UseTapArea(Object& area, std::vector<Ref<ImageAnimate>>& lanes, Ref<TapAreaController>& row) {
    const auto images = area.GetAllInChildren<ImageAnimate>(Search::IncludeInactive);
    lanes.assign(images.begin(), images.end());
    row = area.Get<Animator>() ? area.Get<TapAreaController>() : nullptr;
    musicController->Add(&area);
}

// --- What they show

void GameController::PlayTouchAnim(int lane, bool isSecondRow) {
    AnimateLane(*this, lane, isSecondRow, &TapAreaController::PlayTouchAnim, [](ImageAnimate& image, float down) {
        image.isLoop = false;
        image.Play();
        Sequence().Append(MoveY(image.object(), down, dipTime)).Append(MoveY(image.object(), 0, dipTime));
    });
}

void GameController::PlayTouchAnimMiss(int lane, bool isSecondRow) {
    AnimateLane(*this, lane, isSecondRow, &TapAreaController::PlayMissAnim, [](ImageAnimate& image, float) {
        image.isLoop = false;
        image.Play("press");
        MoveY(image.object(), 0, dipTime);
    });
}

void GameController::StartLoopTouchAnim(int lane, bool isSecondRow) {
    AnimateLane(*this, lane, isSecondRow, &TapAreaController::StartLongTouchAnim, [](ImageAnimate& image, float down) {
        image.isLoop = true;
        image.Play();
        MoveY(image.object(), down, dipTime);
    });
}

void GameController::StopLoopTouchAnime(int lane, bool isSecondRow) {
    AnimateLane(*this, lane, isSecondRow, &TapAreaController::EndLongTouchAnim, [](ImageAnimate& image, float) {
        image.Stop();
        MoveY(image.object(), 0, dipTime);
    });
}

}  // namespace game
