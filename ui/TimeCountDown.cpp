/*
 * Counts down by the real clock and writes the rest into a text. StartRun, or a time set
 * beforehand, leads to Begin, which resets the marks that OnFrame measures from. OnFrame takes off
 * the time passed at each interval, and on a later frame, once time is below 0, reports the end.
 */
#include "ui/TimeCountDown.h"

#include <algorithm>
#include <cmath>

#include "core/text/FormatUtil.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {

void TimeCountDown::StartRun(int seconds, std::function<void(bool)> finished, PerSecond perSecond) {
    onFinish_ = std::move(finished);
    onSecond_ = std::move(perSecond);
    Begin(seconds);
}

void TimeCountDown::Begin(int seconds) {
    time = static_cast<float>(seconds);
    lastWholeSecond_ = seconds;
    lastTickTime_ = Time::RealNow();
    // Turns the writing of the text on again, so setUpdateTextFlag(false) has to come after the
    // start.
    isRunning_ = isUpdateText_ = true;
    ShowTime();
}

void TimeCountDown::Stop() { isRunning_ = false; }

void TimeCountDown::setText(const std::string& value) {
    if (text) text->text = value;
}

// A screen may have started the count before this.
void TimeCountDown::OnStart() {
    if (!text) text = object().Get<Text>();
    prefix_ = Translated(prefixTxt);
    suffix_ = Translated(endTxt);
    // Writes a count that began earlier anew, now with prefix and suffix, and keeps its callbacks.
    // GetTime drops the fraction: 9.6 goes on from 9.
    if (time > 0) Begin(GetTime());
}

void TimeCountDown::OnFrame() {
    if (!isRunning_) return;
    if (time < 0) {
        isRunning_ = false;
        // Called through a copy, as StartRun within it replaces onFinish_. isRunning_ is cleared
        // before, so that a true value afterwards means a new count.
        if (const auto finished = onFinish_) finished(true);  // may start the next count
        if (!isRunning_) return;
    }
    const double now = Time::RealNow();
    if (now < lastTickTime_ + updateInterval) return;
    // Takes off what really passed, so a late frame loses nothing: 1.3 seconds after the last
    // step, 10 becomes 8.7 and shows as 9.
    time -= static_cast<float>(now - lastTickTime_);
    lastTickTime_ = now;
    const int whole = static_cast<int>(std::ceil(time));
    // A long gap gives a single call with the latest number: from 10 down to 6.5 it tells 7 alone.
    if (whole < lastWholeSecond_) {
        lastWholeSecond_ = whole;
        if (const auto tell = onSecond_) tell(whole);
    }
    ShowTime();
}

void TimeCountDown::ShowTime() {
    if (!isUpdateText_) return;
    const int whole = std::max(static_cast<int>(std::ceil(time)), 0);  // less after a while in another window
    setText(prefix_ + (isTimeFormat ? FormatUtil::FormatDuration(whole) : std::to_string(whole)) + suffix_);
}

DESCRIBE(TimeCountDown,
         BASE(Component) FIELDS(text, isTimeFormat, prefixTxt, endTxt, time, updateInterval) HANDLERS(Stop))

}  // namespace game
