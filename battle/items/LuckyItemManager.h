#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

enum class LuckyItemType { LuckyStar = 0, LuckyStarItemBoost = 1 };

// What falls between the notes and helps for a while. So far only what the play asks of it.
class LuckyItemManager : public Component {
public:
    static inline Ref<LuckyItemManager> ins;  // in scenes that have such items

    virtual void GenerateLuckyItem(LuckyItemType type) = 0;
    virtual bool HandleTouch(Vector3 point, bool isNoteDownToUp) = 0;  // true when the tap took one
    virtual float GetScoreBoost() const = 0;                           // a factor
    virtual bool IsNotLoseHpWhenTouchWrong() const = 0;
    virtual bool IsNotLoseHpWhenMissNote() const = 0;
};

}  // namespace game
