#include "menus/support/SupportForm.h"

#include "core/text/StringUtil.h"
#include "engine/objects/Describe.h"
#include "ui/AlphaLoading.h"
#include "ui/ToastManager.h"

namespace game {

void SupportForm::Show(const UserInformation& information) {
    object().SetActive(true);
    if (information && !information->email.empty()) emailInput->text = information->email;
}

void SupportForm::Hide() { object().SetActive(false); }

bool SupportForm::CheckEmail() const {
    if (StringUtil::IsValidEmail(emailInput->text)) return true;
    ToastManager::Tell("Please submit your correct email!");
    return false;
}

std::function<void(std::string_view)> SupportForm::BeginSending() {
    constexpr float fadeTime = 0.2f;
    AlphaLoading::Instance().StartLoading(fadeTime);
    return [self = Ref(this)](std::string_view failure) {
        AlphaLoading::Instance().EndLoading(fadeTime);
        ToastManager::Tell(failure.empty() ? "Success!" : failure);
        if (self && failure.empty()) self->Hide();
    };
}

DESCRIBE(SupportForm, BASE(Component) FIELDS(emailInput) HANDLERS(Hide))

}  // namespace game
