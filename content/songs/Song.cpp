#include "content/songs/Song.h"

#include <algorithm>

#include "content/LevelController.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"
#include "core/GameConstants.h"
#include "core/storage/SetAndSave.h"
#include "core/text/StringUtil.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"
#include "engine/storage/Template.h"

namespace game {
namespace {

template <class T>
T ForDifficulty(DifficultMode difficulty, T easy, T normal, T hard, T hell) {
    switch (difficulty) {
        case DifficultMode::easy:
            return easy;
        case DifficultMode::hard:
            return hard;
        case DifficultMode::hell:
            return hell;
        default:
            return normal;
    }
}

std::string SwapCharacterKey(const Song& song) { return "IsUnlockChar2" + song.id; }

std::string NoteUpKey(const Song& song, GameMode mode) {
    const std::string prefix = mode == GameMode::FreePlay ? "" : std::string(EnumName(mode)) + "-";
    return prefix + "unlock-note_up-" + song.id;
}

}  // namespace

Song Song::Create(std::string id, std::string fileId, std::string songName, std::string singer, bool unlock,
                  bool IsOnline, bool hasSongData, bool hasVocal) {
    Song song;
    song.songNameUnicode = StringUtil::RemoveVietnameseDiacritics(songName);
    song.singerUnicode = StringUtil::RemoveVietnameseDiacritics(singer);
    song.id = std::move(id);
    song.fileId = std::move(fileId);
    song.songName = std::move(songName);
    song.singer = std::move(singer);
    song.unlock = unlock;
    song.IsOnline = IsOnline;
    song.hasSongData = hasSongData;
    song.hasVocal = hasVocal;
    return song;
}

bool Song::IsHeldBack() const { return week > GameConstants::MAX_WEEKS_IN_GAME; }

Shared<Song> Song::WorkingCopy() const {
    return std::make_shared<Song>(Song{.id = id,
                                       .fileId = fileId,
                                       .hasVocal = hasVocal,
                                       .songName = songName,
                                       .singer = singer,
                                       .speedMultipleEasy = speedMultipleEasy,
                                       .speedMultiple = speedMultiple,
                                       .speedMultipleHard = speedMultipleHard,
                                       .speedMultipleHell = speedMultipleHell,
                                       .startTime = startTime,
                                       .endTime = endTime,
                                       .isDataSwap = isDataSwap,
                                       .hasNoteUpMode = hasNoteUpMode,
                                       .isFreePlayOnly = isFreePlayOnly,
                                       .isSelectBackground = isSelectBackground,
                                       .isMappingNote = isMappingNote,
                                       .week = week,
                                       .weekId = weekId,
                                       .myCharacterIcon = myCharacterIcon,
                                       .opCharacterIcon = opCharacterIcon,
                                       .isIncludeInBuild = isIncludeInBuild,
                                       .isFastFollow = isFastFollow,
                                       .isInstallTime = isInstallTime,
                                       .songUrlCollection = songUrlCollection,
                                       .songType = songType});
}

std::string Song::GetInstFileName() const { return GetAudioFileName() + (hasVocal ? "_Inst" : ""); }
std::string Song::GetVoicesFileName() const { return GetAudioFileName() + (hasVocal ? "_Voices" : ""); }
std::string Song::GetMapName() const { return id + LevelController::GetDifficultyText(gameDifficultMode()); }

float Song::GetSpeedMultiple(DifficultMode difficulty) const {
    return ForDifficulty(difficulty, speedMultipleEasy, speedMultiple, speedMultipleHard, speedMultipleHell);
}

int Song::GetCoinBonus(DifficultMode difficulty) const {
    return ForDifficulty(difficulty, numCoinBonusEasy, numCoinBonusNormal, numCoinBonusHard, numCoinBonusHell);
}

int Song::GetCoinUnlockPrice() const {
    return std::max(numCoinUnlock == -1 ? GameConstants::SONG_UNLOCK_COIN_BASE : numCoinUnlock, 0);
}

bool Song::IsInGame() const {
    return isIncludeInBuild || (Files::IsPlainName(id) && Resources::Exists<Template>("maps/" + id));
}

DifficultMode Song::gameDifficultMode() const {
    return LevelController::ins ? LevelController::ins->gameDifficultMode : DifficultMode::normal;
}

std::string Song::AssetUrl() const { return songUrlCollection.GetAssetUrl(gameDifficultMode()); }

bool Song::NeedToDownloadAsset(DifficultMode difficulty) const {
    return !isIncludeInBuild && !songUrlCollection.GetAssetUrl(difficulty).empty() &&
           !GetLocalAssetPath(difficulty).empty();
}

std::string Song::GetLocalAssetPath(DifficultMode difficulty) const {
    return songUrlCollection.GetLocalPath(id, difficulty);
}

bool Song::IsAssetExpired() const { return ServiceRegistry::Instance().UserDataStorage().IsSongAssetExpired(id); }

void Song::ClearCachedAsset() const {
    songUrlCollection.DeleteLocalFiles(id);
    ServiceRegistry::Instance().UserDataStorage().ClearSongAssetTime(id);
}

bool Song::IsSwapCharacterUnlocked() const {
    return GameConstants::LOCK_SWAP_CHARACTER < 1 || Preferences::GetInt(SwapCharacterKey(*this)) > 0 ||
           std::ranges::count(defaultUnlockSongIds, id) > 0;
}

void Song::UnlockSwapCharacter() const { SetAndSave(SwapCharacterKey(*this), 1); }

bool Song::IsNoteUpUnlocked(GameMode mode) const {
    return GameConstants::LOCK_NOTE_UP_SONGS < 1 || Preferences::GetInt(NoteUpKey(*this, mode)) > 0;
}

void Song::UnlockNoteUp(GameMode mode) const { SetAndSave(NoteUpKey(*this, mode), 1); }

void Song::LogInfo() const {
    Log::Info(
        "id :: {0} - fileID :: {1} - songName :: {2} - singer :: {3} - unlock :: {4} - isOnline :: {5} - "
        "hasSongData :: {6}",
        id, fileId, songName, singer, unlock, IsOnline, hasSongData);
}

DESCRIBE_ENUM(SongUnlockType, MEMBERS(ALL, BY_ADS, BY_COIN, BY_EVENT))
DESCRIBE_ENUM(SongType, MEMBERS(NORMAL, ADS))
DESCRIBE(Song,
         FIELDS(id, fileId, hasVocal, songName, singer, speedMultipleEasy, speedMultiple, speedMultipleHard,
                speedMultipleHell, startTime, endTime, isDataSwap, hasNoteUpMode, isFreePlayOnly, isSelectBackground,
                isMappingNote, isConvertData, numCoinBonusEasy, numCoinBonusNormal, numCoinBonusHard, numCoinBonusHell,
                StartAnimationPrefabId, week, weekId, myCharacterIcon, opCharacterIcon, isIncludeInBuild, isFastFollow,
                isInstallTime, songUrlCollection, songType, songAdsUrl, unlockType, numCoinUnlock, unlock, IsOnline,
                costAds, hasSongData, bfIconAssetUrl, opIconAssetUrl, songNameUnicode, singerUnicode))

}  // namespace game
