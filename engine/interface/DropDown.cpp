#include "engine/interface/DropDown.h"

#include "engine/interface/Canvas.h"
#include "engine/interface/Rectangles.h"
#include "engine/objects/Describe.h"

namespace engine {

void DropDown::OnCreate() {
    reported_ = value;
    if (list) list->SetActive(false);
    if (item) item->object().SetActive(false);
}

void DropDown::OnDisable() {
    Button::OnDisable();
    Close();
}

void DropDown::Click() {
    if (!interactable) return;
    curtain_ ? Close() : Open();
    Button::Click();
}

void DropDown::Choose(int option) {
    value = option;
    Close();
}

void DropDown::Open() {
    if (!list || !item) return;
    Object* canvas = nullptr;  // the outermost one
    for (Object* each = &object(); each; each = each->Parent()) {
        if (each->Get<Canvas>()) canvas = each;
    }
    Object& curtain = Object::Create("Curtain", canvas);
    curtain.layout = Layout{.anchorMin = {0, 0}, .anchorMax = {1, 1}};
    curtain.Add<Button>().onClick.Add(*this, &DropDown::Close);
    curtain_ = curtain;

    for (std::size_t i = 0; i < options.size(); ++i) {
        Button& row = Instantiate(*item, item->object().Parent());
        if (Text* text = row.object().GetInChildren<Text>(Search::IncludeInactive)) text->text = options[i];
        row.onClick.Add(*this, [this, i] { Choose(static_cast<int>(i)); });
        row.object().SetActive(true);
        rows_.emplace_back(row.object());
    }
    listPosition_ = list->position;
    listRotation_ = list->rotation;
    listScale_ = list->scale;
    listLayout_ = list->layout;
    const Rect place = RectInParent(*list);
    list->layout = Layout{.pivot = {0.5f, 1}};  // it grows downwards
    SetRectInParent(*list, place);
    list->SetActive(true);
    list->SetParent(&curtain);
}

void DropDown::Close() {
    if (!curtain_) return;
    if (list) {
        list->SetActive(false);
        list->SetParent(&object(), false);  // to where it was before: its panel may have moved or grown meanwhile
        list->layout = listLayout_;
        list->position = listPosition_;
        list->rotation = listRotation_;
        list->scale = listScale_;
    }
    for (const auto& row : rows_) {
        if (row) row->Destroy();
    }
    rows_.clear();
    curtain_->Destroy();
    curtain_ = nullptr;
}

bool DropDown::KeepListOnScreen() {
    if (!curtain_ || !list) return false;
    Rect place = RectInParent(*list);
    const float floor = curtain_->LocalRect().y;
    if (place.y >= floor) return false;
    place.y = floor;
    SetRectInParent(*list, place);
    return true;
}

bool DropDown::Arrange() {
    const bool isKnown = value >= 0 && value < std::ssize(options);
    if (label) label->text = isKnown ? options[static_cast<std::size_t>(value)] : "";
    const bool hasMoved = KeepListOnScreen();
    if (std::exchange(reported_, value) == value) return hasMoved;
    onChange.Raise(value);
    return true;
}

DESCRIBE(DropDown, BASE(Button) FIELDS(options, value, onChange, label, list, item))

}  // namespace engine
