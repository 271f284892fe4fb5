#include "menus/support/SubmitEmailUI.h"

#include "content/delivery/ApplicationClient.h"
#include "engine/objects/Describe.h"
#include "ui/ToastManager.h"

namespace game {

void SubmitEmailUI::Show(const UserInformation& information) {
    userInformation = information;
    SupportForm::Show(information);
}

void SubmitEmailUI::OnSubmitEmail() {
    if (!CheckEmail()) return;
    if (userInformation && emailInput->text == userInformation->email) {
        return ToastManager::Tell("Your email is already submitted");
    }
    const auto tell = BeginSending();
    const auto fail = [tell] { tell("Submit failed, please try again!"); };
    if (!ApplicationClient::SendsMessages()) return fail();
    FollowUsRequest request;
    request.email = emailInput->text;
    ApplicationClient::Instance().SupporterClient().FollowUs(
        request, [=](const FollowUsResponse& answer) { answer.success ? tell("") : fail(); }, fail);
}

DESCRIBE(SubmitEmailUI, BASE(SupportForm) HANDLERS(OnSubmitEmail))

}  // namespace game
