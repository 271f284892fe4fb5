#include "menus/weeks/WeekSelect.h"

#include <algorithm>

#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Files.h"
#include "menus/weeks/WeekProgressionUI.h"

namespace game {
namespace {

// The names of the weeks of which each opens this one.
std::string WeeksBefore(int week) {
    std::string names;
    for (const WeekInfo& before : LevelController::ins->weeksInfo) {
        const std::vector<int> opened = LevelController::GetNextWeeksCanUnlock(before.week);
        if (std::ranges::count(opened, week) > 0) names += (names.empty() ? "" : " / ") + before.weekName;
    }
    return names;
}

}  // namespace

void WeekSelect::OnCreate() {
    ins = this;
    // English, as if it stood in the scene: the label translates itself when it appears.
    tryWeekText->text = GameConstants::UNLOCK_WEEK_WITH_ADS > 0 ? "UNLOCK" : "TRY_WEEK";
}

void WeekSelect::OnEnable() {
    LevelController& level = *LevelController::ins;
    if (level.currentWeek == LevelController::noWeek) {
        level.currentWeek = std::min(level.GetMaxWeekUnlocked(level.gameMode), level.GetMaxWeek());
    }
    if (!RefreshWeek()) NextWeek();
}

void WeekSelect::SelectWeek(int week) {
    int& current = LevelController::ins->currentWeek;
    const int before = std::exchange(current, week);
    if (before != week && !RefreshWeek()) current = before;
}

void WeekSelect::NextWeek() { Step(1); }
void WeekSelect::PrevWeek() { Step(-1); }

// To the next week with something to show, and from either end to the other.
void WeekSelect::Step(int by) {
    LevelController& level = *LevelController::ins;
    const int last = level.GetMaxWeek(), weeks = last + 1;
    for (int i = 0; i < weeks; ++i) {
        level.currentWeek = (std::clamp(level.currentWeek, 0, last) + by + weeks) % weeks;
        if (RefreshWeek()) return;
    }
}

bool WeekSelect::RefreshWeek() {
    const LevelController& level = *LevelController::ins;
    const SongList songs = level.GetWeekSong(level.currentWeek);
    if (songs.empty()) return ShowBanner();
    if (bannerAds) bannerAds->object().SetActive(false);

    ShowPoster(songs);
    const Song& first = *songs.front();
    currentWeek->text = UpperCase(first.singer);
    highScore->RefreshInfo(level.gameMode, level.eventId + "week-" + first.weekId);
    ShowLock(!level.IsWeekUnlocked(level.gameMode, level.currentWeek));
    if (WeekProgressionUI::ins) WeekProgressionUI::ins->ScrollToWeek(level.currentWeek, 0.5f);
    return true;
}

// The page of a week that is still to come lies over that of the last one.
bool WeekSelect::ShowBanner() {
    const int index = LevelController::ins->GetWeekBannerIndex();
    if (!bannerAds || index < 1 || index >= std::ssize(BannerAds::listWeekBanner)) return false;
    const BannerData& banner = BannerAds::listWeekBanner[static_cast<std::size_t>(index)];
    bannerAds->SetData(banner);
    bannerAds->object().SetActive(true);
    currentWeek->text = UpperCase(banner.week);
    return true;
}

void WeekSelect::ShowLock(bool isLocked) {
    gStartGame->SetActive(!isLocked);
    gLockWeek->SetActive(isLocked);
    const std::string before = WeeksBefore(LevelController::ins->currentWeek);
    lockReason->text = before.empty() ? "" : Format(Translated("Beat {0} to open this week"), before);
}

// --- The posters

void WeekSelect::ShowPoster(const SongList& songs) {
    StopRoutine(load_);  // that of another week
    const std::string& id = songs.front()->weekId;
    if (!Files::IsPlainName(id)) return ShowItem(*defaultItem, songs);
    if (!currentItem_) AddPoster(id, Resources::Load<Template>("weekselect/" + id));  // the panel opens with it
    if (WeekSelectItem* poster = posters_[id].Get()) return ShowItem(*poster, songs);
    ShowItem(*defaultItem, songs);
    load_ = StartRoutine(LoadWeekItemRoutine(songs));
}

Routine WeekSelect::LoadWeekItemRoutine(SongList songs) {
    const std::string& id = songs.front()->weekId;
    const auto load = Resources::LoadInBackground<Template>("weekselect/" + id);
    co_yield load;
    co_yield Seconds(0.3f);  // the player may be on the way to another week
    AddPoster(id, load->Result());
    if (posters_[id]) ShowItem(*posters_[id], songs);
}

void WeekSelect::AddPoster(const std::string& weekId, const Shared<Template>& poster) {
    if (poster) posters_[weekId] = Instantiate(poster->Root(), tWeekItemHolder.Get()).Get<WeekSelectItem>();
}

void WeekSelect::ShowItem(WeekSelectItem& item, const SongList& songs) {
    if (currentItem_) currentItem_->object().SetActive(false);
    currentItem_ = item;

    for (std::size_t i = 0; i < item.listTrack.size(); ++i) {
        item.listTrack[i]->object().SetActive(i < songs.size());
        if (i < songs.size()) item.listTrack[i]->text = songs[i]->songName;
    }
    if (item.opponent) {
        item.opponent->sprite = songs.front()->opCharacterIcon;
        item.opponent->object().SetActive(item.opponent->sprite != nullptr);
    }
    item.object().SetActive(true);
    if (bPMTick && item.character) bPMTick->Add(&item.character->object());
}

DESCRIBE(WeekSelectItem, BASE(Component) FIELDS(listTrack, character, opponent))
DESCRIBE(WeekSelect,
         BASE(Component) FIELDS(currentWeek, highScore, gStartGame, gLockWeek, lockReason, tryWeekText, bannerAds,
                                tWeekItemHolder, defaultItem, bPMTick) HANDLERS(SelectWeek, NextWeek, PrevWeek))

}  // namespace game
