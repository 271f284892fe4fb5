#pragma once

#include "engine/interface/Image.h"
#include "ui/TabController.h"

namespace game {

// The tab of a list of songs. Its button calls Open.
class FreePlayTabHeader : public TabHeader {
public:
    Ref<Image> icon;
    int list = 0;   // one of the constants of ListSongController
    int week = -1;  // of a week's tab

    void SetIcon(Shared<Sprite> sprite);  // without one, it keeps its own
    void Open();
};

}  // namespace game
