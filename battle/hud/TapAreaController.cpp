#include "battle/hud/TapAreaController.h"

#include <algorithm>
#include <string_view>

#include "engine/objects/Describe.h"
#include "engine/objects/Object.h"

namespace game {
namespace {

using Sprites = std::vector<Ref<SpriteRenderer>>;
using Lanes = std::array<std::string_view, 4>;

struct Triggers {
    Lanes touch, miss, longTouch, endLongTouch;
};
constexpr Triggers usual{{"Touch0", "Touch1", "Touch2", "Touch3"},
                         {"Miss0", "Miss1", "Miss2", "Miss3"},
                         {"LongTouch0", "LongTouch1", "LongTouch2", "LongTouch3"},
                         {"EndLongTouch0", "EndLongTouch1", "EndLongTouch2", "EndLongTouch3"}};
constexpr Triggers noteUp{{"NoteUpTouch0", "NoteUpTouch1", "NoteUpTouch2", "NoteUpTouch3"},
                          {"NoteUpMiss0", "NoteUpMiss1", "NoteUpMiss2", "NoteUpMiss3"},
                          {"NoteUpLongTouch0", "NoteUpLongTouch1", "NoteUpLongTouch2", "NoteUpLongTouch3"},
                          {"NoteUpEndLongTouch0", "NoteUpEndLongTouch1", "NoteUpEndLongTouch2", "NoteUpEndLongTouch3"}};

const Triggers& TriggersOf(bool isNoteUp) { return isNoteUp ? noteUp : usual; }

void SetTrigger(const Ref<Animator>& animator, const Lanes& trigger, int lane) {
    if (animator) animator->SetTrigger(trigger[lane % trigger.size()]);
}

// A trigger of a hold that came too late to be taken would otherwise be taken by the next one.
void ResetLongTouch(const Ref<Animator>& animator, int lane) {
    if (!animator) return;
    for (const Triggers& family : {usual, noteUp}) {
        for (const Lanes& trigger : {family.longTouch, family.endLongTouch}) {
            animator->ResetTrigger(trigger[lane % trigger.size()]);
        }
    }
}

std::vector<int> OrdersOf(const Sprites& sprites) {
    std::vector<int> orders;
    for (const auto& sprite : sprites) orders.push_back(sprite->sortingOrder);
    return orders;
}

int Lowest(const std::vector<int>& orders) { return orders.empty() ? 0 : std::ranges::min(orders); }

void SetOrder(const Sprites& sprites, int order) {
    for (const auto& sprite : sprites) sprite->sortingOrder = order;
}

void SetOrders(const Sprites& sprites, const std::vector<int>& baseOrders, int offset) {
    for (std::size_t i = 0; i < baseOrders.size(); ++i) sprites[i]->sortingOrder = offset + baseOrders[i];
}

}  // namespace

void TapAreaController::PlayTouchAnim(int lane, bool isNoteUp) {
    SetTrigger(animator, TriggersOf(isNoteUp).touch, lane);
}

void TapAreaController::PlayMissAnim(int lane, bool isNoteUp) { SetTrigger(animator, TriggersOf(isNoteUp).miss, lane); }

void TapAreaController::StartLongTouchAnim(int lane, bool isNoteUp) {
    ResetLongTouch(animator, lane);
    SetTrigger(animator, TriggersOf(isNoteUp).longTouch, lane);
}

void TapAreaController::EndLongTouchAnim(int lane, bool isNoteUp) {
    ResetLongTouch(animator, lane);
    SetTrigger(animator, TriggersOf(isNoteUp).endLongTouch, lane);
}

int TapAreaController::SortingOrderLayer1() const { return Lowest(baseOrdersLayer1_); }
int TapAreaController::SortingOrderLayer2() const { return Lowest(baseOrdersLayer2_); }
void TapAreaController::ChangeLayer1(int order) { SetOrder(sNotesLayer1, order); }
void TapAreaController::ChangeLayer2(int order) { SetOrder(sNotesLayer2, order); }
void TapAreaController::ChangeSortingOrderLayer1ByOffset(int offset) {
    SetOrders(sNotesLayer1, baseOrdersLayer1_, offset);
}
void TapAreaController::ChangeSortingOrderLayer2ByOffset(int offset) {
    SetOrders(sNotesLayer2, baseOrdersLayer2_, offset);
}
void TapAreaController::MoveLayersTo(int order1, int order2) {
    ChangeSortingOrderLayer1ByOffset(order1 - SortingOrderLayer1());
    ChangeSortingOrderLayer2ByOffset(order2 - SortingOrderLayer2());
}

void TapAreaController::UpdateTransparent(float alpha) {
    for (const Sprites& layer : {std::cref(sNotesLayer1), std::cref(sNotesLayer2)}) {
        for (const auto& sprite : layer) sprite->color.a = alpha;
    }
}

void TapAreaController::AllowGlow(bool allowed) {
    for (const auto& sprite : sNotesLayer2) sprite->SetEnabled(allowed);
}

std::vector<Object*> TapAreaController::Targets() const {
    std::vector<Object*> targets;
    for (const auto& child : object().Children()) {
        const auto isIts = [&](const Ref<SpriteRenderer>& sprite) { return sprite->object().IsBelow(*child); };
        if (std::ranges::any_of(sNotesLayer1, isIts) || std::ranges::any_of(sNotesLayer2, isIts)) {
            targets.push_back(child.get());
        }
    }
    return targets;
}

void TapAreaController::OnCreate() {
    if (!animator) animator = object().Get<Animator>();
    baseOrdersLayer1_ = OrdersOf(sNotesLayer1);
    baseOrdersLayer2_ = OrdersOf(sNotesLayer2);
}

DESCRIBE(TapAreaController,
         BASE(Component) FIELDS(animator, sNotesLayer1, sNotesLayer2) HANDLERS(ChangeLayer1, ChangeLayer2))

}  // namespace game
