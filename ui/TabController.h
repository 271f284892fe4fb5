#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/interface/Text.h"

namespace game {

// A tab: selected, it shows its own objects, such as a page and a highlight. Without a TabController above it, it is a
// switch with two looks.
class TabHeader : public Component {
public:
    bool active = false;
    std::vector<Ref<Object>> listObjActive;  // shown while it is selected
    Ref<Object> objInActive;                 // shown while it isn't; this and the caption may be absent
    Ref<Text> text;

    void setActive(bool value);
};

// Lets at most one of the tabs on and below its object be selected.
class TabController : public Component {
public:
    std::vector<Ref<TabHeader>> tabs;

    void Init();  // finds them; call it again when there are new ones
    void DisableAllTab();

protected:
    void OnStart() override { Init(); }
};

}  // namespace game
