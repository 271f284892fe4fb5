#include "menus/events/EventController.h"

#include <algorithm>

#include "content/LevelController.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "engine/services/Analytics.h"
#include "engine/storage/Preferences.h"
#include "engine/tween/Tweens.h"
#include "media/AudioManager2.h"
#include "menus/home/ModeSelectController.h"
#include "ui/SceneLoading.h"

namespace game {
namespace {

const EventData& CurrentEvent() { return LevelController::ins->eventSongData->eventData; }

void Track(std::string_view what, int week) {
    Analytics::Design(Format("Event:{0}:{1}_{2}", CurrentEvent().eventId, what, week));
}

// What the last week won has brought, until the player takes it.
std::vector<EventReward> WaitingRewards() {
    const LevelController& level = *LevelController::ins;
    std::vector<EventReward> rewards = CurrentEvent().GetWeekRewards(level.currentWeek - 1);
    if (!rewards.empty() && rewards.front().IsClaimed(level.eventId)) rewards.clear();
    return rewards;
}

}  // namespace

void EventController::OnStart() {
    SceneController::OnStart();
    LevelController& level = *LevelController::ins;
    if (!level.eventSongData) {
        Log::Error("Event data null error");
        OpenWith(sceneNames().SCENE_MODE_SELECT, ModeSelectController::SUBSCENE_STORY_MODE);
        return LoadScene(sceneNames().SCENE_MODE_SELECT);
    }
    SceneLoading::Instance().EndLoading();
    level.EnterEventMode();
    txtName->text = UpperCase(Translated(CurrentEvent().eventName));
    ShowWeeks();
    btnNext->onClick.Add(*this, &EventController::GoOn);
    btnQuit->onClick.Add(*this, &EventController::Quit);
}

// --- The list

void EventController::ShowWeeks() {
    for (int week = 0; week <= LevelController::ins->GetMaxWeekLocal(); ++week) {
        if (const EventWeekSetting* setting = CurrentEvent().GetWeekSetting(week)) AddRow(*gWeekItem).SetData(*setting);
        const std::vector<EventReward> rewards = CurrentEvent().GetWeekRewards(week);
        if (!rewards.empty()) AddRow(*gRewardItem).SetData(rewards);
    }
    ScrollToCurrentWeek();
}

WeekEventItem& EventController::AddRow(const Template& row) {
    Object& added = Instantiate(row.Root(), tListHolder.Get());
    added.SetSiblingIndex(0);  // above the last one
    return *added.Get<WeekEventItem>();
}

void EventController::ScrollToCurrentWeek() {
    const LevelController& level = *LevelController::ins;
    const int last = level.GetMaxWeekLocal();
    const int week = WaitingRewards().empty() ? level.currentWeek : level.currentWeek - 1;
    const float height = last > 0 ? std::min(1.0f * week / last, 1.0f) : 1;
    Tween(scrollbar, &ScrollArea::position, &Vector2::y, height, 2);
}

// --- The next week

// What the last week has brought comes first. After the last one, the event begins anew.
void EventController::GoOn() {
    LevelController& level = *LevelController::ins;
    const std::vector<EventReward> rewards = WaitingRewards();
    if (!rewards.empty()) return ReceiveReward(rewards, level.currentWeek - 1);
    if (IsLeaving()) return;
    if (level.currentWeek > level.GetMaxWeekLocal()) {
        level.currentWeek = 0;
        LevelController::SetCurrentWeekUnlock(0);
    }
    PlayWeek();
}

void EventController::PlayWeek() {
    LevelController& level = *LevelController::ins;
    const SongList songs = level.GetWeekSong(level.currentWeek);
    const EventWeekSetting* setting = CurrentEvent().GetWeekSetting(level.currentWeek);
    if (songs.empty() || !setting)
        return Log::Error("Week {0} of the event has no song or no setting", level.currentWeek);
    level.ResetCustomSong();  // those of a song in free play
    StartRoutine(PlaySongRoutine(songs.front(), GameMode::EventMode, setting->hardMode, false, TakeWayOut()));
    Track("play_week", level.currentWeek);
}

void EventController::Quit() {
    if (IsLeaving()) return;
    LevelController::ins->QuitEventMode();
    LoadScene(sceneNames().SCENE_MODE_SELECT);
}

// --- Rewards

void EventController::ReceiveReward(const std::vector<EventReward>& rewards, int week) {
    const auto way = TakeWayOut();  // so that a second tap brings nothing
    if (!way) return;
    AudioManager2::Instance().PlaySFX("confirmMenu");
    AudioManager2::Instance().PlayBGMusicTemp(nullptr, true);  // until the scene opens again: there is a fanfare
    gRewardReceive->SetData(rewards);
    gRewardReceive->gNext->SetActive(false);
    gRewardReceive->object().SetActive(true);
    CurrentEvent().ReceiveWeekRewards(week);
    Preferences::Save();
    StartRoutine(ShowReceived(way));
    Track("receive_reward_week", week);
}

Routine EventController::ShowReceived(Shared<WayOut> way) {
    co_yield Seconds(3);
    gRewardReceive->object().SetActive(false);
    way->Open(LevelController::ins->eventId);
}

DESCRIBE(EventController, BASE(SceneController) FIELDS(tListHolder, gWeekItem, gRewardItem, txtName, btnNext, btnQuit,
                                                       gRewardReceive, scrollbar))

}  // namespace game
