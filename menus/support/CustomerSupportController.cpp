#include "menus/support/CustomerSupportController.h"

#include "content/delivery/ApplicationClient.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/services/Application.h"
#include "ui/AlphaLoading.h"

namespace game {

void CustomerSupportController::OnEnable() {
    ShowPages();
    LoadUserInformation();
}

void CustomerSupportController::ShowPages() {
    const std::pair<Ref<Object>, std::string> links[] = {{discordButton, GameConstants::COMMUNITY_LINK},
                                                         {youtubeButton, GameConstants::VIDEO_CHANNEL_LINK},
                                                         {tiktokButton, GameConstants::SHORT_VIDEO_LINK},
                                                         {facebookButton, GameConstants::SOCIAL_PAGE_LINK}};
    bool isAny = false;
    for (const auto& [button, address] : links) {
        button->SetActive(!address.empty());
        isAny = isAny || !address.empty();
    }
    pages->SetActive(isAny);
}

void CustomerSupportController::LoadUserInformation() {
    isUserInformationLoaded = !ApplicationClient::SendsMessages();
    if (isUserInformationLoaded) return;
    const auto keep = [self = Ref(this)](const UserInformation& information) {
        if (!self) return;
        self->userInformation = information;
        self->isUserInformationLoaded = true;
    };
    ApplicationClient::Instance().SupporterClient().GetUserInformation(keep, [keep] { keep({}); });
}

void CustomerSupportController::ShowFeedbackScreen() { StartRoutine(ShowWhenLoaded(submitFeedbackUI)); }
void CustomerSupportController::ShowSubmitEmailScreen() { StartRoutine(ShowWhenLoaded(submitEmailUI)); }

Routine CustomerSupportController::ShowWhenLoaded(Ref<SupportForm> form) {
    if (!isUserInformationLoaded) {
        const AlphaLoading::Wait wait;
        co_yield Until([this] { return isUserInformationLoaded; });
    }
    form->Show(userInformation);
}

void CustomerSupportController::OnClickDiscord() { Application::OpenAddress(GameConstants::COMMUNITY_LINK); }
void CustomerSupportController::OnClickYoutube() { Application::OpenAddress(GameConstants::VIDEO_CHANNEL_LINK); }
void CustomerSupportController::OnClickTiktok() { Application::OpenAddress(GameConstants::SHORT_VIDEO_LINK); }
void CustomerSupportController::OnClickFacebook() { Application::OpenAddress(GameConstants::SOCIAL_PAGE_LINK); }

DESCRIBE(CustomerSupportController,
         BASE(Component) FIELDS(submitEmailUI, submitFeedbackUI, pages, discordButton, youtubeButton, tiktokButton,
                                facebookButton) HANDLERS(ShowFeedbackScreen, ShowSubmitEmailScreen, OnClickDiscord,
                                                         OnClickYoutube, OnClickTiktok, OnClickFacebook))

}  // namespace game
