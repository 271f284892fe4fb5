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
    Event<int> onChange;  // before the next picture, whoever has changed it

    Ref<Text> label;   // shows the chosen option
    Ref<Object> list;  // seen while it is open
    Ref<Button> item;  // in the list: what every option is a copy of, with a text below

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

    int told_ = 0;
    Ref<Object> curtain_;  // over all the rest while it is open, with the list on it; a touch on it closes the list
    std::vector<Ref<Object>> rows_;
    Vector3 listPosition_;
    std::optional<Layout> listLayout_;
};

}  // namespace engine
