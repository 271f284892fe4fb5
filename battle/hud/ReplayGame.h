#pragma once

#include "core/Game.h"
#include "engine/objects/Object.h"
#include "ui/TimeCountDown.h"

namespace game {

// Offers a revival to a player who has lost: for free, as long as it is open, or for an advert, which comes by itself
// after three seconds.
class ReplayGame : public Component {
public:
    // --- Each of them may be missing.
    Ref<TimeCountDown> txtCountDown;
    Ref<Object> btnRevival, btnFreeRevival;  // one of them is shown

    void FreeRevival();
    void ShowAdsRewardToRevival();
    void Skip();

    // Whether the next offer is a free one: the first in a run of a new player, and whenever a song has just begun.
    static bool IsFree();

protected:
    void OnEnable() override;

private:
    static bool HasSongJustBegun();
    void Close();
};

}  // namespace game
