#pragma once

#include <string>
#include <vector>

#include "engine/interface/Arranged.h"
#include "engine/interface/Button.h"
#include "engine/interface/Text.h"
#include "engine/objects/Object.h"

namespace engine {

// A button that opens a list of options and shows the chosen one.
class DropDown : public Button, public Arranged {
public:
    std::vector<std::string> options;
    int value = 0;        // the number of the chosen option
    Event<int> onChange;  // raised before the next picture, also when code has changed the value

    Ref<Text> label;   // shows the chosen option
    Ref<Object> list;  // a child of its object, seen while it is open
    Ref<Button> item;  // a child of the list, with a text below: it is copied for every option

    void Click() override;  // opens and closes it
    void Choose(int option);
    bool Arrange() override;

protected:
    void OnCreate() override;
    void OnDisable() override;

private:
    void Open();
    void Close();
    bool KeepListOnScreen();

    int reported_ = 0;
    Ref<Object> curtain_;  // while it is open: covers the canvas, holds the list, and closes it when touched
    std::vector<Ref<Object>> rows_;
    Vector3 listPosition_, listRotation_, listScale_;
    std::optional<Layout> listLayout_;
};

}  // namespace engine
