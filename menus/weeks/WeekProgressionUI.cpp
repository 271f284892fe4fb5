#include "menus/weeks/WeekProgressionUI.h"

#include <algorithm>
#include <utility>

#include "content/LevelController.h"
#include "engine/interface/Canvas.h"
#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"

namespace game {
namespace {

constexpr Color openColor{0, 200 / 255.0f, 1, 1}, closedColor{0.5f, 0.5f, 0.5f, 1};
constexpr float step = 0.2f;  // seconds

}  // namespace

void WeekProgressionUI::OnEnable() {
    if (!items_.empty()) LoadWeekProgression();
    UpdateState();
}

void WeekProgressionUI::OnStart() {
    ins = this;
    LoadWeekProgression();
}

void WeekProgressionUI::LoadWeekProgression() {
    const std::vector<WeekInfo>& weeks = LevelController::ins->weeksInfo;
    const auto isOf = [](const auto& item, const WeekInfo& week) {
        return item->week == week.week && item->weekId == week.weekId;
    };
    if (std::ranges::equal(items_, weeks, isOf)) return;
    for (const Ref<WeekProgressionItem>& old : std::exchange(items_, {})) old->object().DestroyNow();
    for (const WeekInfo& week : weeks) {
        items_.push_back(Instantiate(*weekItemPrefab, weekContainer.Get()));
        items_.back()->SetInfo(week);
    }
    Canvas::UpdateAll();  // the ways lead from place to place
    for (const Ref<WeekProgressionItem>& item : items_) {
        for (const Way& way : WaysFrom(*item)) item->DrawLine(*way.to, way.path);
    }
    UpdateState();
}

void WeekProgressionUI::UpdateState() { UpdateState(LevelController::ins->currentWeek, 0); }

void WeekProgressionUI::UpdateState(int week, float duration) {
    const LevelController& level = *LevelController::ins;
    const GameMode mode = level.gameMode;
    for (const Ref<WeekProgressionItem>& item : items_) {
        item->SetState(level.IsWeekUnlocked(mode, item->week), level.IsWeekCompleted(mode, item->week));
        item->SetWeekSelected(item->week == week);
        for (const Way& way : WaysFrom(*item)) {
            const bool isOpen = level.IsWeekUnlocked(mode, way.to->week);
            item->linePaths[way.path]->SetColor(isOpen ? openColor : closedColor);
        }
    }
    Scroll(week, duration);
}

void WeekProgressionUI::ScrollToCurrent(float duration) { Scroll(LevelController::ins->currentWeek, duration); }

void WeekProgressionUI::Scroll(int week, float duration) {
    const int last = LevelController::ins->GetMaxWeek();
    Tweens::Kill(scrollRect);
    Tween(scrollRect, &ScrollArea::position, &Vector2::x, last > 0 ? std::min(1.0f * week / last, 1.0f) : 0, duration);
}

void WeekProgressionUI::PlayAnimClearWeek(int week) {
    Tweens::Finish(*this);
    if (const WeekProgressionItem* item = Find(week)) {
        Object& icon = item->weekIcon->object();
        Sequence().Append(ScaleTo(icon, 1.5f, step)).Append(ScaleTo(icon, 1, step)).Id(*this);
    }
}

void WeekProgressionUI::PlayAnimUnlockNextWeek() {
    Tweens::Finish(*this);
    const int week = LevelController::ins->currentWeek;
    Sequence steps;
    steps.Id(*this);
    if (const WeekProgressionItem* item = Find(week)) {
        steps.Append(Fade(item->lockIcon, 0, step)).Append(Fade(item->clearIcon, 1, step));
    }
    for (const int next : LevelController::GetNextWeeksCanUnlock(week)) {
        if (const WeekProgressionItem* item = Find(next)) steps.Append(Fade(item->lockIcon, 0, step));
    }
    steps.Then(*this, [this, week] { GoOn(week); });
}

// From a week to those that it has opened.
void WeekProgressionUI::GoOn(int week) {
    const std::vector<int> opened = LevelController::GetNextWeeksCanUnlock(week);
    const auto isOpened = [&](int each) { return std::ranges::count(opened, each) > 0; };
    for (const Ref<WeekProgressionItem>& item : items_) {
        if (isOpened(item->week)) ScaleTo(item->container, 1.1f, step).Eased(Ease::Overshoot).Id(*this);
        if (item->week != week) continue;
        ScaleTo(item->container, 1, step).Id(*this);
        for (const Way& way : WaysFrom(*item)) {
            if (isOpened(way.to->week)) item->linePaths[way.path]->SetColor(openColor);
        }
    }
}

std::vector<WeekProgressionUI::Way> WeekProgressionUI::WaysFrom(const WeekProgressionItem& item) const {
    std::vector<Way> ways;
    for (const int week : LevelController::GetNextWeeks(item.week)) {
        WeekProgressionItem* next = Find(week);
        if (!next) continue;
        // The straight path is for the neighbour. Another way would run over those that lie between.
        const auto isBetween = [&](const auto& each) { return item.week < each->week && each->week < week; };
        const int path = ways.empty() ? std::ranges::any_of(items_, isBetween) : ways.back().path + 1;
        if (path < std::ssize(item.linePaths)) ways.push_back({next, path});
    }
    return ways;
}

WeekProgressionItem* WeekProgressionUI::Find(int week) const {
    const auto found = std::ranges::find(items_, week, [](const auto& item) { return item->week; });
    return found == items_.end() ? nullptr : found->Get();
}

DESCRIBE(WeekProgressionUI, BASE(Component) FIELDS(weekItemPrefab, weekContainer, scrollRect))

}  // namespace game
