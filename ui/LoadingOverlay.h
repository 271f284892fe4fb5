#pragma once

#include <string>

#include "core/Game.h"
#include "engine/interface/Text.h"

namespace game {

// What tells the player that the game is busy. The percentage climbs by chance and waits at 99 for the end of the work:
// it measures nothing.
class LoadingOverlay : public Component {
public:
    Ref<Text> loadingText;

    void ShowCustomLoadingText(std::string text);  // in place of the percentage, until the next start

protected:
    void OnCreate() override;
    void OnFrame() override;

    void StartCounting();  // from 0, in place of any other text
    void EndCounting();

private:
    void ShowPercent();  // unless another text is shown

    int percent_ = 0;
    bool hasCustomText_ = false;
    Shared<Font> defaultFont_;
};

}  // namespace game
