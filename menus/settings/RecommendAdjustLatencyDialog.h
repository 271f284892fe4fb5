#pragma once

#include "ui/Dialog.h"

namespace game {

// Asks players with wireless headphones whether they want to find out by how much these are late, and takes them to the
// screen for it. What is said after that has to be the last line.
class RecommendAdjustLatencyDialog : public Dialog {
public:
    Ref<Object> buttonYes, buttonNo, buttonContinue;

    void OnClickYes();

private:
    Routine ShowAdjuster(Ref<Object> settings, Ref<Object> adjuster);
};

}  // namespace game
