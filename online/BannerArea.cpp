#include "online/BannerArea.h"

#include <limits>

#include "engine/interface/Canvas.h"
#include "engine/interface/Rectangles.h"
#include "engine/objects/Describe.h"
#include "online/AdsManager.h"

namespace game {
namespace {

constexpr float margin = 10;

}  // namespace

float BannerArea::heightDevideWidth() {
    const AdsManager* ads = AdsManager::ins.Get();
    if (!ads || !ads->isShowBanner || !ads->bannerView || !ads->bannerView->IsDone()) return 0;
    const Vector2 size = ads->bannerView->Size();
    return size.x > 0 ? size.y / size.x : 0;
}

void BannerArea::OnCreate() {
    ins = this;
    object().SetSiblingIndex(std::numeric_limits<int>::max());
}

void BannerArea::OnFrame() {
    const float height = object().GetInParents<Canvas>()->object().Size().x * heightDevideWidth() + margin;
    if (std::exchange(lastHeight_, height) != height) LayOut();
}

void BannerArea::LayOut() {
    object().layout->size.y = lastHeight_ - object().position.y;
    for (const auto& panel : listReposition) SetLowerOffset(*panel, {LowerOffset(*panel).x, lastHeight_});
    onSizeChanged.Raise();
}

DESCRIBE(BannerArea, BASE(Component) FIELDS(listReposition, onSizeChanged) HANDLERS(Show, Hide))

}  // namespace game
