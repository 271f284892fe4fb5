#pragma once

#include <vector>

#include "battle/characters/Character.h"
#include "content/UpperRooms.h"
#include "core/Game.h"
#include "engine/interface/Text.h"

namespace game {

// On the poster of a week, weekselect/ID: what the code fills in and moves.
class WeekSelectItem : public Component {
public:
    std::vector<Ref<Text>> listTrack;  // the names of its songs, as many as there are
    Ref<Character> character;          // moves on the beat; may be absent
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
