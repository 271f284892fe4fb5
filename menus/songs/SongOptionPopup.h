#pragma once

#include "engine/interface/Image.h"
#include "menus/songs/FreePlayStart.h"
#include "menus/songs/SelectMode.h"
#include "menus/songs/SongPart.h"

namespace game {

// How a song is played this once: as whom, in which direction, how hard, which part of it, or only watched. The first
// play that isn't the usual one costs an advert; from then on the options of the song are open.
class SongOptionPopup : public Component {
public:
    static inline Ref<SongOptionPopup> ins;  // in scenes that have one

    void Show(Shared<Song> song, GameMode gameMode);  // in which it is played
    void Hide();

    // --- What its buttons call
    void OnSelectCharacter1();
    void OnSelectCharacter2();
    void OnSelectNoteDown();
    void OnSelectNoteUp();
    void OnSelectBotPlay();
    void OnStartEndTimeValueChanged();
    void OnResetAll();
    void Play();
    void PlayWithAds();
    void OpenStoryMode();  // with the week of the song

    // --- What it is made of
    Ref<Object> container;  // all that is seen; the popup itself stays active
    Ref<Text> songName;
    Ref<Image> character1Enable, character1Disable, character2Enable, character2Disable;  // chosen or not
    Shared<Sprite> noIcon;                                                                // of a song without one
    Ref<Object> noteDirection;  // only for songs that have both
    Ref<Object> noteUpEnable, noteDownEnable;
    Ref<SelectMode> selectMode;
    Ref<SongPart> songPart;
    Ref<TextInput> startTime, endTime;
    Ref<Object> botPlayEnable;
    Ref<Object> buttonPlay, buttonPlayByAds;  // one of the two
    Ref<Text> guideText;                      // what the advert is for
    Ref<Object> buttonStory;                  // not for songs of free play only

protected:
    void OnCreate() override { ins = this; }

private:
    void SetupForSong();
    void Choose(bool PlayOptions::* option, bool value);
    void Refresh();
    bool HasCustomOptions() const;
    PlayOptions Options() const;

    Shared<Song> song_;
    GameMode gameMode_ = GameMode::FreePlay;
    PlayOptions chosen_;  // without what stands in the fields
};

}  // namespace game
