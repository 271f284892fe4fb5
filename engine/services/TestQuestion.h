#pragma once

#include "engine/objects/Component.h"
#include "engine/services/AssetPacks.h"

namespace engine {

// Takes the place of the app store's question whether to load without Wi-Fi: assets/ui/TestQuestion.xml.
class TestQuestion : public Component {
public:
    using OnAnswer = std::function<void(Consent)>;
    static void Ask(OnAnswer onAnswer);

    void Accept() { Answer(Consent::Accepted); }
    void Deny() { Answer(Consent::Denied); }

private:
    void Answer(Consent consent);

    OnAnswer onAnswer_;
};

}  // namespace engine
