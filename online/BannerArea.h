#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/objects/Component.h"
#include "engine/objects/Event.h"

namespace game {

// Keeps the lower edge of a canvas free for the banner: its own object becomes as high as the banner, and panels of the
// screen end above it.
class BannerArea : public Component {
public:
    static inline Ref<BannerArea> ins;  // the newest

    std::vector<Ref<Object>> listReposition;  // the panels
    Event<> onSizeChanged;                    // they have been moved

    static float heightDevideWidth();  // of the banner; 0 when there is none on the screen

    void Show() { object().SetActive(true); }
    void Hide() { object().SetActive(false); }

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void LayOut();

    float lastHeight_ = -1;  // differs from any, so that the first frame lays out
};

}  // namespace game
