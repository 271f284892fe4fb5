#pragma once

#include <functional>
#include <vector>

#include "core/Game.h"
#include "engine/interface/Button.h"

namespace game {

// Shows one of several options, with buttons to go through them: see ui/Selector.
class CustomSelectOptionUI : public Component {
public:
    std::vector<Ref<Object>> optionObjs;
    bool isCircleLoop = false;         // the first one follows the last
    Ref<Button> btnNext, btnPrevious;  // hidden where there is nothing more, unless it goes round
    Ref<Button> btnSelection;          // steps on, too; may be absent
    std::function<void(int)> onNextAction, onPreviousAction;  // get the new index

    int GetCurrentSelection() const { return currentIndex_; }  // -1 without options
    void SetCurrentSelection(int index);                       // tells nobody
    void Next();
    void Previous();

protected:
    void OnStart() override;

private:
    int Count() const { return static_cast<int>(optionObjs.size()); }
    void Step(int by, const std::function<void(int)>& onStep);

    int currentIndex_ = -1;
};

}  // namespace game
