#pragma once

#include <string_view>

#include "ui/LogicTrigger.h"

namespace game {

// Turns its object when an animation event says so: "0, 0, 720 : 1.5 : -1" are the degrees about each axis, the
// seconds, and how many times, -1 for ever. Any other text does nothing.
class RotateOnEventAnimation : public Component {
public:
    void SetLogicTrigger(LogicTrigger* trigger) { logicTrigger_ = trigger; }  // set off at the end of every turn

    void RotateObject(std::string_view text);         // to this rotation
    void RotateObjectByValue(std::string_view text);  // by so much more than it is turned in the world

private:
    void Rotate(std::string_view text, Vector3 from);

    Ref<LogicTrigger> logicTrigger_;
};

}  // namespace game
