#pragma once

#include <vector>

#include "battle/items/LuckyItem.h"

namespace game {

// Lets the items of one kind come, and uses them again.
class LuckyItemController : public Component {
public:
    LuckyItemInfo itemInfo;
    std::vector<Ref<LuckyItem>> items;  // that were ever made
    int generatedCount = 0;             // in this play

    bool CanGenerateItem() const;  // draws a lot
    void GenerateItem();
    std::vector<Ref<LuckyItem>> GetLuckyItemActivating() const;

protected:
    virtual int GetProbability() const { return itemInfo.probabilityActive; }  // percent

private:
    LuckyItem& TakeItem();
};

// Stars come more often, the less health the player has, but one by one: they fall among notes.
class LuckyStarItemController : public LuckyItemController {
public:
    int percentHp1 = 50, percentHp2 = 25;  // of the health
    int probability_hp1 = 2;               // above percentHp1
    int probability_hp2 = 5;               // above percentHp2
    int probability_hp3 = 10;

protected:
    int GetProbability() const override;
};

}  // namespace game
