#pragma once

#include <array>
#include <initializer_list>
#include <string>
#include <utility>

#include "core/Game.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Text.h"

namespace game {

// The message box of a scene: a title, a message, up to four buttons and an icon. A press on a button runs its action
// and leaves the box open. To have one in a scene, place the template ui/CommonPopup.
class CommonPopup : public Component {
public:
    static inline Ref<CommonPopup> ins;  // that of the open scene, if it has one

    Shared<Sprite> iconNoWifi;  // for messages about the network

    void Show(std::string title, std::string message, bool closeWhenTouchOut);  // with the buttons of the last time
    void Show(std::string title, std::string message, std::string text1, Action action1, bool closeWhenTouchOut);
    void Show(std::string title, std::string message, std::string text1, Action action1, std::string text2,
              Action action2, bool closeWhenTouchOut);
    void Show(std::string title, std::string message, std::string text1, Action action1, std::string text2,
              Action action2, std::string text3, Action action3, bool closeWhenTouchOut);
    void Show(std::string title, std::string message, std::string text1, Action action1, std::string text2,
              Action action2, std::string text3, Action action3, std::string text4, Action action4,
              bool closeWhenTouchOut);

    // The same with an icon after the message: ShowWithIcon("Error", "No network", iconNoWifi, "OK", action, true). It
    // stays until the next of these; without a picture it goes.
    template <class... Rest>
    void ShowWithIcon(std::string title, std::string message, Shared<Sprite> picture, Rest... buttonsAndFlag) {
        Show(std::move(title), std::move(message), std::move(buttonsAndFlag)...);
        SetIcon(std::move(picture));
    }

    void Hide();

    // --- What it is made of
    Ref<Object> container;  // active while the box is shown; below this component's object
    Ref<Text> titleText, messageText;
    Ref<Image> icon;
    Ref<Button> button1, button2, button3, button4;
    Ref<Text> button1Text, button2Text, button3Text, button4Text;
    Ref<Button> buttonClose;  // all around the box
    bool closeWhenTouchOut = false;

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    using Choice = std::pair<std::string, Action>;

    void SetButtons(std::initializer_list<Choice> choices);  // and hides the others
    void SetIcon(Shared<Sprite> picture);
    void OnClickButton(std::size_t index);
    void OnClickOutContainer();

    std::array<Action, 4> actions_;
};

}  // namespace game
