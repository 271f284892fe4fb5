#pragma once

#include <functional>

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Shows adverts, and tells the caller how it went. What a reward is belongs to the caller.
class AdsManager : public Component {
public:
    static inline Ref<AdsManager> ins;  // there from the first scene on

    void Init(bool);  // once, early

    // An advert between two screens. `cb` is called at once with whether there is one on the screen; only then does
    // `cbClose` follow when it is gone. `isMain` allows them more often.
    void ShowAdsAndLoading(bool isMain, std::function<void(bool)> cb, Action cbClose);

    // An advert that earns something. Exactly one of the three is called: the reward is earned; there is no advert; it
    // was closed early.
    void ShowRewardedAd(Action success, Action fail, Action skip, bool isHideLoading);
};

}  // namespace game
