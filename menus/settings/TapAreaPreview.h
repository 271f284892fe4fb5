#pragma once

#include "menus/looks/NotesPreview.h"

namespace game {

// The lower part of a play, with the player's own notes: shows where the line is, and how the targets on it look. The
// middle of its object is that of the play's screen, in the same units.
class TapAreaPreview : public Component {
protected:
    void OnEnable() override;
    void OnFrame() override;

private:
    Ref<NotesPreview> notes_;
};

}  // namespace game
