#pragma once

#include <functional>
#include <string>

#include "core/Game.h"
#include "engine/interface/Text.h"

namespace game {

// Counts whole seconds down in a text. It runs in real time, also while the game stands still.
class TimeCountDown : public Component {
public:
    Ref<Text> text;                 // that of its object, if none is given
    bool isTimeFormat = false;      // "1h 2m 5sec" in place of "3725"
    std::string prefixTxt, endTxt;  // English, around the number
    float time = 0;                 // seconds that are left; with some from the start, the count begins by itself
    float updateInterval = 1;       // seconds between two steps

    using PerSecond = std::function<void(int)>;
    void StartRun(int seconds, std::function<void(bool)> finished, PerSecond perSecond);  // calls finished(true)
    void Stop();
    int GetTime() const { return static_cast<int>(time); }

    void setText(const std::string& value);  // until the next step
    void setUpdateTextFlag(bool isUpdated) { isUpdateText_ = isUpdated; }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void Begin(int seconds);
    void ShowTime();

    std::string prefix_, suffix_;
    bool isRunning_ = false;
    bool isUpdateText_ = false;
    int lastWholeSecond_ = 0;
    double lastTickTime_ = 0;
    std::function<void(bool)> onFinish_;
    PerSecond onSecond_;
};

}  // namespace game
