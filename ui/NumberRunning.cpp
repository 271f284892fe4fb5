#include "ui/NumberRunning.h"

#include <cmath>
#include <utility>

#include "core/text/FormatUtil.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {

void NumberRunning::startRun(double from, double to, float seconds, Action onDone) {
    const float frame = Time::Delta() > 0 ? Time::Delta() : Time::RealDelta();
    shown_ = from;
    target_ = to;
    step_ = std::trunc((to - from) / (seconds / frame));  // without limit for no time at all
    if (step_ == 0) step_ = from < to ? 1 : -1;
    isRunning_ = true;
    onFinish_ = std::move(onDone);
}

void NumberRunning::OnFrame() {
    if (!isRunning_) return;
    isRunning_ = std::abs(target_ - shown_) > std::abs(step_);
    shown_ = isRunning_ ? shown_ + step_ : target_;
    setText(prefix + (isDotFormat ? FormatUtil::FormatThousands(shown_) : Format("{0}", shown_)) + suffix);
    if (isRunning_) return;
    if (const Action onFinish = std::exchange(onFinish_, {})) onFinish();
}

void NumberRunning::setText(std::string shown) {
    if (!text) text = object().Get<Text>();
    if (text) text->text = std::move(shown);
}

DESCRIBE(NumberRunning,
         BASE(Component) FIELDS(text, prefix, suffix, isDotFormat) HANDLERS(setText, setPrefix, setSuffic))

}  // namespace game
