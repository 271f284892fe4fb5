#pragma once

#include <vector>

#include "common/SceneController.h"
#include "engine/interface/Button.h"
#include "engine/interface/ScrollArea.h"
#include "menus/events/WeekEventItem.h"

namespace game {

// A week event: its weeks and rewards in one list, which rises from the first week, and the way into the next week.
//
// Each event has such a scene, named as its eventId, with the catalogue of its songs, weeks and rewards:
//
//     <object name="LevelController"><LevelController eventSongData="catalogue/lights-out"/></object>
class EventController : public SceneController {
public:
    Ref<Object> tListHolder;
    Shared<Template> gWeekItem, gRewardItem;  // rows, with a WeekEventItem
    Ref<Text> txtName;
    Ref<Button> btnNext, btnQuit;
    Ref<WeekEventItem> gRewardReceive;  // shown for a moment, with what the player has just received
    Ref<ScrollArea> scrollbar;

    void ReceiveReward(const std::vector<EventReward>& rewards, int week);

protected:
    void OnStart() override;

private:
    void ShowWeeks();
    WeekEventItem& AddRow(const Template& row);
    void ScrollToCurrentWeek();
    void GoOn();
    void PlayWeek();
    void Quit();
    Routine ShowReceived(Shared<WayOut> way);
};

}  // namespace game
