#pragma once

#include <string>

#include "core/Game.h"
#include "engine/interface/Text.h"

namespace game {

// Counts from one number to another, in equal steps a frame.
class NumberRunning : public Component {
public:
    Ref<Text> text;  // that of its object, unless another is set
    std::string prefix, suffix;
    bool isDotFormat = false;  // 1,234,567

    void startRun(double from, double to, float seconds, Action onDone = {});  // in place of one that still runs
    void setText(std::string shown);
    void setPrefix(std::string before) { prefix = std::move(before); }
    void setSuffic(std::string after) { suffix = std::move(after); }

protected:
    void OnFrame() override;

private:
    double shown_ = 0, target_ = 0, step_ = 0;
    bool isRunning_ = false;
    Action onFinish_;
};

}  // namespace game
