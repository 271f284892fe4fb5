#pragma once

#include <map>
#include <vector>

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

enum class PopupTurn { ForcedUpdate, Notice, DailyBonus, Rating };  // the most urgent first

// What opens by itself over a screen comes one after the other, and never in the run of the game in which the player
// sees the screen for the first time. Whoever has something to show asks for a turn when the screen starts, or later:
//
//     PopupQueue::Join(PopupTurn::Notice, *bg);          // is activated, and closed when it is not active any more
//     PopupQueue::Join(PopupTurn::Rating, AskToRate());  // a routine opens it, if need be, and ends when it is closed
//
// Only a forced update may leave the player no way out.
class PopupQueue : public Component {
public:
    std::vector<Ref<Object>> panels;  // that the player opens: while one is open, what comes late waits

    static void Join(PopupTurn turn, Object& panel);
    static void Join(PopupTurn turn, Routine show);

protected:
    void OnCreate() override { ins_ = this; }
    void OnStart() override;

private:
    Routine OpenInTurn();
    bool IsScreenFree() const;

    static inline Ref<PopupQueue> ins_;  // nothing opens by itself in a scene without one
    std::multimap<PopupTurn, Routine> waiting_;
};

}  // namespace game
