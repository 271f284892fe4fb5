#pragma once

#include "content/ActiveBoosts.h"
#include "engine/interface/Text.h"

namespace game {

// Beside a Button: switches a boost on for the coming play, for an advert. It hides its object where the mode doesn't
// have that boost.
class BoostItem : public Component {
public:
    BoostType boostType = BoostType::Health;
    Ref<Object> gInUse;  // shown while the boost is on; may be absent
    Ref<Text> txtInfo;   // how strong it is, where that is a number

    void OnBtnClick();

protected:
    void OnEnable() override;
    void OnStart() override;

private:
    bool IsAvailable() const;
    static void OnActive(BoostType type);  // the item may be gone: another finger can begin the play meanwhile
};

}  // namespace game
