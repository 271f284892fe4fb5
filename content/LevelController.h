#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "content/songs/SongLists.h"
#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"
#include "engine/storage/Template.h"

namespace game {

struct ModeTraits;

// What the player has chosen: it travels from the menus into a play and back. Holds the catalogues, the songs of the
// current mode, and the scores of a run through several songs.
//
//     level.StartGame(GameMode::StoryMode, "", false);  // the first song of currentWeek
//     Scenes::Load(LevelController::GetSceneGameName());
//     …
//     level.AddScore(score);                            // after each song
//     if (level.IsClearWeek()) level.ClearWeek();
//     if (const auto song = level.NextSong()) …         // else the run is over: back to the menus
class LevelController : public Component {
public:
    static inline Ref<LevelController> ins;  // there from the first scene on

    // --- Catalogues
    Shared<SongData> songData;  // the main one
    Shared<SongData> songDataCharacterTest;
    Shared<SongData> songDataAds;
    Shared<SongData> eventSongData;  // of the current week event

    // --- Lists made from them
    SongList allSongs;  // in the order of the weeks, without those that are held back
    SongList listSong;  // what can be played in the current mode
    std::vector<WeekInfo> weeksInfo;
    std::vector<WeekRelationship> listWeekRelationships;  // one for each of them
    int weekBannerCount = 0;  // weeks that are only announced, behind the last one; the banners set it

    // --- The selection
    GameMode gameMode = GameMode::FreePlay;                   // set alone, it leaves listSong as it is; see SetGameMode
    GameMode gameModeChallenge = GameMode::FreePlay;          // how the current challenge is played
    DifficultMode chosenDifficulty = DifficultMode::normal;   // the player's, for all that has none of its own
    DifficultMode gameDifficultMode = DifficultMode::normal;  // of the current play, or of the last one
    std::map<std::string, NoteDirection> noteDirections;      // that the player has chosen, by the ids of the songs
    int currentSongId = 0;                                    // an index into listSong
    static constexpr int noWeek = -1;                         // the story opens where the player has got
    int currentWeek = 0;
    std::string eventId;            // of the current week event; else empty
    bool isTryWeek = false;         // the week is played without being unlocked
    bool isSwapCharacter = false;   // the player sings the opponent's part
    bool isSelectTapArea1 = true;   // where there are two tap areas, the first is the player's
    bool isSelectPlayer1 = true;    // where two people play, the lower one sings the player's part
    int currentCharacterIndex = 0;  // in the character test

    // --- Options of a single play
    Shared<AudioClip> customAudioClip;  // in place of the song's music; starting a song clears it, so set it afterwards
    bool isBotPlay = false;             // plays itself; no score counts
    bool isCustomSong = false;          // it has such options
    int startTimeCustom = 0, endTimeCustom = 0;  // seconds; below 1: those of the song

    // --- Scores of a run
    int currentScore = 0;
    int weekScore = 0;
    int weekScoreWeek = -1;  // the week that weekScore belongs to
    int numRevival = 0;      // in the current song

    bool needUpdateListSong = false;  // a stage changed the list: it is rebuilt outside of the play
    double timeStartLoadGame = 0;     // real time

    // --- The stage of the current week's first song, loaded ahead
    Shared<Template> mapPreload;
    std::string mapPreloadId;  // of that song
    void LoadMapData(bool playBackgroundMusic, std::function<void(bool)> onDone);

    // --- The mode, and what it allows
    void SetGameMode(GameMode mode);  // with the songs of that mode
    bool IsStoryMode() const;
    bool IsTryWeek() const { return isTryWeek; }
    bool IsDefaultEventID() const;
    bool CanShowRecommendAdjustLatencyAudioDialog() const;
    bool CanCustomMusicSong() const;
    bool CanShowListSongRecommend() const;
    bool IsIgnoreHealthChangeFromTool() const;
    bool HasGhostTappingItem() const;
    bool HasLuckyStarBoostItem() const;
    std::string GetSongIdKey(const std::string& songId) const;  // as older versions stored it
    static std::string GetSceneGameName();                      // the scene that plays the current mode
    static std::string GetSceneGameChallengeName();
    std::string GetSelectionScene() const;  // where the player chose it: that of the week event, or of the mode
    static std::string GetDifficultyText(DifficultMode difficulty);  // the end of the names of charts and stages
    std::string gameDifficultyText() const { return GetDifficultyText(gameDifficultMode); }

    // --- Starting a song
    // Selects a mode and a song of it, by its id; an unknown one is logged, and the first song taken. StartGame also
    // resets the scores.
    void StartGame(GameMode mode, std::string levelId, bool isTryWeek);
    void PrepareStartGame(GameMode mode, std::string levelId, bool isTryWeek);
    void ResetCustomSong();
    bool CountsForAchievements() const;  // the player sings the whole song, to its own music
    void EndSong() {}

    // --- Songs of the current mode; nothing where there is none
    Shared<Song> GetCurrentSong() const;
    Shared<Song> GetNextSong() const;
    Shared<Song> PreviousSong();
    Shared<Song> GetSong(std::string_view songId) const;
    Shared<Song> GetSongOfAnyMode(std::string_view songId) const;
    bool IsHeldBack(std::string_view songId) const;        // it is in the catalogue, but its week isn't out yet
    bool HasMusicOfItsOwn(const Song& song) const;         // else it is another stage for a song that is there already
    int GetCurrentSongIndex(std::string_view part) const;  // the first song whose id contains this; -1 if none does
    Shared<Song> GetSongByIndex(int index) const;          // goes round
    Shared<Song> SetRandomSong() const;                    // changes nothing
    SongList GetWeekSong(int week) const;
    SongList GetWeekSong(std::string_view weekId) const;
    SongList GetWeekSong(std::string_view weekId, GameMode mode) const;
    SongList GetWeekSong(int week, GameMode mode) const;
    SongList GetListSongRecommend(const Song& song) const;

    // Another song in the middle of a play.
    static void ChangeLevel(int index);
    static void NextLevel();
    static void ChangeLevelId(std::string_view songId);
    static void ChangeWeek(int week);

    // --- The lists. Whenever they change, the current song stays the same one if it is still there.
    void PrepareListSong(Shared<SongData> catalogue);
    void PrepareListSong();  // with the remote values of now
    void UpdateListSong();
    void UpdateSongDataAds(Shared<SongData> catalogue);
    void ChangeListSongWeek(std::string_view change);  // "weekId:song,song"; with "all" the whole list
    bool CanUpdateNeedSongInScene(std::string_view scene) const;
    void ClearAllCachedSongAssets();

    // --- Weeks, by their numbers. Of one that isn't there nothing is known, and nothing changes.
    void BuildWeekRelationships();
    std::vector<WeekInfo> GetWeekInfos() const;
    int GetMaxWeekLocal() const;
    int GetMaxWeek() const;
    int GetStoryWeek(int week) const;  // this one, or the last before it that can be cleared
    int GetWeekBannerIndex() const;
    std::vector<std::string> GetListWeekName() const;
    std::string GetWeekIdByWeek(int week) const;
    int GetWeekByWeekId(std::string_view weekId) const;
    static std::vector<int> GetNextWeeks(int week);
    static std::vector<int> GetNextWeeksCanUnlock(int week);
    static std::vector<std::string> GetNextWeeksId(int week);
    static std::vector<std::string> GetNextWeeksIdCanUnlock(int week);
    static int GetNextWeek(int week);  // the first of them; -1 and "" when there is none
    static int GetNextWeekCanUnlock(int week);
    static std::string GetNextWeekId(int week);
    static std::string GetNextWeekIdCanUnlock(int week);

    bool IsWeekUnlocked(GameMode mode, int week) const;  // the first one always is
    bool IsWeekCompleted(GameMode mode, int week) const;
    void UnlockWeek(int week, GameMode mode);
    void SetWeekUnlockStatus(GameMode mode, int week, int value);
    void SetWeekCompleteStatus(GameMode mode, int week, int value);
    int GetMaxWeekUnlocked(GameMode mode) const;
    static void UnlockToWeek(int week);
    void UnlockReachedWeeks();          // that the completed ones open
    static int GetCurrentWeekUnlock();  // how far an event has come; what locks a mode needs GetMaxWeekUnlocked
    static void SetCurrentWeekUnlock(int week);
    static void CheckAndUnlockNextWeek(int week);  // and goes on to its first song

    // --- Through a week, song by song
    Shared<Song> NextSong();        // at the end of a week, opens what follows it; nothing when the run is over
    Shared<Song> UnlockNextSong();  // opens both for free play, too, and leaves the selection: its play may be given up
    bool IsClearWeek() const;       // the current song is the last of its week in the story
    Shared<Song> ReplaySong();      // in the story, from the first song of the week
    int ClearWeek();                // completes it, unless it is only tried, and pays these coins
    int GetCoinBonusWhenClearWeek() const;
    bool CanUnlockSong() const;
    void KeepEventWeek();  // once its last song is won, the next week of the event is reached
    void EnterEventMode();
    void QuitEventMode();

    // --- Scores
    void AddScore(int score);
    int GetHighScore(int score, const std::string& songId) const;  // of the song, or of the run through the story
    int GetSongHighScore(int score, const std::string& songId) const;
    void ConvertHighScoreOldToNew();

protected:
    void OnCreate() override;

private:
    void HandOverCatalogues(LevelController& other) const;
    void ApplyDefaultDifficulty();
    const ModeTraits& PlayedMode() const;
    void ResetScores();

    Shared<Song> SongAt(int index) const;
    Shared<Song> GoTo(int index);  // the selection stays where it is when there is no such song
    int FindSong(std::string_view songId) const;
    bool HasSongsHeldBack() const;
    void ReplaceListSong(SongList songs);

    using WeekIds = std::vector<std::string> WeekRelationship::*;
    std::vector<int> FollowingWeeks(int week, WeekIds which) const;
    std::vector<std::string> FollowingWeeksId(int week, WeekIds which) const;

    Routine PreloadMap(Shared<Song> song, bool playBackgroundMusic, std::function<void(bool)> onDone);
    void PlayStageMusic() const;

    GameMode listedMode_ = GameMode::FreePlay;  // whose songs are in listSong
    DifficultMode defaultDifficulty_ = DifficultMode::normal;
    Routine preload_;
};

}  // namespace game
