#pragma once

#include <vector>

#include "battle/hud/TapAreaController.h"
#include "battle/notes/BoxBase.h"
#include "content/cosmetics/NoteThemes.h"

namespace game {

// The lower part of a play, with the player's own notes: shows where the line is, and how the targets on it look. Notes
// fall on and on, also over a paused play. The middle of its object is that of the play's screen, in the same units.
class NotePreview : public Component {
public:
    Shared<Template> tapArea, shortNote;  // for players who haven't chosen others
    float top = 0;                        // the height from which notes fall

protected:
    void OnEnable() override;
    void OnFrame() override;

private:
    Routine Build();
    void AddNotes(const Object& original);
    void MoveLine(float seconds);
    void MoveNotes(float seconds);

    Ref<TapAreaController> line_;
    std::vector<Ref<BoxBase>> notes_;
};

}  // namespace game
