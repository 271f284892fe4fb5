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

void LoadingOverlay::ShowPercent() {
    hasCustomText_ = false;
    loadingText->text = Format("{0}%", percent);
}

void LoadingOverlay::OnCreate() { defaultFont_ = loadingText->font; }

void LoadingOverlay::OnFrame() {
    constexpr std::array percentSteps{0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 2, 3, 4, 5};
    const int step = percentSteps[static_cast<std::size_t>(Random::Range(0, percentSteps.size()))];
    if (percent < 99) percent = std::min(percent + step, 99);
    if (!hasCustomText_) ShowPercent();
}

DESCRIBE(LoadingOverlay, BASE(Component) FIELDS(loadingText))

}  // namespace game
