#include "menus/support/SubmitFeedbackUI.h"

#include "content/delivery/ApplicationClient.h"
#include "core/text/StringUtil.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "ui/ToastManager.h"

namespace game {

void SubmitFeedbackUI::Show(const UserInformation& information) {
    feedbackType->options.clear();
    for (const char* type : {"Something else", "A mistake", "An idea"}) {  // in the order of FeedbackType
        feedbackType->options.push_back(Translated(type));
    }
    SupportForm::Show(information);
}

void SubmitFeedbackUI::OnSubmitFeedback() {
    if (!CheckEmail()) return;
    if (feedbackInput->text.empty()) return ToastManager::Tell("Please input your feedback!");
    const auto tell = BeginSending();
    const auto fail = [tell] { tell("Submit feedback failed, please try again!"); };
    if (!ApplicationClient::SendsMessages()) return fail();
    SendFeedbackRequest request;
    request.feedback.type = static_cast<FeedbackType>(feedbackType->value);
    request.feedback.content = feedbackInput->text;
    request.feedback.email = emailInput->text;
    const auto onAnswer = [tell, fail, letter = feedbackInput](const SendFeedbackResponse& answer) {
        if (answer.success) {
            if (letter) letter->text.clear();  // the next one is another one
            tell("");
        } else if (answer.message.empty()) {
            fail();
        } else {
            tell(StringUtil::ShortLine(answer.message, 200));
        }
    };
    ApplicationClient::Instance().SupporterClient().SendFeedback(request, onAnswer, fail);
}

DESCRIBE(SubmitFeedbackUI, BASE(SupportForm) FIELDS(feedbackInput, feedbackType) HANDLERS(OnSubmitFeedback))

}  // namespace game
