#include "online/BannerArea.h"

#include <limits>

#include "engine/interface/Canvas.h"
#include "engine/objects/Describe.h"
#include "online/AdsManager.h"

namespace game {
namespace {

constexpr float margin = 10;

// Moves the lower edge of a rectangle, measured from its lower anchors. The upper edge stays.
void SetLowerEdge(Object& panel, float y) {
    Layout& layout = *panel.layout;
    const float upperEdge = panel.position.y + layout.size.y * (1 - layout.pivot.y);
    layout.size.y = upperEdge - y;
    panel.position.y = y + layout.size.y * layout.pivot.y;
}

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
    const float ratio = heightDevideWidth();
    if (std::exchange(lastRatio_, ratio) != ratio) LayOut();
}

void BannerArea::LayOut() {
    const float height = object().GetInParents<Canvas>()->object().Size().x * lastRatio_ + margin;
    object().layout->size.y = height - object().position.y;
    for (const auto& panel : listReposition) SetLowerEdge(*panel, height);
    onSizeChanged.Raise();
}

DESCRIBE(BannerArea, BASE(Component) FIELDS(listReposition, onSizeChanged) HANDLERS(Show, Hide))

}  // namespace game
