#include "menus/results/ZrbWeekClear.h"

#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "media/AudioManager2.h"
#include "menus/results/ResultTexts.h"
#include "meta/DataTransaction.h"

namespace game {
namespace {

constexpr float step = 0.5f;  // seconds

void Click() { AudioManager2::Instance().PlaySFX("confirmMenu"); }

// The songs of the first week that this one has opened; none when the player had all of them already.
SongList NewlyOpenedSongs(const LevelController& level) {
    if (level.isTryWeek) return {};
    for (const std::string& week : LevelController::GetNextWeeksIdCanUnlock(level.currentWeek)) {
        const SongList songs = level.GetWeekSong(week);
        if (!songs.empty() && !PlayerSaveData::IsWeekUnlock(level.gameMode, week)) return songs;
    }
    return {};
}

}  // namespace

void ZrbWeekClear::OnEnable() {
    if (!isAnimDone_) StartRoutine(Reveal());
}

Routine ZrbWeekClear::Reveal() {
    // All of it is found out now: a press on the button leads to the next week while it is told.
    const LevelController& level = *LevelController::ins;
    const Shared<Song> song = level.GetCurrentSong();
    const int best = PlayerSaveData::GetHighScore(level.gameMode, level.eventId + "week-" + song->weekId);
    const std::string score = ResultTexts::Score(level.weekScore, std::max(level.weekScore, best));
    const SongList opened = NewlyOpenedSongs(level);
    txtResult->text.clear();
    co_yield RealSeconds(3 * step);

    Click();
    txtResult->text = UpperCase(song->singer) + " - " + ResultTexts::Difficulty();
    co_yield RealSeconds(step);
    Click();
    txtResult->text += score;
    co_yield RealSeconds(step);

    if (coinRewardInfo) coinRewardInfo->SetInfo(DataTransaction::Instance().weekCoinBonus);
    if (!opened.empty()) ShowOpenedWeek(opened);
    if (weekProgressionUI) {
        co_yield ShowProgression(!opened.empty());
    } else if (!opened.empty()) {
        co_yield RealSeconds(step);
    }
    isAnimDone_ = true;
    LevelController::ins->UnlockReachedWeeks();  // until now, the map needed them closed
}

void ZrbWeekClear::ShowOpenedWeek(const SongList& songs) {
    Click();
    std::string names;
    for (const Shared<Song>& song : songs) names += (names.empty() ? "" : " - ") + song->songName;
    txtResult2->text = Format("<color=#FBEF73>{0}</color>\n{1}", UpperCase(songs.front()->singer), names);
    gUnlockWeek->SetActive(true);
}

Routine ZrbWeekClear::ShowProgression(bool hasOpenedWeek) {
    const LevelController& level = *LevelController::ins;
    const int week = level.currentWeek;
    weekProgressionUI->object().SetActive(true);
    co_yield RealSeconds(2 * step);
    if (level.isTryWeek) {
        weekProgressionUI->ScrollToWeek(week, step);
    } else if (hasOpenedWeek) {
        weekProgressionUI->ScrollToWeek(week, step);
        co_yield RealSeconds(2 * step);
        weekProgressionUI->PlayAnimUnlockNextWeek();
        co_yield RealSeconds(step);
    } else {
        weekProgressionUI->ScrollToWeek(week, 2 * step);
        co_yield RealSeconds(2 * step);
        weekProgressionUI->PlayAnimClearWeek(week);
    }
}

DESCRIBE(ZrbWeekClear, BASE(Component) FIELDS(txtResult, gUnlockWeek, txtResult2, weekProgressionUI, coinRewardInfo))

}  // namespace game
