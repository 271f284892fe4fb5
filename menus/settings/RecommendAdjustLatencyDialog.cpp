#include "menus/settings/RecommendAdjustLatencyDialog.h"

#include "engine/objects/Describe.h"
#include "menus/settings/SettingAdjustLatencyAudioController.h"
#include "menus/settings/SettingsPanel.h"

namespace game {

void RecommendAdjustLatencyDialog::OnClickYes() {
    const auto settings = Scenes::Find<SettingsPanel>(Search::IncludeInactive);
    const auto adjuster = Scenes::Find<SettingAdjustLatencyAudioController>(Search::IncludeInactive);
    if (!settings || !adjuster) return End();
    StartRoutine(ShowAdjuster(settings->object(), adjuster->object()));
}

// Nobody talks into the clicks: the next line comes when the player is back.
Routine RecommendAdjustLatencyDialog::ShowAdjuster(Ref<Object> settings, Ref<Object> adjuster) {
    buttonYes->SetActive(false);
    buttonNo->SetActive(false);
    settings->SetActive(true);
    adjuster->SetActive(true);
    co_yield Until([=] { return !adjuster->IsActiveInHierarchy(); });
    settings->SetActive(false);
    if (IsTyping()) NextLine();  // only ends the question
    NextLine();
    buttonContinue->SetActive(true);
}

DESCRIBE(RecommendAdjustLatencyDialog, BASE(Dialog) FIELDS(buttonYes, buttonNo, buttonContinue) HANDLERS(OnClickYes))

}  // namespace game
