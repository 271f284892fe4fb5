#pragma once

#include "ui/ImageAnimate.h"

namespace game {

// The two looks of a check box. Each is a flip-book that ends with how the box stays.
class CheckBoxAnimation : public Component {
public:
    Ref<ImageAnimate> enable, disable;
    bool isEnable = true;

    void Init(bool on);  // at once
    void Toggle();       // plays the change, unless the game stands still

private:
    void Show(bool animated);
};

}  // namespace game
