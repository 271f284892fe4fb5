#include "modes/landscape/LandscapeGameController.h"

#include <algorithm>
#include <cmath>

#include "battle/hud/TapAreaController.h"
#include "battle/notes/OnTapSprite.h"
#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "engine/base/Log.h"
#include "engine/interface/Canvas.h"
#include "engine/objects/Describe.h"
#include "engine/physics/Collider.h"
#include "modes/landscape/TapAreaGroupButton.h"
#include "ui/Dialog.h"

namespace game {

// --- Which row is whose

bool LandscapeGameController::IsFirstRow(int side) const {
    return (side == 0) == LevelController::ins->isSelectTapArea1;
}

const std::vector<Ref<Object>>& LandscapeGameController::GetDefaultBoxPos(bool, int side) const {
    return IsFirstRow(side) ? defaulBoxPos : defaultBoxPos2;
}

const std::vector<Ref<ImageAnimate>>& LandscapeGameController::GetListTouchEffect() const {
    return IsFirstRow(0) ? listTouchEffect : listNoteTargetEffect;
}

void LandscapeGameController::SetTapAreaTransparent() {
    constexpr float dimmed = 0.5f;
    const auto show = [](const Ref<TapAreaController>& row, bool isMine) {
        if (!row) return;
        row->UpdateTransparent(isMine ? SettingController::TapAreaOpacity() : dimmed);
        row->AllowGlow(isMine && SettingController::isFlashLightEnable());
    };
    show(tapAreaController, IsFirstRow(0));
    show(tapAreaController2, !IsFirstRow(0));
}

// --- Where they stand

float LandscapeGameController::CalculateTapAreaPositionY() const {
    return isNoteDownToUp ? GameConstants::TOP_TAP_LINE_Y : GameConstants::TAP_LINE_Y;
}

void LandscapeGameController::LoadTapAreaPositionConfig() {
    tapAreaPositionY = tapArea2PositionY = CalculateTapAreaPositionY();
}

float LandscapeGameController::GetTapHeight() const { return GameConstants::TAP_LINE_Y * screenScale; }

void LandscapeGameController::OnScreenSizeChanged(float oldSize, float newSize) {
    GameController::OnScreenSizeChanged(oldSize, newSize);
    FollowThumbs();
    PlaceTargets();
}

void LandscapeGameController::OnTapAreaChanged() {
    if (!tapAreaController2) Log::Error("TapArea missing script TapAreaController, please add it");
    PlaceTargets();
}

// The wider the screen, the farther the hands are from each other.
void LandscapeGameController::FollowThumbs() {
    constexpr float thumbReach = 3.6f;  // from the edge of the screen to the outer lane
    constexpr float leastDistance = 6;  // of that lane from the middle, beside the second row
    constexpr float laneWidth = 1.6f;
    const float outer = std::max(mainCamera->baseCameraSize * mainCamera->Aspect() - thumbReach, leastDistance);
    const float places[] = {-outer, laneWidth - outer, outer - laneWidth, outer};
    for (std::size_t i = 0; i < defaulBoxPos.size(); ++i) defaulBoxPos[i]->position.x = places[i];
    notes.ForEach([this](BoxBase& note) {
        const auto& lanes = GetDefaultBoxPos(isNoteDownToUp, note.isOpponent);
        note.object().position.x = lanes[static_cast<std::size_t>(note.lane)]->position.x;
    });
}

// Rows are made for the middle of the screen.
void LandscapeGameController::PlaceTargets() {
    const auto place = [](const Ref<TapAreaController>& row, const std::vector<Ref<Object>>& lanes) {
        if (!row) return;
        std::vector<Object*> targets = row->Targets();
        std::ranges::sort(targets, {}, [](const Object* target) { return target->position.x; });
        for (std::size_t i = 0; i < targets.size(); ++i) {
            targets[i]->position.x = lanes[i * lanes.size() / targets.size()]->position.x;
        }
    };
    place(tapAreaController, defaulBoxPos);
    place(tapAreaController2, defaultBoxPos2);
    if (!TapAreaGroupButton::ins) return;
    Object& hands = TapAreaGroupButton::ins->object();
    hands.SetParent(tTapArea.Get(), false);  // they are shown together
    hands.position.y = GetTapHeight() - HeightOnScreen(tapAreaPositionY);
    TapAreaGroupButton::ins->PlaceBelow(GetDefaultBoxPos(isNoteDownToUp, 0));
}

// --- The stage

// What is said is made for a narrow screen, on which the same letters are larger.
void LandscapeGameController::StartIntroAnimations() {
    constexpr Vector2 asTheHud{1200, 900};
    for (const auto* talk : mapData->object().GetAllInChildren<Dialog>(Search::IncludeInactive)) {
        for (auto* canvas : talk->object().GetAllInChildren<Canvas>(Search::IncludeInactive)) {
            canvas->referenceSize = asTheHud;
        }
    }
    GameController::StartIntroAnimations();
}

// What is to be tapped there is never behind the targets.
void LandscapeGameController::FitStage(MapData& stage) {
    stage.ShowInsideMasks();
    constexpr float aboveTargets = 0.9f;
    const float lowest = GetTapHeight() + aboveTargets;
    for (auto* tappable : stage.object().GetAllInChildren<OnTapSprite>(Search::IncludeInactive)) {
        const auto shape = tappable->object().Get<Collider>();
        if (!shape || shape->shape != ColliderShape::Rectangle) continue;
        const float below = lowest - shape->WorldBounds().y;
        if (below > 0) tappable->object().SetWorldPosition(tappable->object().WorldPosition() + Vector3(0, below, 0));
    }
}

// --- Touches

int LandscapeGameController::GetLanePress(float x, int side) const {
    constexpr float halfWidth = 0.79f;
    const auto& lanes = GetDefaultBoxPos(isNoteDownToUp, side);
    const auto pressed = std::ranges::find_if(
        lanes, [x](const Ref<Object>& lane) { return std::abs(lane->WorldPosition().x - x) <= halfWidth; });
    return pressed == lanes.end() ? -1 : static_cast<int>(pressed - lanes.begin());
}

DESCRIBE(LandscapeGameController, BASE(GameController) FIELDS(defaultBoxPos2))

}  // namespace game
