#include "engine/objects/Ref.h"

namespace engine {

void Tracked::Vanish() {
    gone_ = true;
    if (!anchor_) return;
    anchor_->alive = false;
    if (anchor_->references == 0) delete anchor_;
    anchor_ = nullptr;
}

Anchor* Tracked::KeepAnchor() const {
    if (!anchor_ && !gone_) anchor_ = new Anchor;
    return anchor_;
}

void Tracked::Release(Anchor* anchor) {
    if (anchor && --anchor->references == 0 && !anchor->alive) delete anchor;
}

}  // namespace engine
