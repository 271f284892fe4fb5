#pragma once

#include <string>
#include <vector>

#include "content/songs/SongData.h"
#include "engine/interface/Image.h"
#include "engine/interface/Text.h"
#include "ui/LinePathUI.h"

namespace game {

// A week on the map of the story.
class WeekProgressionItem : public Component {
public:
    int week = 0;
    std::string weekId;

    void SetInfo(const WeekInfo& info);
    void SetState(bool isUnlocked, bool isCleared);
    void SetWeekSelected(bool isSelected);  // larger, in a frame, and with the paths that lead on from it
    void DrawLine(const WeekProgressionItem& next, int path);
    void Select();  // in the WeekSelect; without one it takes no taps

    // --- What it is made of
    Ref<Object> container, border;
    Ref<Image> weekIcon, lockIcon, clearIcon;
    Ref<Text> weekName;
    std::vector<Ref<Object>> points;         // where paths start and end, and then a corner for each that bends
    std::vector<Ref<LinePathUI>> linePaths;  // the first one is straight, and leads to the neighbour

protected:
    void OnStart() override;
};

}  // namespace game
