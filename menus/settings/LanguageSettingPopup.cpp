#include "menus/settings/LanguageSettingPopup.h"

#include <algorithm>

#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "engine/interface/Button.h"
#include "engine/objects/Describe.h"
#include "menus/settings/SettingsPanel.h"

namespace game {

void LanguageSettingPopup::OnSelectLanguage(std::string_view code) {
    const auto& codes = GameConstants::LANGUAGE_CODES;
    SettingController::SetCurrentLanguage(static_cast<int>(std::ranges::find(codes, code) - codes.begin()));
    if (auto panel = Scenes::Find<SettingsPanel>()) panel->OnUpdateLanguageText();
    ShowCurrentLanguage();
}

void LanguageSettingPopup::OnStart() {
    BuildLanguageTabs();
    ShowCurrentLanguage();
}

void LanguageSettingPopup::OnEnable() { ShowCurrentLanguage(); }

void LanguageSettingPopup::BuildLanguageTabs() {
    const auto& names = GameConstants::LANGUAGE_NAMES;
    for (std::size_t i = 0; i < names.size(); ++i) {
        auto& tab = *Instantiate(prefab->Root(), container.Get()).Get<TabHeader>();
        tab.text->text = names[i];
        tab.object().Get<Button>()->onClick.Add(*this,
                                                [this, i] { OnSelectLanguage(GameConstants::LANGUAGE_CODES[i]); });
        tabHeaders_.push_back(tab);
    }
    tabController->Init();
}

void LanguageSettingPopup::ShowCurrentLanguage() {
    if (tabHeaders_.empty()) return;  // the first opening comes before the tabs
    tabHeaders_[static_cast<std::size_t>(SettingController::CurrentLanguage())]->setActive(true);
}

DESCRIBE(LanguageSettingPopup, BASE(Component) FIELDS(prefab, container, tabController))

}  // namespace game
