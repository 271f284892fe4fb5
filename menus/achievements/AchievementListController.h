#pragma once

#include "engine/interface/ScrollList.h"
#include "menus/achievements/AchievementItemController.h"
#include "meta/achievements/AchievementCollection.h"

namespace game {

// All achievements that the player may know of, those that are reached first.
class AchievementListController : public Component, public CellSource {
public:
    Shared<Template> achievementItemPrefab;  // of an AchievementItemController
    Ref<ScrollList> achievementContainer;
    std::string collectionResourcePath;

    void Show();  // anew

    int GetNumberOfCells(ScrollList& list) override;
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    CellView& GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

protected:
    void OnFrame() override;

private:
    void Reload();
    const AchievementItemController& RowTemplate() const;

    std::vector<Shared<BaseAchievement>> shown_;
    Ref<AchievementItemController> gauge_;  // a hidden row, which tells how high each one is with its words
    float width_ = 0;                       // for which that was asked
};

}  // namespace game
