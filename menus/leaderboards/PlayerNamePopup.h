#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "core/Game.h"
#include "engine/interface/TextInput.h"

namespace game {

// Asks for the name that others read on leaderboards. Its object is hidden until it is activated.
class PlayerNamePopup : public Component {
public:
    using PlayerNameChangedHandler = std::function<void(std::string)>;

    Ref<TextInput> nameField;

    // When a name has been saved, all three are told, the first of them also when none has.
    Action onClose;
    Event<std::string> ChangePlayerNameEvent;
    PlayerNameChangedHandler onPlayerNameChanged;

    void SaveName();
    void Hide();

    // How a name is read, wherever it comes from: as one short line. Who has none is anonymous in every language.
    static std::string Shown(std::string_view name);
    static bool IsAnonymous(std::string_view name);

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void KeepToLetters(std::string text);
};

}  // namespace game
