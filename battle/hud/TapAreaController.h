#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/animation/Animator.h"
#include "engine/draw/SpriteRenderer.h"

namespace game {

// The row in which notes are tapped. Its animator has these triggers; N is a lane, 0 to 3:
//   - TouchN, MissN, LongTouchN and EndLongTouchN;
//   - the same with NoteUp before it, for a row that notes reach from below.
class TapAreaController : public Component {
public:
    Ref<Animator> animator;  // that of its object, if none is given
    std::vector<Ref<SpriteRenderer>> sNotesLayer1, sNotesLayer2;

    void PlayTouchAnim(int lane, bool isNoteUp);
    void PlayMissAnim(int lane, bool isNoteUp);
    void StartLongTouchAnim(int lane, bool isNoteUp);
    void EndLongTouchAnim(int lane, bool isNoteUp);

    // --- Its order of drawing; an offset counts from the orders that the template gives.
    int SortingOrderLayer1() const;  // the lowest of the template
    int SortingOrderLayer2() const;
    void ChangeLayer1(int order);
    void ChangeLayer2(int order);
    void ChangeSortingOrderLayer1ByOffset(int offset);
    void ChangeSortingOrderLayer2ByOffset(int offset);
    void MoveLayersTo(int order1, int order2);  // of the lowest of each; the others keep their distance

    void UpdateTransparent(float alpha);
    void AllowGlow(bool allowed);          // around targets that are hit: the second layer
    std::vector<Object*> Targets() const;  // the children of its object with these sprites; the others are decorations

protected:
    void OnCreate() override;

private:
    std::vector<int> baseOrdersLayer1_, baseOrdersLayer2_;  // as the template gives them
};

}  // namespace game
