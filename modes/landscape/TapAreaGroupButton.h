#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Where the fingers go while the targets are out of their reach: two buttons below each hand, which light up while they
// are pressed. What a press does to the notes is the play's business.
class TapAreaGroupButton : public Component {
public:
    static inline Ref<TapAreaGroupButton> ins;

    Ref<Object> groupButtonLeft, groupButtonRight;  // hidden at first
    std::vector<Ref<Object>> lights;                // of the buttons, by lane

    void SetGroupLeftActive(bool active);
    void SetGroupRightActive(bool active);
    void PlaceBelow(const std::vector<Ref<Object>>& lanes);  // and shows them

protected:
    void OnCreate() override;
    void OnFrame() override;
};

}  // namespace game
