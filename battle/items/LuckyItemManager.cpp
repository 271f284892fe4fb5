/*
 * Stands between the play and the controllers of the different kinds. Requests for an item go to
 * the controller of that type, a tap goes to one waiting item at most, and the questions about
 * score and health are answered from the items that help at that moment, so nothing has to be
 * undone when one ends.
 */
#include "battle/items/LuckyItemManager.h"

#include <algorithm>

#include "engine/objects/Describe.h"

namespace game {

void LuckyItemManager::GenerateLuckyItem(LuckyItemType type) {
    LuckyItemController* controller = GetListLuckyItemsByType(type);
    // A type without a controller is passed over silently.
    if (controller && controller->CanGenerateItem()) controller->GenerateItem();
}

LuckyItemController* LuckyItemManager::GetListLuckyItemsByType(LuckyItemType type) const {
    const auto found = std::ranges::find_if(
        luckyItemsController, [type](const auto& controller) { return controller->itemInfo.type == type; });
    return found == luckyItemsController.end() ? nullptr : found->Get();
}

bool LuckyItemManager::HandleTouch(Vector3 point, bool isNoteDownToUp) const {
    LuckyItem* first = nullptr;  // the lowest one; with notes that rise, the highest
    const auto height = [&](const LuckyItem& item) {
        // The sign turns the order round: heights 3 and 5 become -3 and -5, so the smallest value
        // is then the highest item.
        return item.object().WorldPosition().y * (isNoteDownToUp ? -1 : 1);
    };
    for (const auto& controller : luckyItemsController) {
        for (const Ref<LuckyItem>& item : controller->items) {
            const bool isTouched = item->isStarted && !item->IsActivating() && item->IsTouched(point);
            if (isTouched && (!first || height(*item) < height(*first))) first = item.Get();
        }
    }
    if (first) first->OnActivate();
    return first;
}

float LuckyItemManager::GetScoreBoost() const {
    // Rates add up and do not multiply: two items with a rate of 1 give 3, and none gives 1.
    float boost = 1;
    for (const auto& controller : luckyItemsController) {
        for (const Ref<LuckyItem>& item : controller->GetLuckyItemActivating()) boost += item->info.scoreBoostRate;
    }
    return boost;
}

bool LuckyItemManager::AnyHelps(bool LuckyItemInfo::* by) const {
    return std::ranges::any_of(luckyItemsController, [by](const auto& controller) {
        return controller->itemInfo.*by && !controller->GetLuckyItemActivating().empty();
    });
}

DESCRIBE(LuckyItemManager, BASE(Component) FIELDS(luckyItemsController))

}  // namespace game
