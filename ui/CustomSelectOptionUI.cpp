/*
 * Keeps one index into the options and shows the object there, hiding the others. Buttons go
 * through Step, which finds the next index, lets SetCurrentSelection show it and then calls back.
 */
#include "ui/CustomSelectOptionUI.h"

#include "engine/objects/Describe.h"

namespace game {

void CustomSelectOptionUI::OnStart() {
    btnNext->onClick.Add(*this, &CustomSelectOptionUI::Next);
    btnPrevious->onClick.Add(*this, &CustomSelectOptionUI::Previous);
    if (btnSelection) btnSelection->onClick.Add(*this, &CustomSelectOptionUI::Next);
    // A selection that was made before the start is kept.
    if (currentIndex_ < 0) SetCurrentSelection(0);
}

void CustomSelectOptionUI::SetCurrentSelection(int index) {
    // With an empty list every index is refused, so currentIndex_ stays -1.
    if (index < 0 || index >= Count()) return;
    currentIndex_ = index;
    for (int i = 0; i < Count(); ++i) optionObjs[i]->SetActive(i == index);
    btnNext->object().SetActive(isCircleLoop || index < Count() - 1);
    btnPrevious->object().SetActive(isCircleLoop || index > 0);
}

void CustomSelectOptionUI::Next() { Step(1, onNextAction); }
void CustomSelectOptionUI::Previous() { Step(-1, onPreviousAction); }

void CustomSelectOptionUI::Step(int by, const std::function<void(int)>& onStep) {
    const int next = currentIndex_ + by;
    if (optionObjs.empty() || (!isCircleLoop && (next < 0 || next >= Count()))) return;
    // Adding the count keeps the remainder from being negative: of three options, -1 becomes 2,
    // and 3 becomes 0.
    SetCurrentSelection((next + Count()) % Count());
    if (onStep) onStep(currentIndex_);
}

DESCRIBE(CustomSelectOptionUI, BASE(Component) FIELDS(optionObjs, isCircleLoop, btnNext, btnPrevious, btnSelection))

}  // namespace game
