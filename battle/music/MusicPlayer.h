#pragma once

#include "content/songs/Song.h"
#include "engine/objects/Event.h"
#include "engine/sound/AudioSource.h"

namespace game {

class MapData;

// Plays the song: the instruments and, if they are a sound of their own, the voices with them to the sample. Stages
// with a video replace it by a player that follows the video.
class MusicPlayer : public Component {
public:
    Event<> onLoadMusicCompleted;  // once for each load
    Event<> onLoadMusicError;

    // Takes the sounds of the stage or else the files of the song, some frames later. The second one plays just that
    // clip, and is ready at once.
    virtual void LoadSongAudio(Shared<Song> song, Ref<MapData> stage);
    virtual void LoadSongAudio(Shared<Song> song, Shared<AudioClip> clip);
    void Dispose();  // lets go of the sounds

    virtual void Play();  // goes on where it is; at the end, it stays there
    virtual void Pause();
    virtual float GetTime() const;  // seconds; runs evenly from frame to frame
    virtual void ChangeTime(float time);
    virtual float GetLength() const;  // 0 before it is loaded
    virtual void SetVolume(bool voice, float volume);
    virtual void ChangePlaybackSpeed(float speed);  // and the pitch with it
    virtual bool IsAudioReady() const;
    virtual void CheckLoadCompleted();  // raises the event if everything is there
    AudioSource* GetAudioSource() const { return musicSource.Get(); }

protected:
    void OnCreate() override;
    void BeginLoad(Shared<Song> played);  // ends everything that the last one began

    Ref<AudioSource> musicSource, voiceSource;
    Shared<Song> song;
    bool isLoadCompleted = false;

private:
    Routine WaitAndCheckLoadCompleted();
    Routine LoadAudioFromFile();
    void EndLoad();
    void MoveTo(double seconds);
};

}  // namespace game
