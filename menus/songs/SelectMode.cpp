#include "menus/songs/SelectMode.h"

#include "content/LevelController.h"
#include "engine/objects/Describe.h"
#include "online/AdsManager.h"

namespace game {
namespace {

constexpr int difficulties = static_cast<int>(DifficultMode::hell) + 1;

}  // namespace

void SelectMode::OnStart() {
    if (!isSet_) SetDifficulty(LevelController::ins->chosenDifficulty);
    if (onValueChanged) onValueChanged();
}

void SelectMode::NextMode() { Step(1); }
void SelectMode::PreviousMode() { Step(difficulties - 1); }

void SelectMode::Step(int by) {
    SetDifficulty(static_cast<DifficultMode>((static_cast<int>(currentDifficultMode) + by) % difficulties));
    if (onValueChanged) onValueChanged();
    if (AdsManager::ins) AdsManager::ins->ShowAdsAndLoading(false, {}, {});
}

void SelectMode::SetDifficulty(DifficultMode difficulty) {
    isSet_ = true;
    currentDifficultMode = difficulty;
    for (std::size_t i = 0; i < listDifficultMode.size(); ++i) {
        listDifficultMode[i]->SetActive(static_cast<DifficultMode>(i) == difficulty);
    }
}

DESCRIBE(SelectMode, BASE(Component) FIELDS(listDifficultMode) HANDLERS(NextMode, PreviousMode, OnClickCurrentMode))

}  // namespace game
