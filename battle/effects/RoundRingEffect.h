#pragma once

#include "core/pool/Pool.h"
#include "engine/draw/SpriteRenderer.h"

namespace game {

// A ring that grows and fades, and then goes back to its pool.
class RoundRingEffect : public Component {
public:
    float time = 3;  // seconds

    void Init(Pool& pool, Color color);

protected:
    void OnEnable() override;
    void OnFrame() override;

private:
    void Show();

    Ref<Pool> pool_;
    float elapsed_ = 0;
};

}  // namespace game
