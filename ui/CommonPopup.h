#pragma once

#include <string>

#include "core/Game.h"
#include "engine/draw/Sprite.h"
#include "engine/objects/Component.h"

namespace game {

// The message box of a scene: a title, a message, up to four buttons and an icon. A press on a button runs its action
// and leaves the box open.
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

    // The same with an icon, which stays until the next of these.
    void ShowWithIcon(std::string title, std::string message, Shared<Sprite> icon, bool closeWhenTouchOut);
    void ShowWithIcon(std::string title, std::string message, Shared<Sprite> icon, std::string text1, Action action1,
                      bool closeWhenTouchOut);
    void ShowWithIcon(std::string title, std::string message, Shared<Sprite> icon, std::string text1, Action action1,
                      std::string text2, Action action2, bool closeWhenTouchOut);
    void ShowWithIcon(std::string title, std::string message, Shared<Sprite> icon, std::string text1, Action action1,
                      std::string text2, Action action2, std::string text3, Action action3, bool closeWhenTouchOut);
    void ShowWithIcon(std::string title, std::string message, Shared<Sprite> icon, std::string text1, Action action1,
                      std::string text2, Action action2, std::string text3, Action action3, std::string text4,
                      Action action4, bool closeWhenTouchOut);

    void Hide();
};

}  // namespace game
