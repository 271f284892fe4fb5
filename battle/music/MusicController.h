#pragma once

#include <string_view>

#include "battle/charts/LevelData.h"
#include "battle/music/BPMTick.h"
#include "battle/music/MusicPlayer.h"

namespace game {

class GameController;
class MapData;

// The clock of a play: all that happens in a song follows the position of its music. Hands out the notes in their
// order, and tells of the beats.
class MusicController : public BPMTick {
public:
    Ref<GameController> gameController;
    Ref<MusicPlayer> musicPlayer;  // that of the scene, unless the stage has a video
    Ref<LevelData> levelData;      // the notes that are played,
    Ref<LevelData> voiceData;      // and those that are sung, if the characters have voices
    Shared<Song> currentSong;      // a copy; its startTime and endTime are those of this play
    int currentNoteIndex = 0;      // the next note

    // --- Before the play, in this order
    virtual void Init(Shared<Song> song, GameController& controller);
    virtual void LoadMusic(Shared<Song> song);
    void Dispose();

    // --- The clock, in seconds of the music
    virtual float GetCurrentTimePlay() const { return musicPlayer->GetTime(); }
    virtual void SetTimePlayMusic(float time);
    virtual void PlayMusic() { musicPlayer->Play(); }
    virtual void PauseMusic();
    virtual float GetTotalTimePlay() const { return totalTimePlay; }
    float GetEndTime() const;     // of the part that is played; 0 until the music is there
    float ChosenShare() const;    // of the song, if only a part of it is sung, or to the player's own music; else 1
    virtual bool CheckEndSong();  // pauses the music when it is over
    void ChangeBPM(int tempo);    // until the chart changes it

    // --- The notes. A time that equals that of a note includes it.
    virtual BoxBaseData* GetNextNote(float time);        // one that is due; null when there is none
    virtual void SkipNoteToTime(float time);             // as if they had been handed out
    virtual void DebugSeekNoteToTime(float time);        // goes back, too
    BoxBaseData* GetNoteByTime(float time, int side);    // the first after it: 0 of any side, 1 opponent, 2 player
    BoxBaseData* GetNextNoteSwap(float time, int side);  // the first of the other side after that one
    // How many of a tag are on the way at most, for a pool: of those that start within so many seconds.
    enum class NoteLength { Any = -1, Short = 0, Long = 1 };
    int GetMaxNoteByTag(std::string_view tag, NoteLength length, float window) const;

    // --- The beat
    void AddTick(MapData& stage);  // what moves on it follows the beat
    void RemoveTick(MapData& stage);

    // --- What the controller of the play may do
    virtual bool CanStartGame() const { return canStartGame; }  // the music is loaded
    virtual void SetCanStartGame(bool can) { canStartGame = can; }
    virtual bool CanGenerateNextNote() const { return canGenerateNextNote; }
    virtual void SetCanGenerateNextNote(bool can) { canGenerateNextNote = can; }
    virtual bool IsOnlineSong() const { return false; }
    virtual int GetGameStarByNotePass(int notesPassed) const;  // 0 to 3, by the time that has passed

protected:
    void OnFrame() override;
    virtual void resetData();
    virtual void LoadLevelData(Shared<Song> song);
    virtual void ApplyCustomTimeRange(const Song& song);
    virtual void ChooseMusicPlayer();  // one that follows the video of the stage, if it has one
    virtual void HandleLoadMusicCompleted();
    void HandleLoadMusicError();

    bool canStartGame = false, canGenerateNextNote = false;
    float totalTimePlay = 0;
    int musicBeatIndex = 0;  // the next beat of the music,
    int levelBeatIndex = 0;  // and the last one without it

private:
    // Also while the player's own music is heard.
    float LengthOfSong() const;
    void LoadVoices(MapData& stage);
    void TickWithoutSong();  // in time with the music that is heard before and after the song, if there is any
    void FollowTempo(float time);
    void SingDueNotes(float time);
    void SingVoiceNote(BoxBaseData& note);

    LevelData::Tempo chartTempo;  // of now
};

}  // namespace game
