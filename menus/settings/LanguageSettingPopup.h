#pragma once

#include <string_view>
#include <vector>

#include "engine/storage/Template.h"
#include "ui/TabController.h"

namespace game {

// A list of all languages, each in its own words. A tap on one changes everything that is read on the screen.
class LanguageSettingPopup : public Component {
public:
    Shared<Template> prefab;  // a TabHeader with a button
    Ref<Object> container;    // of the tabs
    Ref<TabController> tabController;

    void OnSelectLanguage(std::string_view code);  // one of GameConstants::LANGUAGE_CODES

protected:
    void OnStart() override;
    void OnEnable() override;

private:
    void BuildLanguageTabs();
    void ShowCurrentLanguage();

    std::vector<Ref<TabHeader>> tabHeaders_;  // in the order of the languages
};

}  // namespace game
