#include <ranges>

#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "content/characters/CharacterConfig.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/PlayerSaveData.h"
#include "content/profile/ServiceRegistry.h"
#include "content/songs/Weeks.h"
#include "core/GameConstants.h"

// How the player gets through the weeks, and with which scores.

namespace game {
namespace {

template <class T>
T FirstOr(const std::vector<T>& list, T otherwise) {
    return list.empty() ? otherwise : list.front();
}

constexpr GameMode storyModes[] = {GameMode::StoryMode, GameMode::StoryModeNoteUp};

}  // namespace

// --- Which weeks there are

// Of the whole story: what the player has reached must not depend on the list that a mode shows. A week that is for
// free play only would lead nowhere, since nobody can complete it.
void LevelController::BuildWeekRelationships() {
    const SongList story = SongsWhere(allSongs, [](const Song& song) { return !song.isFreePlayOnly; });
    weeksInfo = ListWeeks(story);
    listWeekRelationships =
        RelateWeeks(weeksInfo, songData ? songData->weeksRelationships : std::vector<WeekRelationship>());
}

std::vector<WeekInfo> LevelController::GetWeekInfos() const { return ListWeeks(listSong); }
int LevelController::GetMaxWeekLocal() const { return listSong.empty() ? 0 : listSong.back()->week; }
int LevelController::GetMaxWeek() const { return GetMaxWeekLocal() + weekBannerCount; }

int LevelController::GetStoryWeek(int week) const {
    if (week < 0 || weeksInfo.empty()) return std::min(week, 0);
    const auto next = std::ranges::upper_bound(weeksInfo, week, {}, &WeekInfo::week);
    return next == weeksInfo.begin() ? next->week : std::prev(next)->week;
}

int LevelController::GetWeekBannerIndex() const { return currentWeek - GetMaxWeekLocal(); }

// The last one is left out: its page belongs to the first banner.
std::vector<std::string> LevelController::GetListWeekName() const {
    std::vector<std::string> names;
    for (const WeekInfo& week : GetWeekInfos()) names.push_back(week.weekName);
    if (!names.empty()) names.pop_back();
    return names;
}

std::string LevelController::GetWeekIdByWeek(int week) const {
    const auto found = std::ranges::find(weeksInfo, week, &WeekInfo::week);
    return found == weeksInfo.end() ? "" : found->weekId;
}

int LevelController::GetWeekByWeekId(std::string_view weekId) const {
    const auto found = std::ranges::find(weeksInfo, weekId, &WeekInfo::weekId);
    return found == weeksInfo.end() ? 0 : found->week;
}

// --- What follows a week

std::vector<int> LevelController::FollowingWeeks(int week, WeekIds which) const {
    const auto found = std::ranges::find(listWeekRelationships, GetWeekIdByWeek(week), &WeekRelationship::weekId);
    if (found == listWeekRelationships.end()) return {week + 1};
    std::vector<int> weeks;
    for (const std::string& id : *found.*which) weeks.push_back(GetWeekByWeekId(id));
    return weeks;
}

std::vector<std::string> LevelController::FollowingWeeksId(int week, WeekIds which) const {
    std::vector<std::string> ids;
    for (const int next : FollowingWeeks(week, which)) ids.push_back(GetWeekIdByWeek(next));
    std::erase(ids, "");
    return ids;
}

std::vector<int> LevelController::GetNextWeeks(int week) {
    return ins->FollowingWeeks(week, &WeekRelationship::nextWeeksId);
}
std::vector<int> LevelController::GetNextWeeksCanUnlock(int week) {
    return ins->FollowingWeeks(week, &WeekRelationship::nextWeeksIdCanUnlock);
}
std::vector<std::string> LevelController::GetNextWeeksId(int week) {
    return ins->FollowingWeeksId(week, &WeekRelationship::nextWeeksId);
}
std::vector<std::string> LevelController::GetNextWeeksIdCanUnlock(int week) {
    return ins->FollowingWeeksId(week, &WeekRelationship::nextWeeksIdCanUnlock);
}
int LevelController::GetNextWeek(int week) { return FirstOr(GetNextWeeks(week), -1); }
int LevelController::GetNextWeekCanUnlock(int week) { return FirstOr(GetNextWeeksCanUnlock(week), -1); }
std::string LevelController::GetNextWeekId(int week) { return FirstOr(GetNextWeeksId(week), {}); }
std::string LevelController::GetNextWeekIdCanUnlock(int week) { return FirstOr(GetNextWeeksIdCanUnlock(week), {}); }

// --- What the player has reached

bool LevelController::IsWeekUnlocked(GameMode mode, int week) const {
    const std::string id = GetWeekIdByWeek(week);
    if (id.empty()) return false;
    return id == weeksInfo.front().weekId || PlayerSaveData::IsWeekUnlock(mode, id);
}
bool LevelController::IsWeekCompleted(GameMode mode, int week) const {
    const std::string id = GetWeekIdByWeek(week);
    return !id.empty() && PlayerSaveData::IsWeekComplete(mode, id);
}

void LevelController::UnlockWeek(int week, GameMode mode) { SetWeekUnlockStatus(mode, week, 1); }
void LevelController::SetWeekUnlockStatus(GameMode mode, int week, int value) {
    const std::string id = GetWeekIdByWeek(week);
    if (!id.empty()) PlayerSaveData::SetWeekUnlock(mode, id, value);
}
void LevelController::SetWeekCompleteStatus(GameMode mode, int week, int value) {
    const std::string id = GetWeekIdByWeek(week);
    if (!id.empty()) PlayerSaveData::SetWeekComplete(mode, id, value);
}

int LevelController::GetMaxWeekUnlocked(GameMode mode) const {
    for (const WeekInfo& week : std::views::reverse(weeksInfo)) {
        if (PlayerSaveData::IsWeekUnlock(mode, week.weekId)) return week.week;
    }
    return 0;
}

void LevelController::UnlockToWeek(int week) {
    SetCurrentWeekUnlock(week);
    for (const WeekInfo& each : ins->weeksInfo) {
        if (each.week > week) continue;
        for (const GameMode mode : storyModes) PlayerSaveData::SetWeekUnlock(mode, each.weekId, 1);
    }
}

// The game may have been closed before it was told what a completed week opens, and new weeks come with new catalogues.
// A week without songs for the mode can't be completed: it opens the next one as soon as it is open itself.
void LevelController::UnlockReachedWeeks() {
    for (const GameMode mode : storyModes) {
        const auto hasSongs = [&](const WeekInfo& week) {
            return std::ranges::any_of(allSongs, [&](const Shared<Song>& song) {
                return song->weekId == week.weekId && TraitsOf(mode).Plays(*song);
            });
        };
        for (const WeekInfo& week : weeksInfo) {
            const bool isPassed =
                IsWeekCompleted(mode, week.week) || (IsWeekUnlocked(mode, week.week) && !hasSongs(week));
            if (!isPassed) continue;
            PlayerSaveData::SetWeekUnlock(mode, week.weekId, 1);
            for (const std::string& next : FollowingWeeksId(week.week, &WeekRelationship::nextWeeksIdCanUnlock)) {
                PlayerSaveData::SetWeekUnlock(mode, next, 1);
            }
        }
    }
}

int LevelController::GetCurrentWeekUnlock() {
    const IPlayerDataStore& store = ServiceRegistry::Instance().UserDataStorage();
    return ins->gameMode == GameMode::StoryModeNoteUp ? store.GetNoteUpWeekUnlock() : store.GetStoryWeekUnlock();
}
void LevelController::SetCurrentWeekUnlock(int week) {
    IPlayerDataStore& store = ServiceRegistry::Instance().UserDataStorage();
    ins->gameMode == GameMode::StoryModeNoteUp ? store.SetNoteUpWeekUnlock(week) : store.SetStoryWeekUnlock(week);
}

void LevelController::CheckAndUnlockNextWeek(int week) {
    if (ins->GetWeekIdByWeek(week).empty()) SetCurrentWeekUnlock(week + 1);
    const std::vector<std::string> opened = GetNextWeeksIdCanUnlock(week);
    if (opened.empty()) return;
    for (const std::string& id : opened) PlayerSaveData::SetWeekUnlock(ins->gameMode, id, 1);
    const int index = IndexOfSong(ins->listSong, opened.front(), &Song::weekId);
    if (index >= 0) {
        ins->currentSongId = index;
    } else if (const Shared<Song> song = ins->GetCurrentSong()) {
        // The mode has no song of that week. It goes on with the next week that has one, which opens as well.
        ins->UnlockWeek(song->week, ins->gameMode);
    }
}

// --- Through a week, song by song

Shared<Song> LevelController::NextSong() {
    numRevival = 0;
    KeepEventWeek();
    const Shared<Song> next = GetNextSong();
    if (next) ++currentSongId;

    const bool isRunOfOneWeek = gameMode == GameMode::EventMode || (IsStoryMode() && isTryWeek);
    if (isRunOfOneWeek && (!next || next->week > currentWeek)) return nullptr;
    if (IsStoryMode() && !isTryWeek && (!next || next->week != currentWeek)) {
        const int last = currentSongId;
        CheckAndUnlockNextWeek(currentWeek);
        if (!next && currentSongId == last) return nullptr;                     // the story has been told
        if (!IsWeekUnlocked(gameMode, GetCurrentSong()->week)) return nullptr;  // or this branch of it
    }
    if (!next && HasSongsHeldBack()) return nullptr;

    return GoTo(currentSongId);
}

bool LevelController::HasSongsHeldBack() const {
    return !TraitsOf(gameMode).catalogue && songData && allSongs.size() < songData->listSong.size();
}

Shared<Song> LevelController::UnlockNextSong() {
    const int playedSong = currentSongId, playedWeek = currentWeek;
    const Shared<Song> next = NextSong();
    currentSongId = playedSong;
    currentWeek = playedWeek;
    if (!CanUnlockSong()) return next;
    for (const Shared<Song>& song : {GetCurrentSong(), next}) {  // nobody has gone on to the first one of a run
        if (song) PlayerSaveData::SetSongUnlocked(GameMode::FreePlay, song->id, 1);
    }
    return next;
}

bool LevelController::IsClearWeek() const {
    const Shared<Song> song = GetCurrentSong(), next = GetNextSong();
    return IsStoryMode() && (!song || !next || next->week != song->week);
}

Shared<Song> LevelController::ReplaySong() {
    numRevival = 0;
    ResetScores();
    const int first = IsStoryMode() ? IndexOfSong(listSong, currentWeek, &Song::week) : -1;
    if (first >= 0) currentSongId = first;
    return GetCurrentSong();
}

int LevelController::ClearWeek() {
    if (!isTryWeek) SetWeekCompleteStatus(gameMode, currentWeek, 1);
    const int coins = GetCoinBonusWhenClearWeek();
    PlayerSaveData::AddCoin(coins);
    return coins;
}

int LevelController::GetCoinBonusWhenClearWeek() const {
    if (GameConstants::IS_COIN_SYSTEM_ENABLED < 1) return 0;
    int coins = 0;
    for (const Shared<Song>& song : GetWeekSong(currentWeek)) {
        const int bonus = song->GetCoinBonus(gameDifficultMode);
        coins += bonus == -1 ? GameConstants::WEEK_CLEAR_COIN_PER_SONG : bonus;
    }
    return coins;
}

bool LevelController::CanUnlockSong() const {
    return IsStoryMode() && !isTryWeek && GameConstants::SONG_UNLOCK_MODE > 0;
}

void LevelController::KeepEventWeek() {
    const Shared<Song> next = GetNextSong();
    if (gameMode != GameMode::EventMode || (next && next->week == currentWeek)) return;
    SetCurrentWeekUnlock(std::max(currentWeek + 1, GetCurrentWeekUnlock()));
}

void LevelController::EnterEventMode() {
    gameMode = GameMode::EventMode;
    eventId = eventSongData ? eventSongData->eventData.eventId : "";
    currentWeek = GetCurrentWeekUnlock();
    UpdateListSong();
}

void LevelController::QuitEventMode() {
    gameMode = GameMode::StoryMode;
    eventId.clear();
    currentWeek = noWeek;
    UpdateListSong();
}

// --- Scores

void LevelController::ResetScores() {
    currentScore = 0;
    weekScore = 0;
    weekScoreWeek = -1;
}

void LevelController::AddScore(int score) {
    const Shared<Song> song = GetCurrentSong();
    if (isBotPlay || !song) return;
    currentScore += score;
    if (std::exchange(weekScoreWeek, song->week) != song->week) weekScore = 0;
    weekScore += score;
    PlayerSaveData::SetHighScore(gameMode, eventId + "mode-story", currentScore);
    PlayerSaveData::SetHighScore(gameMode, eventId + "week-" + song->weekId, weekScore);
    PlayerSaveData::SetHighScore(gameMode, eventId + song->id, score);
}

int LevelController::GetHighScore(int score, const std::string& songId) const {
    return GetSongHighScore(score, IsStoryMode() ? "mode-story" : songId);
}

// Every event has its own, and in the voice test every singer.
int LevelController::GetSongHighScore(int score, const std::string& songId) const {
    const bool isOfSinger = gameMode == GameMode::CharacterTest;
    const std::string key = isOfSinger ? CharacterConfig::Chosen().ScoreKey(songId) : eventId + songId;
    return std::max(score, PlayerSaveData::GetHighScore(gameMode, key));
}

// Older versions kept the best score of a week under its number, which changes. Without a catalogue this waits for the
// next start of the game.
void LevelController::ConvertHighScoreOldToNew() {
    if (PlayerSaveData::IsConvertHighScoreOldToNew() || weeksInfo.empty()) return;
    for (const WeekInfo& week : weeksInfo) {
        for (const GameMode mode : storyModes) {
            const int best = PlayerSaveData::GetHighScore(mode, Format("week-{0}", week.week));
            PlayerSaveData::SetHighScore(mode, "week-" + week.weekId, best);
        }
    }
    PlayerSaveData::SetConvertHighScoreOldToNew(true);
}

}  // namespace game
