#include "ui/LoadingOverlay.h"

#include <algorithm>
#include <array>

#include "core/text/TextTranslator.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"

namespace game {

void LoadingOverlay::ShowCustomLoadingText(std::string text) {
    hasCustomText_ = true;
    loadingText->text = std::move(text);
    loadingText->font = TextTranslator::Instance().GetFontByCurrentLanguage(defaultFont_);
}

void LoadingOverlay::StartCounting() {
    percent_ = 0;
    hasCustomText_ = false;
    loadingText->font = defaultFont_;
    ShowPercent();
}

void LoadingOverlay::EndCounting() {
    percent_ = 100;
    ShowPercent();
}

void LoadingOverlay::ShowPercent() {
    if (!hasCustomText_) loadingText->text = Format("{0}%", percent_);
}

void LoadingOverlay::OnCreate() { defaultFont_ = loadingText->font; }

void LoadingOverlay::OnFrame() {
    if (percent_ >= 99) return;
    constexpr std::array percentSteps{0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 2, 3, 4, 5};
    const int step = percentSteps[static_cast<std::size_t>(Random::Range(0, percentSteps.size()))];
    percent_ = std::min(percent_ + step, 99);
    ShowPercent();
}

DESCRIBE(LoadingOverlay, BASE(Component) FIELDS(loadingText))

}  // namespace game
