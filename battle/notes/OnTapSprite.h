#pragma once

#include <optional>

#include "core/Game.h"
#include "engine/input/Input.h"
#include "engine/objects/Event.h"
#include "engine/objects/Object.h"

namespace game {

// Lets an object of the stage be pressed like a button: it needs a Collider. The press ends when the finger is lifted
// or slides off.
class OnTapSprite : public Component {
public:
    Event<> onTap, onTapUp;
    Ref<Object> messageObject;             // its OnTapSpriteDown and OnTapSpriteUp are called with this
    bool isPreventTouchNoteBehide = true;  // the finger plays no notes

    // Whether one that keeps its finger from the notes is about to be pressed. The play reads touches first.
    static bool WillTake(const Touch& touch);

protected:
    void OnFrame() override;

private:
    bool IsStillPressed() const;
    bool IsUnder(const Touch& touch) const;
    void TapDown();
    void TapUp();

    std::optional<int> finger_;  // that presses it
};

}  // namespace game
