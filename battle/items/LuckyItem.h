#pragma once

#include "core/Game.h"
#include "engine/interface/Text.h"
#include "engine/objects/Object.h"
#include "engine/storage/Template.h"

namespace game {

enum class LuckyItemType { LuckyStar = 0, LuckyStarItemBoost = 1 };

// One kind of lucky item: how often it comes, and what it does.
struct LuckyItemInfo {
    LuckyItemType type = LuckyItemType::LuckyStar;
    int numberItemMax = -1;       // in a play; -1 for no limit
    int probabilityActive = 100;  // percent of the times that it is asked for
    float timeActivating = 0;     // real seconds that it helps for
    Shared<Template> itemPrefab;
    float scoreBoostRate = 0;  // 1 doubles what the player earns meanwhile, with another one it is three times as much
    bool isNotLoseHpWhenTouchWrong = false;
    bool isNotLoseHPWhenMissNote = false;  // nor by what the opponent sings
};

// Comes into a play, waits to be touched, and then helps for a while from beside the health bar.
class LuckyItem : public Component {
public:
    float offsetTouchX = 2, offsetTouchY = 2;  // how far beside it a tap on the line still takes it
    Ref<Text> txtScoreBoost;                   // "x2", while it helps
    LuckyItemInfo info;
    bool isStarted = false;    // it can be touched
    bool isActivated = false;  // it has been, and helps,
    double activateTime = 0;   // since then

    virtual void Init(const LuckyItemInfo& info);
    bool IsTouched(Vector3 point) const;
    virtual void OnActivate();
    virtual bool IsActivating() const;
    virtual void End();  // nobody has touched it

protected:
    void OnFrame() override;
    void OnLateFrame() override;
    virtual void OnFinishActivating();

    Vector3 HealthBarEnd() const;  // the place to help from
    void StayAtHealthBar() { isAtHealthBar_ = true; }
    void Pulse();  // for ever

private:
    bool isAtHealthBar_ = false;
};

}  // namespace game
