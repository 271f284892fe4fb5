#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/Sprite.h"

namespace game {

// A round thing with depth, as if turned on a lathe: a barrel, a bell, a ball. It lies along the object's z axis, and
// is painted in the game's flat look, with an ink rim, a lit stroke and a shaded lip. So it fits among sprites, and on
// canvases.
class TurnedShape : public Drawable {
public:
    std::vector<Vector2> profile;  // points along it: where, and how thick: the radius there
    Color lit, shaded;             // with the `color` between them
    float rim = 0.07f;

    Rect Bounds() const override;
    void Draw(Painter& painter, const Matrix& place) override;

private:
    float RadiusAt(float z) const;
};

}  // namespace game
