#include "menus/achievements/AchievementListController.h"

#include "engine/interface/Canvas.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"

namespace game {

void AchievementListController::Show() {
    shown_.clear();
    if (const auto collection = Resources::Load<AchievementCollection>(collectionResourcePath)) {
        const auto all = collection->AllAchievements();
        for (const bool isCollected : {true, false}) {
            for (const auto& achievement : all) {
                const bool isOfUse = achievement->Show() && (isCollected || achievement->CanBeReached());
                if (isOfUse && achievement->Collected() == isCollected) shown_.push_back(achievement);
            }
        }
    }
    achievementContainer->SetSource(*this);
    Reload();
}

// In a window of another shape the words need other lines.
void AchievementListController::OnFrame() {
    if (achievementContainer->object().Size().x != width_) Reload();
}

void AchievementListController::Reload() {
    width_ = achievementContainer->object().Size().x;
    achievementContainer->Reload();
}

const AchievementItemController& AchievementListController::RowTemplate() const {
    return *achievementItemPrefab->Root().Get<AchievementItemController>();
}

// --- Its rows

int AchievementListController::GetNumberOfCells(ScrollList&) { return static_cast<int>(shown_.size()); }

float AchievementListController::GetCellViewSize(ScrollList& list, int dataIndex) {
    if (!gauge_) gauge_ = Instantiate(RowTemplate(), list.content.Get());
    gauge_->Show(shown_[static_cast<std::size_t>(dataIndex)]);
    Canvas::Update(gauge_->object());
    gauge_->object().SetActive(false);
    return gauge_->object().Size().y;
}

CellView& AchievementListController::GetCellView(ScrollList& list, int dataIndex, int) {
    auto& row = list.Take(RowTemplate());
    row.Show(shown_[static_cast<std::size_t>(dataIndex)]);
    return row;
}

DESCRIBE(AchievementListController,
         BASE(Component) FIELDS(achievementItemPrefab, achievementContainer, collectionResourcePath))

}  // namespace game
