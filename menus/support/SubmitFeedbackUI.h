#pragma once

#include "engine/interface/DropDown.h"
#include "menus/support/SupportForm.h"

namespace game {

// The panel for those who want to tell us something.
class SubmitFeedbackUI : public SupportForm {
public:
    Ref<TextInput> feedbackInput;
    Ref<DropDown> feedbackType;  // its options are written by code

    void Show(const UserInformation& information) override;
    void OnSubmitFeedback();
};

}  // namespace game
