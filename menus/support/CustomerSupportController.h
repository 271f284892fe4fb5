#pragma once

#include "menus/support/SubmitEmailUI.h"
#include "menus/support/SubmitFeedbackUI.h"

namespace game {

// The support screen: from here players write to us, and find our pages.
class CustomerSupportController : public Component {
public:
    Ref<SubmitEmailUI> submitEmailUI;
    Ref<SubmitFeedbackUI> submitFeedbackUI;

    // Each is hidden while its page has no address, and all of them when none has one.
    Ref<Object> pages, discordButton, youtubeButton, tiktokButton, facebookButton;

    // These wait until it is known who the player is, or that nobody tells.
    void ShowFeedbackScreen();
    void ShowSubmitEmailScreen();

    void OnClickDiscord();
    void OnClickYoutube();
    void OnClickTiktok();
    void OnClickFacebook();

protected:
    void OnEnable() override;

private:
    void ShowPages();
    void LoadUserInformation();  // each time, since it may have changed
    Routine ShowWhenLoaded(Ref<SupportForm> form);

    UserInformation userInformation;
    bool isUserInformationLoaded = false;  // or could not be
};

}  // namespace game
