#pragma once

#include <vector>

#include "battle/items/LuckyItemController.h"

namespace game {

// What comes between the notes and helps for a while. This is all that the play knows of it.
class LuckyItemManager : public Component {
public:
    static inline Ref<LuckyItemManager> ins;  // in scenes that have such items

    std::vector<Ref<LuckyItemController>> luckyItemsController;  // one for each kind

    void GenerateLuckyItem(LuckyItemType type);  // perhaps
    LuckyItemController* GetListLuckyItemsByType(LuckyItemType type) const;

    bool HandleTouch(Vector3 point, bool isNoteDownToUp) const;  // true when the tap took one
    float GetScoreBoost() const;                                 // a factor
    bool IsNotLoseHpWhenTouchWrong() const { return AnyHelps(&LuckyItemInfo::isNotLoseHpWhenTouchWrong); }
    bool IsNotLoseHpWhenMissNote() const { return AnyHelps(&LuckyItemInfo::isNotLoseHPWhenMissNote); }

protected:
    void OnCreate() override { ins = this; }

private:
    bool AnyHelps(bool LuckyItemInfo::* by) const;
};

}  // namespace game
