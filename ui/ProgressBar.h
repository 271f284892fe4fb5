#pragma once

#include "core/Game.h"
#include "engine/interface/Slider.h"
#include "engine/interface/Text.h"

namespace game {

// Shows how much of a download or of loading is done.
class ProgressBar : public Component {
public:
    Ref<Slider> slider;
    Ref<Text> percentLabel;

    void SetPercentComplete(float share);     // 0 to 1
    void SetTotalDownloadSizeInMB(int size);  // shown behind the percentage, unless it is 0

private:
    void Refresh();

    float percent_ = 0;
    int totalSizeMB_ = 0;
};

}  // namespace game
