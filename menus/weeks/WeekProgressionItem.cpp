#include "menus/weeks/WeekProgressionItem.h"

#include "engine/interface/Button.h"
#include "engine/objects/Describe.h"
#include "menus/weeks/WeekSelect.h"
#include "ui/ImageUtil.h"

namespace game {

void WeekProgressionItem::SetInfo(const WeekInfo& info) {
    week = info.week;
    weekId = info.weekId;
    weekName->text = info.weekName;
    if (info.iconOP) weekIcon->sprite = info.iconOP;
    ImageUtil::FitHeightToSprite(*weekIcon);
}

void WeekProgressionItem::SetState(bool isUnlocked, bool isCleared) {
    lockIcon->color.a = isUnlocked ? 0 : 1;
    clearIcon->color.a = isCleared ? 1 : 0;
}

void WeekProgressionItem::SetWeekSelected(bool isSelected) {
    container->scale = Vector3(isSelected ? 1.1f : 1);
    border->SetActive(isSelected);
    for (const Ref<LinePathUI>& path : linePaths) path->object().SetActive(isSelected);
}

void WeekProgressionItem::DrawLine(const WeekProgressionItem& next, int path) {
    const Vector3 toNext = next.object().LocalPosition() - object().LocalPosition();
    LinePathUI& line = *linePaths[path];
    line.AddPoint(points[0]->LocalPosition());
    if (path > 0) {
        line.AddPoint(points[path]->LocalPosition());
        line.AddPoint(toNext + next.points[path]->LocalPosition());
    }
    line.AddPoint(toNext + next.points[0]->LocalPosition());
    line.DrawLines();
}

void WeekProgressionItem::OnStart() { object().Get<Button>()->SetEnabled(WeekSelect::ins != nullptr); }

void WeekProgressionItem::Select() { WeekSelect::ins->SelectWeek(week); }

DESCRIBE(WeekProgressionItem, BASE(Component) FIELDS(container, border, weekIcon, lockIcon, clearIcon, weekName, points,
                                                     linePaths) HANDLERS(Select))

}  // namespace game
