#pragma once

#include <array>
#include <functional>

#include "battle/hud/TapAreaController.h"
#include "battle/notes/BoxBase.h"
#include "content/cosmetics/NoteThemes.h"

namespace game {

// Shows notes as they are in play: they come to their targets, and each is hit on the beat of the menu music. They do
// so over a paused play, too.
class NotesPreview : public Component {
public:
    bool isFlat = false;  // drawn in the order of the tree, like the page that they are on, and not above the stage
    std::function<void(int lane, Vector3 place)> onHit;  // a place in the world

    void Show(const NoteThemeData& theme);
    Routine ShowInUse();     // those of the player in their colour, for StartRoutine
    void Tint(Color color);  // how opaque they are stays

    Ref<TapAreaController> targets;  // once they are shown

protected:
    void OnFrame() override;

private:
    struct Coming {
        Ref<BoxBase> note;
        float length;  // in beats; 0 for a short note
        int beat = 0;  // when it is hit
        int lane = 0;
        bool isHit = false;
    };

    void DrawFlat();
    void Send(Coming& coming, int beat);
    void Move(Coming& coming);
    void Hit(Coming& coming);
    void SetOrder(const BoxBase& note, int line, int end) const;

    std::array<Coming, 4> tune_;  // over and over
    double beat_ = 0;             // of the menu music
    int lastLane_ = 0;
    int order_ = 0;  // of drawing the line of a long note, while nobody holds it
};

}  // namespace game
