#pragma once

#include "common/CoinRewardInfo.h"
#include "content/songs/SongLists.h"
#include "engine/interface/Text.h"
#include "menus/weeks/WeekProgressionUI.h"

namespace game {

// The panel that celebrates a week of the story, and tells what it has opened.
class ZrbWeekClear : public Component {
public:
    Ref<Text> txtResult;
    Ref<Object> gUnlockWeek;  // about the next week, with
    Ref<Text> txtResult2;
    Ref<WeekProgressionUI> weekProgressionUI;  // this and the coins may be absent
    Ref<CoinRewardInfo> coinRewardInfo;

protected:
    void OnEnable() override;

private:
    Routine Reveal();
    void ShowOpenedWeek(const SongList& songs);
    Routine ShowProgression(bool hasOpenedWeek);

    bool isAnimDone_ = false;  // all is told; it is not told again
};

}  // namespace game
