/*
 * Both setters store their number and redraw slider and label together, so they can come in either
 * order: 0.5 and 120 give "50.0% - 120MB".
 */
#include "ui/ProgressBar.h"

#include "engine/objects/Describe.h"

namespace game {

void ProgressBar::SetPercentComplete(float share) {
    percent_ = share;
    Refresh();
}

void ProgressBar::SetTotalDownloadSizeInMB(int size) {
    totalSizeMB_ = size;
    Refresh();
}

void ProgressBar::Refresh() {
    slider->value = percent_;
    percentLabel->text = Format(totalSizeMB_ == 0 ? "{0:0.0}%" : "{0:0.0}% - {1}MB", percent_ * 100, totalSizeMB_);
}

DESCRIBE(ProgressBar, BASE(Component) FIELDS(slider, percentLabel))

}  // namespace game
