#include <algorithm>

#include "battle/GameController.h"
#include "battle/effects/TouchEffect.h"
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

void GameController::MoveDecorations(Object& from, Object& to) {
    const auto row = from.Get<TapAreaController>();
    if (!row) return;
    const std::vector<Object*> targets = row->Targets();
    std::vector<Object*> decorations;
    for (const auto& child : from.Children()) {
        if (std::ranges::find(targets, child.get()) == targets.end()) decorations.push_back(child.get());
    }
    for (Object* each : decorations) each->SetParent(&to);
}

void GameController::UseTapArea(Object& area, std::vector<Ref<ImageAnimate>>& lanes, Ref<TapAreaController>& row) {
    const auto images = area.GetAllInChildren<ImageAnimate>(Search::IncludeInactive);
    lanes.assign(images.begin(), images.end());
    row = area.Get<Animator>() ? area.Get<TapAreaController>() : nullptr;
    musicController->Add(&area);
}

// --- The targets and the splash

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

void GameController::addTouchEffect(const BoxBase& note, Vector3 position, int lane, const Shared<Template>& effect) {
    if (!SettingController::IsShowNoteSplash()) return;
    const Shared<Template>& ofStage = mapData->tapEffect ? mapData->tapEffect : touchEffectPrefab;
    const Shared<Template>& shown = effect ? effect : ofStage;
    const auto model = shown ? shown->Root().Get<TouchEffect>() : nullptr;
    if (!model) return;
    ObjectCache& pool = touchEffectPoolHash[model->id];
    if (pool.cachedObjects.empty() && pool.usingObjects.empty()) pool.createInCache(shown->Root(), &object());
    Object& copy = *pool.getInCache();
    copy.position = position;
    auto& splash = *copy.Get<TouchEffect>();
    splash.SetEffectDirection(GetTouchEffectDirection(note));
    splash.Play(lane);
    pool.backToCacheAfter(copy, splash.time);
}

}  // namespace game
