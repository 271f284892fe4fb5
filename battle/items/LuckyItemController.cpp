/*
 * Decides whether an item of one kind may come, and supplies it. CanGenerateItem checks the limit
 * and draws against GetProbability, which the star controller replaces with odds that depend on
 * health; GenerateItem then arms an item and counts it without checking again, so callers ask
 * first.
 */
#include "battle/items/LuckyItemController.h"

#include <algorithm>
#include <iterator>

#include "battle/GameController.h"
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"

namespace game {

bool LuckyItemController::CanGenerateItem() const {
    const bool isUsedUp = itemInfo.numberItemMax != -1 && generatedCount >= itemInfo.numberItemMax;
    // A probability of 0 never passes, since the draw starts at 0.
    return !isUsedUp && Random::Range(0, 100) < GetProbability();
}

void LuckyItemController::GenerateItem() {
    TakeItem().Init(itemInfo);
    ++generatedCount;
}

LuckyItem& LuckyItemController::TakeItem() {
    // Both tests are needed: an item that has been tapped is no longer started, but is still in
    // use while it helps.
    const auto isFree = [](const Ref<LuckyItem>& item) { return !item->isStarted && !item->IsActivating(); };
    if (const auto free = std::ranges::find_if(items, isFree); free != items.end()) return **free;
    return *items.emplace_back(Instantiate(itemInfo.itemPrefab->Root(), &object()).Get<LuckyItem>());
}

std::vector<Ref<LuckyItem>> LuckyItemController::GetLuckyItemActivating() const {
    std::vector<Ref<LuckyItem>> active;
    std::ranges::copy_if(items, std::back_inserter(active), [](const auto& item) { return item->IsActivating(); });
    return active;
}

int LuckyStarItemController::GetProbability() const {
    const GameController* play = GameController::THIS.Get();
    if (!play || !play->healthBar) return 0;
    // A star that already helps does not count, so another may fall meanwhile.
    const bool isOneFalling = std::ranges::any_of(items, [](const auto& star) { return star->isStarted; });
    if (isOneFalling || play->IsLesson()) return 0;  // one thing at a time
    const float percent = play->healthBar->PlayerShare() * 100;
    // The bounds are exclusive: with 50 and 25, a share of 60 gives probability_hp1, exactly 50
    // gives probability_hp2, and exactly 25 gives probability_hp3.
    return percent > static_cast<float>(percentHp1)   ? probability_hp1
           : percent > static_cast<float>(percentHp2) ? probability_hp2
                                                      : probability_hp3;
}

DESCRIBE(LuckyItemController, BASE(Component) FIELDS(itemInfo))
DESCRIBE(LuckyStarItemController,
         BASE(LuckyItemController) FIELDS(percentHp1, percentHp2, probability_hp1, probability_hp2, probability_hp3))

}  // namespace game
