#pragma once

#include "menus/support/SupportForm.h"

namespace game {

// The panel for those who want to get the game's news by e-mail.
class SubmitEmailUI : public SupportForm {
public:
    void Show(const UserInformation& information) override;
    void OnSubmitEmail();

private:
    UserInformation userInformation;
};

}  // namespace game
