#pragma once

#include <vector>

#include "battle/characters/Character.h"
#include "content/UpperRooms.h"
#include "core/Game.h"
#include "engine/interface/Image.h"
#include "engine/interface/Text.h"

namespace game {

// On the poster of a week, weekselect/ID: what the code fills in and moves. Only the tracks have to be there.
class WeekSelectItem : public Component {
public:
    std::vector<Ref<Text>> listTrack;  // the names of its songs; those that are left over get hidden
    Ref<Character> character;          // moves on the beat
    Ref<Image> opponent;               // gets the face of whoever sings in this week
};

// The panel of the story's weeks. It shows LevelController::currentWeek, and changes it.
class WeekSelect : public Component, public IWeekSelect {
public:
    static inline Ref<WeekSelect> ins;  // while the screen is open

    void SelectWeek(int week);
    void NextWeek();
    void PrevWeek();
    bool RefreshWeek();  // false when there is nothing to show of the current one

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
};

}  // namespace game
