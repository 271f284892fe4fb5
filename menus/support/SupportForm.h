#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "engine/interface/TextInput.h"
#include "online/clients/CloudSupporterClient.h"

namespace game {

// What support knows about the player of this device: nothing when it could not be asked.
using UserInformation = std::optional<GetUserInformationResponse>;

// A panel of the support screen on which the player writes something, and an address for an answer.
class SupportForm : public Component {
public:
    Ref<TextInput> emailInput;

    virtual void Show(const UserInformation& information);
    void Hide();

protected:
    bool CheckEmail() const;  // tells the player when it is none

    // Covers the screen until the result is called, once, with what went wrong for the player to read. With "" nothing
    // did, and the panel goes.
    std::function<void(std::string_view)> BeginSending();
};

}  // namespace game
