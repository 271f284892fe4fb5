#include "content/LevelController.h"

#include <algorithm>
#include <set>

#include "content/GameStatic.h"
#include "content/ModeTraits.h"
#include "content/UpperRooms.h"
#include "core/CommonUtils.h"
#include "core/GameConstants.h"
#include "core/remote/RemoteConfig.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/Scenes.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "media/AudioManager2.h"

// The way through weeks and their scores stands in LevelControllerWeeks.cpp.

namespace game {
namespace {

// For the list of songs, which tells the player of them, once: the next start knows those of an earlier download.
void RememberNewSongs(const SongList& last, const SongList& next) {
    const std::vector<std::string> extra = GameStatic::getListSongsExtra();
    std::set<std::string_view> known(extra.begin(), extra.end());
    for (const Shared<Song>& song : last) known.insert(song->id);
    for (const Shared<Song>& song : next) {
        if (known.insert(song->id).second) GameStatic::addSongExtra(song->id);
    }
    Preferences::Save();
}

}  // namespace

void LevelController::OnCreate() {
    if (ins) {
        HandOverCatalogues(*ins);
        return object().Destroy();
    }
    ins = this;
    object().KeepAcrossScenes();
    songDataCharacterTest = Resources::Load<SongData>("SongDataCharacterTest");
    if (const auto adverts = Resources::Load<SongData>("SongDataAds")) UpdateSongDataAds(adverts);
    PrepareListSong();
    ConvertHighScoreOldToNew();
    ApplyDefaultDifficulty();
    gameDifficultMode = chosenDifficulty;
    if (!RemoteConfig::ins) return;
    RemoteConfig::ins->onRemoteConfigLoad.Add(*this, [this] {
        PrepareListSong();
        ApplyDefaultDifficulty();
    });
}

// A later scene brings its event, and maybe what the first one lacked.
void LevelController::HandOverCatalogues(LevelController& other) const {
    if (eventSongData) other.eventSongData = eventSongData;
    if (!other.songDataAds && songDataAds) other.UpdateSongDataAds(songDataAds);
    if (!other.songData && songData) other.PrepareListSong(songData);
}

// The remote value may come late. What the player has chosen stays, and who plays has chosen. The difficulty of a play
// is never touched: its stage may be on the way, or the next song of its week.
void LevelController::ApplyDefaultDifficulty() {
    if (chosenDifficulty != defaultDifficulty_ || Scenes::Find<IRunningGame>()) return;
    chosenDifficulty = defaultDifficulty_ = static_cast<DifficultMode>(
        std::clamp(GameConstants::DEFAULT_DIFFICULTY, 0, static_cast<int>(DifficultMode::hell)));
}

// --- The mode, and what it allows

void LevelController::SetGameMode(GameMode mode) {
    gameMode = mode;
    if (listedMode_ != mode) UpdateListSong();
}

// A challenge is played in another mode.
const ModeTraits& LevelController::PlayedMode() const {
    return TraitsOf(gameMode == GameMode::Challenge ? gameModeChallenge : gameMode);
}

bool LevelController::IsStoryMode() const { return TraitsOf(gameMode).isStory; }
bool LevelController::IsDefaultEventID() const { return eventId.empty() || eventId == "note-up"; }
bool LevelController::CanShowRecommendAdjustLatencyAudioDialog() const {
    return TraitsOf(gameMode).allowsLatencyDialog;
}
bool LevelController::CanCustomMusicSong() const { return TraitsOf(gameMode).allowsCustomMusic; }
bool LevelController::CanShowListSongRecommend() const { return TraitsOf(gameMode).allowsRecommendations; }
bool LevelController::IsIgnoreHealthChangeFromTool() const { return !PlayedMode().allowsHealthEvents; }
bool LevelController::HasGhostTappingItem() const { return PlayedMode().allowsGhostTapping; }
bool LevelController::HasLuckyStarBoostItem() const {
    return PlayedMode().allowsLuckyStar && RemoteConfig::GetRemoteInt("OLSBT", 1) >= 1;
}

std::string LevelController::GetSongIdKey(const std::string& songId) const {
    if (gameMode == GameMode::FreePlayShottingGame) return GameStatic::MakeKeyForShottingGameMode(songId);
    if (gameMode == GameMode::SkylaneFreePlay) return GameStatic::MakeKeyForSkylaneMode(songId);
    return songId;
}

std::string LevelController::GetSceneGameName() {
    const auto scene = TraitsOf(ins->gameMode).scene;
    return scene ? sceneNames().*scene : GetSceneGameChallengeName();
}

std::string LevelController::GetSceneGameChallengeName() {
    if (const auto scene = TraitsOf(ins->gameModeChallenge).challengeScene) return sceneNames().*scene;
    Log::Error("No scene plays a challenge in the mode {0}", EnumName(ins->gameModeChallenge));
    return sceneNames().SCENE_GAME_CHALLENGE;
}

std::string LevelController::GetSelectionScene() const {
    return !IsDefaultEventID() && Scenes::Exists(eventId) ? eventId : sceneNames().*TraitsOf(gameMode).selection;
}

// The highest difficulty is played on the stage and the chart of the one below.
std::string LevelController::GetDifficultyText(DifficultMode difficulty) {
    return CommonUtils::DifficultySuffix(difficulty == DifficultMode::hell ? DifficultMode::hard : difficulty);
}

// --- Starting a song

void LevelController::StartGame(GameMode mode, std::string levelId, bool tryWeek) {
    constexpr std::string_view copied = "(Clone)";
    for (auto at = levelId.find(copied); at != std::string::npos; at = levelId.find(copied)) {
        levelId.erase(at, copied.size());
    }
    PrepareStartGame(mode, std::move(levelId), tryWeek);
    ResetScores();
}

void LevelController::PrepareStartGame(GameMode mode, std::string levelId, bool tryWeek) {
    isTryWeek = tryWeek;
    numRevival = 0;
    customAudioClip = nullptr;
    SetGameMode(mode);
    if (IsStoryMode() || mode == GameMode::EventMode) {
        isSwapCharacter = false;
        const SongList week = GetWeekSong(currentWeek);
        if (levelId.empty() && !week.empty()) levelId = week.front()->id;
    }
    const int index = FindSong(levelId);
    if (index < 0) Log::Error("Can not find level id {0}", levelId);
    currentSongId = std::max(index, 0);
    if (mode == GameMode::FreePlay || IsStoryMode()) GoTo(currentSongId);
}

void LevelController::ResetCustomSong() {
    customAudioClip = nullptr;
    isBotPlay = false;
    startTimeCustom = 0;
    endTimeCustom = 0;
    isCustomSong = false;
}

bool LevelController::CountsForAchievements() const {
    return !isBotPlay && !customAudioClip && startTimeCustom <= 0 && endTimeCustom <= 0;
}

// --- Songs of the current mode

Shared<Song> LevelController::GetCurrentSong() const { return SongAt(currentSongId); }
Shared<Song> LevelController::GetNextSong() const { return SongAt(currentSongId + 1); }

Shared<Song> LevelController::PreviousSong() {
    numRevival = 0;
    return GoTo(currentSongId - 1);
}

Shared<Song> LevelController::GetSong(std::string_view songId) const {
    return SongAt(IndexOfSong(listSong, songId, &Song::id));
}

Shared<Song> LevelController::GetSongOfAnyMode(std::string_view songId) const {
    const int index = IndexOfSong(allSongs, songId, &Song::id);
    return index < 0 ? nullptr : allSongs[static_cast<std::size_t>(index)];
}

bool LevelController::IsHeldBack(std::string_view songId) const {
    return songData && !GetSongOfAnyMode(songId) && std::ranges::count(songData->listSong, songId, &Song::id) > 0;
}

bool LevelController::HasMusicOfItsOwn(const Song& song) const {
    return song.fileId == song.id || !GetSongOfAnyMode(song.fileId);
}

int LevelController::GetCurrentSongIndex(std::string_view part) const {
    return IndexOfSong(listSong, true, [&](const Shared<Song>& song) { return song->id.find(part) != song->id.npos; });
}

Shared<Song> LevelController::GetSongByIndex(int index) const {
    const int count = static_cast<int>(listSong.size());
    return count == 0 ? nullptr : SongAt((index % count + count) % count);
}

Shared<Song> LevelController::SetRandomSong() const {
    return SongAt(Random::Range(0, static_cast<int>(listSong.size())));
}

Shared<Song> LevelController::SongAt(int index) const {
    return index >= 0 && index < std::ssize(listSong) ? listSong[static_cast<std::size_t>(index)] : nullptr;
}

// The week goes with the song: it is the one that will be completed and paid for.
Shared<Song> LevelController::GoTo(int index) {
    const Shared<Song> song = SongAt(index);
    if (!song) return nullptr;
    currentSongId = index;
    currentWeek = song->week;
    return song;
}

// In an event, the same song can be part of several weeks.
int LevelController::FindSong(std::string_view songId) const {
    return IndexOfSong(listSong, true, [&](const Shared<Song>& song) {
        return song->id == songId && (gameMode != GameMode::EventMode || song->week == currentWeek);
    });
}

SongList LevelController::GetWeekSong(int week) const {
    return SongsWhere(listSong, [&](const Song& song) { return song.week == week; });
}
SongList LevelController::GetWeekSong(std::string_view weekId) const {
    return SongsWhere(listSong, [&](const Song& song) { return song.weekId == weekId; });
}
SongList LevelController::GetWeekSong(std::string_view weekId, GameMode) const { return GetWeekSong(weekId); }
SongList LevelController::GetWeekSong(int week, GameMode mode) const {
    const bool needsVocal = TraitsOf(mode).needsVocal;
    return SongsWhere(listSong, [&](const Song& song) { return song.week == week && (song.hasVocal || !needsVocal); });
}

SongList LevelController::GetListSongRecommend(const Song& song) const {
    return songData ? RecommendSongs(song, listSong, *songData) : SongList();
}

// --- Another song in the middle of a play

void LevelController::ChangeLevel(int index) {
    if (!ins->GoTo(index)) return Log::Error("The list has no song {0}", index);
    if (auto game = Scenes::Find<IRunningGame>()) game->ReloadScene();
}

void LevelController::NextLevel() { ChangeLevel(ins->currentSongId + 1); }

void LevelController::ChangeLevelId(std::string_view songId) {
    const int index = IndexOfSong(ins->listSong, songId, &Song::id);
    if (index >= 0) return ChangeLevel(index);
    Log::Error("Can not find level id {0}", songId);
    ins->GoTo(0);
}

void LevelController::ChangeWeek(int week) { ChangeLevel(IndexOfSong(ins->listSong, week, &Song::week)); }

// --- The lists

void LevelController::PrepareListSong(Shared<SongData> catalogue) {
    const bool isNewer = std::exchange(songData, std::move(catalogue)) != nullptr;
    const SongList last = allSongs;
    PrepareListSong();
    if (isNewer) RememberNewSongs(last, allSongs);
}

// May run at any time, also while a song is played: remote values and newer catalogues come when they come. So the
// current song and its week are found again, whatever their numbers are now.
void LevelController::PrepareListSong() {
    const std::string weekId = GetWeekIdByWeek(currentWeek);
    const Shared<Song> song = GetCurrentSong();
    const bool isWeekOfScore = song && song->week == weekScoreWeek;

    if (songData) {
        allSongs = SongsWhere(ArrangeSongs(songData->Songs()), [&](const Song& each) {
            return !each.IsHeldBack() || (song && each.id == song->id);  // nobody is stopped in the middle of one
        });
    }
    UpdateListSong();
    BuildWeekRelationships();
    UnlockReachedWeeks();

    if (gameMode != GameMode::EventMode && !weekId.empty()) currentWeek = GetWeekByWeekId(weekId);
    const Shared<Song> songNow = GetCurrentSong();
    weekScoreWeek = isWeekOfScore && songNow && songNow->id == song->id ? songNow->week : -1;
}

void LevelController::UpdateListSong() {
    listedMode_ = gameMode;
    const ModeTraits& mode = TraitsOf(gameMode);
    if (mode.catalogue) {
        const Shared<SongData>& catalogue = this->*mode.catalogue;
        const SongList songs = catalogue ? catalogue->Songs() : SongList();
        const bool isEvent = gameMode == GameMode::EventMode;  // which has weeks of its own
        return ReplaceListSong(SongsWhere(songs, [&](const Song& song) { return isEvent || !IsHeldBack(song.id); }));
    }
    ReplaceListSong(SongsWhere(allSongs, [&](const Song& song) { return mode.Plays(song); }));
}

void LevelController::ReplaceListSong(SongList songs) {
    const Shared<Song> current = GetCurrentSong();
    listSong = std::move(songs);
    if (!current) return;
    const int index = FindSong(current->id);
    currentSongId =
        index >= 0 ? index : std::clamp(currentSongId, 0, std::max(0, static_cast<int>(listSong.size()) - 1));
}

void LevelController::ChangeListSongWeek(std::string_view change) {
    const std::vector<std::string> parts = Split(change, ':');
    if (parts.size() != 2) return Log::Error("\"{0}\" is no week with its songs", change);
    const std::string& weekId = parts[0];
    SongList songs;
    for (const std::string& id : Split(parts[1], ',')) {
        const int index = IndexOfSong(allSongs, id, &Song::id);
        if (index >= 0) songs.push_back(allSongs[static_cast<std::size_t>(index)]);
    }
    if (weekId == "all") return ReplaceListSong(std::move(songs));

    const int place = IndexOfSong(listSong, weekId, &Song::weekId);
    if (place < 0) return Log::Error("No song of the list is in the week that \"{0}\" changes", change);
    SongList changed = SongsWhere(listSong, [&](const Song& song) { return song.weekId != weekId; });
    changed.insert(changed.begin() + place, songs.begin(), songs.end());
    ReplaceListSong(std::move(changed));
}

bool LevelController::CanUpdateNeedSongInScene(std::string_view scene) const {
    const SceneNames& names = sceneNames();
    return needUpdateListSong && scene != names.SCENE_GAME && scene != names.SCENE_GAME_NOTE_UP &&
           scene != names.SCENE_GAME_RESULT;
}

void LevelController::UpdateSongDataAds(Shared<SongData> catalogue) {
    songDataAds = std::move(catalogue);
    for (Song& song : songDataAds->listSong) song.songType = SongType::ADS;
}

void LevelController::ClearAllCachedSongAssets() {
    for (const auto& catalogue : {songData, songDataAds}) {
        if (catalogue) catalogue->ClearAllSongAssets();
    }
}

// --- The stage that is loaded ahead

void LevelController::LoadMapData(bool playBackgroundMusic, std::function<void(bool)> onDone) {
    if (!onDone) onDone = [](bool) {};
    const SongList week = GetWeekSong(currentWeek);
    if (week.empty()) return onDone(true);
    if (mapPreload && mapPreloadId == week.front()->id) {
        if (playBackgroundMusic) PlayStageMusic();
        return onDone(true);
    }
    StopRoutine(preload_);
    mapPreload = nullptr;
    mapPreloadId.clear();
    preload_ = StartRoutine(PreloadMap(week.front(), playBackgroundMusic, std::move(onDone)));
}

Routine LevelController::PreloadMap(Shared<Song> song, bool playBackgroundMusic, std::function<void(bool)> onDone) {
    co_yield Seconds(1);  // the player may be on the way to another week
    if (!song->isIncludeInBuild) co_return onDone(false);
    const auto load = Resources::LoadInBackground<Template>("maps/" + song->id);
    co_yield load;
    if (!load->Result()) co_return onDone(false);
    mapPreload = load->Result();
    mapPreloadId = song->id;
    if (playBackgroundMusic) PlayStageMusic();
    onDone(true);
}

// Only for the player who still looks at the weeks.
void LevelController::PlayStageMusic() const {
    const auto stage = mapPreload->Root().Get<IStageMusic>();
    if (stage && stage->MusicInst() && Scenes::Find<IWeekSelect>()) {
        AudioManager2::Instance().PlayBGMusicTemp(stage->MusicInst(), true);
    }
}

DESCRIBE(LevelController, BASE(Component) FIELDS(songData, songDataAds, eventSongData, gameMode))

}  // namespace game
