#pragma once

#include <vector>

#include "engine/interface/ScrollArea.h"
#include "menus/weeks/WeekProgressionItem.h"

namespace game {

// The weeks of the story as a map, with the ways from each to those that follow it. A tap on one selects it in the
// WeekSelect, if there is one.
class WeekProgressionUI : public Component {
public:
    static inline Ref<WeekProgressionUI> ins;  // that of the open scene

    Ref<WeekProgressionItem> weekItemPrefab;
    Ref<Object> weekContainer;
    Ref<ScrollArea> scrollRect;

    void LoadWeekProgression();  // once, and anew when a newer catalogue has other weeks
    void UpdateState();          // shows what has changed, and goes to the current week
    void UpdateState(int week, float duration);
    void ScrollToWeek(int week, float duration) { UpdateState(week, duration); }
    void ScrollToCurrent(float duration);
    void PlayAnimClearWeek(int week);
    void PlayAnimUnlockNextWeek();  // what follows the current one opens

protected:
    void OnEnable() override;
    void OnStart() override;

private:
    struct Way {
        WeekProgressionItem* to;
        int path;  // of the item where it starts
    };
    std::vector<Way> WaysFrom(const WeekProgressionItem& item) const;
    WeekProgressionItem* Find(int week) const;
    void Scroll(int week, float duration);
    void GoOn(int week);

    std::vector<Ref<WeekProgressionItem>> items_;
};

}  // namespace game
