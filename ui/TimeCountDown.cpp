#include "ui/TimeCountDown.h"

#include <cmath>

#include "core/text/FormatUtil.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {

void TimeCountDown::StartRun(int seconds, std::function<void(bool)> finished, PerSecond perSecond) {
    onFinish = std::move(finished);
    onSecond = std::move(perSecond);
    Begin(seconds);
}

void TimeCountDown::Begin(int seconds) {
    time = static_cast<float>(seconds);
    lastWholeSecond = seconds;
    lastTickTime = Time::RealNow();
    isRunning = isUpdateText = true;
    ShowTime();
}

void TimeCountDown::Stop() { isRunning = false; }

void TimeCountDown::setText(const std::string& value) {
    if (text) text->text = value;
}

// A screen may have started the count before this.
void TimeCountDown::OnStart() {
    if (!text) text = object().Get<Text>();
    const auto translated = [](const std::string& english) {
        return english.empty() ? "" : TextTranslator::Instance().GetCurrentLanguageTextByContentDefault(english);
    };
    translatedPrefix = translated(prefixTxt);
    translatedSuffix = translated(endTxt);
    if (time > 0) Begin(GetTime());
}

void TimeCountDown::OnFrame() {
    if (!isRunning) return;
    if (time < 0) {
        isRunning = false;
        if (const auto finished = onFinish) finished(true);  // may start the next count
        if (!isRunning) return;
    }
    const float now = Time::RealNow();
    if (now < lastTickTime + updateInterval) return;
    time -= now - lastTickTime;
    lastTickTime = now;
    const int whole = static_cast<int>(std::ceil(time));
    if (whole < lastWholeSecond) {
        lastWholeSecond = whole;
        if (const auto tell = onSecond) tell(whole);
    }
    ShowTime();
}

void TimeCountDown::ShowTime() {
    if (!isUpdateText) return;
    const int whole = static_cast<int>(std::ceil(time));
    setText(translatedPrefix + (isTimeFormat ? FormatUtil::FormatDuration(whole) : std::to_string(whole)) +
            translatedSuffix);
}

DESCRIBE(TimeCountDown,
         BASE(Component) FIELDS(text, isTimeFormat, prefixTxt, endTxt, time, updateInterval) HANDLERS(Stop))

}  // namespace game
