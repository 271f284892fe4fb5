#pragma once

#include <optional>
#include <string>
#include <vector>

#include "content/songs/SongUrlCollection.h"
#include "core/GameMode.h"
#include "engine/draw/Sprite.h"

namespace game {

enum class SongUnlockType { ALL = 0, BY_ADS = 1, BY_COIN = 2, BY_EVENT = 3 };
enum class SongType { NORMAL = 0, ADS = 1 };  // ADS: it advertises a song elsewhere

// A song of the catalogue.
struct Song {
    static constexpr std::string_view TutorialId = "tutorial";
    static inline const std::vector<std::string> defaultUnlockSongIds = {"tutorial", "zoveder"};  // to swap characters

    // --- Its files
    std::string id;        // the key of its scores and unlocks, and the name of its stage
    std::string fileId;    // of its sounds and charts, when that is another one
    bool hasVocal = true;  // the voices are a sound of their own

    // --- What the player reads
    std::string songName;
    std::string singer;  // of the first song of a week: the name of that week

    // --- How it is played
    float speedMultipleEasy = 1, speedMultiple = 1, speedMultipleHard = 1, speedMultipleHell = 1;
    float startTime = 0, endTime = 0;  // the part that is played, in seconds; an end of 0 is that of the music
    bool isDataSwap = false;           // its charts have the sides swapped
    bool hasNoteUpMode = true;
    bool isFreePlayOnly = false;
    bool isSelectBackground = true;                     // the player may choose its stage for other songs
    bool isMappingNote = false, isConvertData = false;  // stand in catalogues, but change nothing
    int numCoinBonusEasy = -1, numCoinBonusNormal = -1, numCoinBonusHard = -1, numCoinBonusHell = -1;  // -1: not set
    std::string StartAnimationPrefabId;  // a template beside its stage

    // --- Its week. LevelController counts the weeks anew, see SongLists.h.
    int week = 1;
    std::string weekId;  // also the pack with the stages of the week
    Shared<Sprite> myCharacterIcon, opCharacterIcon;

    // --- How it comes to the player
    bool isIncludeInBuild = true;  // its stage is in assets/; it needs no download
    bool isFastFollow = false, isInstallTime = false;
    SongUrlCollection songUrlCollection;
    SongType songType = SongType::NORMAL;
    std::string songAdsUrl;
    SongUnlockType unlockType = SongUnlockType::BY_ADS;
    int numCoinUnlock = -1;  // -1: what songs cost
    bool unlock = false;     // open from the start
    bool IsOnline = false;   // costs `costAds` adverts in place of the usual number
    int costAds = 0;
    bool hasSongData = true;  // only logged
    std::string bfIconAssetUrl, opIconAssetUrl;

    std::string songNameUnicode, singerUnicode;  // as a search compares them; the song list fills them in

    // What the catalogue says where ArrangeSongs (SongLists.h) has written other weeks and prices.
    struct CatalogueValues {
        int week;
        SongUnlockType unlockType;
        int numCoinUnlock;
    };
    std::optional<CatalogueValues> catalogueValues;

    // With the texts for the search.
    static Song Create(std::string id, std::string fileId, std::string songName, std::string singer, bool unlock,
                       bool IsOnline, bool hasSongData, bool hasVocal);
    Shared<Song> WorkingCopy() const;  // for a play, which may change it: without prices and unlocks

    bool IsHeldBack() const;  // in the main catalogue: its week is there, but not out yet
    std::string GetAudioFileName() const { return fileId.empty() ? id : fileId; }
    std::string GetInstFileName() const;
    std::string GetVoicesFileName() const;
    std::string GetMapName() const;  // of its stage
    float GetSpeedMultiple(DifficultMode difficulty) const;
    int GetCoinBonus(DifficultMode difficulty) const;
    int GetCoinUnlockPrice() const;

    // Its stage came with the game, also when the catalogue says since that a corrected one is to be downloaded.
    bool IsInGame() const;

    // --- Its download, for the difficulty of the play
    DifficultMode gameDifficultMode() const;
    std::string AssetUrl() const;
    bool NeedToDownloadAsset() const { return NeedToDownloadAsset(gameDifficultMode()); }
    bool NeedToDownloadAsset(DifficultMode difficulty) const;
    std::string GetLocalAssetPath(DifficultMode difficulty) const;  // empty when it can have none
    bool IsAssetExpired() const;
    void ClearCachedAsset() const;

    // --- What the player has opened of it
    bool IsSwapCharacterUnlocked() const;
    void UnlockSwapCharacter() const;
    bool IsNoteUpUnlocked(GameMode mode) const;
    void UnlockNoteUp(GameMode mode) const;
    bool CanPlayNoteUp(GameMode mode) const { return hasNoteUpMode && IsNoteUpUnlocked(mode); }

    void LogInfo() const;
};

}  // namespace game
