/*
 * Fills in the message box and shows it, and sends each click to the action that was set last. The
 * longer forms of Show first hand their buttons to SetButtons, then go through the shortest one,
 * which sets the words and activates the container. The buttons are bound once, in OnStart; after
 * that, only the entries of actions_ change.
 */
#include "ui/CommonPopup.h"

#include "engine/interface/ScrollArea.h"
#include "engine/objects/Describe.h"

namespace game {

void CommonPopup::Show(std::string title, std::string message, bool closes) {
    // Has to come before the title is moved away below. The parent of the label is hidden with it.
    titleText->object().Parent()->SetActive(!title.empty());  // no ribbon without words
    titleText->text = std::move(title);
    messageText->text = std::move(message);
    if (auto area = messageText->object().GetInParents<ScrollArea>()) area->position = {0, 1};  // its beginning
    closeWhenTouchOut = closes;
    container->SetActive(true);
}

void CommonPopup::Show(std::string title, std::string message, std::string text1, Action action1, bool closes) {
    SetButtons({{text1, action1}});
    Show(title, message, closes);
}

void CommonPopup::Show(std::string title, std::string message, std::string text1, Action action1, std::string text2,
                       Action action2, bool closes) {
    SetButtons({{text1, action1}, {text2, action2}});
    Show(title, message, closes);
}

void CommonPopup::Show(std::string title, std::string message, std::string text1, Action action1, std::string text2,
                       Action action2, std::string text3, Action action3, bool closes) {
    SetButtons({{text1, action1}, {text2, action2}, {text3, action3}});
    Show(title, message, closes);
}

void CommonPopup::Show(std::string title, std::string message, std::string text1, Action action1, std::string text2,
                       Action action2, std::string text3, Action action3, std::string text4, Action action4,
                       bool closes) {
    SetButtons({{text1, action1}, {text2, action2}, {text3, action3}, {text4, action4}});
    Show(title, message, closes);
}

// Only the container goes, so this component's own object stays active and can show the next
// message.
void CommonPopup::Hide() { container->SetActive(false); }

// Goes through all four buttons, so that none is left over from a message with more of them. An
// unused one keeps its old label and action, but can't be pressed while it is hidden.
void CommonPopup::SetButtons(std::initializer_list<Choice> choices) {
    const std::array buttons{button1, button2, button3, button4};
    const std::array texts{button1Text, button2Text, button3Text, button4Text};
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        const bool isUsed = i < choices.size();
        // Assigns the label and the action of a button together from the pair.
        if (isUsed) std::tie(texts[i]->text, actions_[i]) = choices.begin()[i];
        buttons[i]->object().SetActive(isUsed);
    }
}

void CommonPopup::SetIcon(Shared<Sprite> picture) {
    icon->object().SetActive(picture != nullptr);
    icon->sprite = std::move(picture);
}

// The box created last takes the place of the one before.
void CommonPopup::OnCreate() { ins = this; }

void CommonPopup::OnStart() {
    const std::array buttons{button1, button2, button3, button4};
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        // Binds the index and not the action, so a later SetButtons takes effect without binding
        // anew.
        buttons[i]->onClick.Add(*this, [this, i] { OnClickButton(i); });
    }
    buttonClose->onClick.Add(*this, &CommonPopup::OnClickOutContainer);
}

void CommonPopup::OnClickButton(std::size_t index) {
    const Action action = actions_[index];  // a copy, since it may show the next message
    if (action) action();
}

void CommonPopup::OnClickOutContainer() {
    // The flag comes from the last Show; without it, a press beside the box does nothing.
    if (closeWhenTouchOut) Hide();
}

DESCRIBE(CommonPopup,
         BASE(Component) FIELDS(iconNoWifi, container, titleText, messageText, icon, button1, button2, button3, button4,
                                button1Text, button2Text, button3Text, button4Text, buttonClose) HANDLERS(Hide))

}  // namespace game
