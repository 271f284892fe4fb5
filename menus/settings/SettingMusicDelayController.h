#pragma once

#include <vector>

#include "battle/charts/LevelData.h"
#include "battle/music/MusicPlayer.h"
#include "engine/interface/ScrollArea.h"
#include "engine/interface/Slider.h"
#include "engine/interface/Text.h"
#include "menus/settings/LatencyScreen.h"

namespace game {

class MusicNoteUI;

// The screen on which players tap to a song. Its notes fall along a line in time; each is on the line when the player
// should hear it, so that it can be seen whether the chosen delay is right.
class SettingMusicDelayController : public LatencyScreen {
public:
    // --- The song
    Ref<LevelData> levelData;
    Ref<MusicPlayer> musicPlayer;

    // --- The line
    Ref<ScrollArea> listNoteScrollRect;  // through which a part of it is seen
    Ref<Object> listNoteViewPortRect;    // how much that is
    Ref<Object> listNoteContainer;       // moves with the song
    Ref<Object> timeLineRect;
    Ref<MusicNoteUI> musicNoteUIPrefab;  // copied for each note, and
    Ref<Object> dotObjectPrefab;         // for the start of the song
    Ref<Object> defaultNotePosition;     // the height at which notes wait
    float timeLineSpeed = 150;           // units a second, in which it moves and notes fall

    // --- What the player does and sees
    Ref<Object> btnStart, btnTouch, btnSave;
    Ref<Text> offsetText;  // what the taps say
    Ref<Slider> offsetTimeSlider;
    Ref<Text> currentOffsetTimeSliderText, minOffsetTimeSliderText, maxOffsetTimeSliderText;

    void StartChecking();
    void HandleTouchInput(float age);  // real seconds ago
    void OnReplay();
    void ApplyOffsetTimeToSlider();  // takes over what the taps say
    void OnOffsetTimeSliderChanged(float milliseconds);
    void SaveOffsetTime();
    void OnClose();

    // --- For its notes
    float GetMusicTime() const;  // seconds
    float offsetTime = 0;        // milliseconds: the chosen delay
    float timeMoving = 0;        // seconds that a note falls

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    enum class CheckState { PREPARING, PLAYING, PAUSE };

    Routine LoadCheckSong();
    void OnCheckMusicLoaded();
    void OnCheckMusicLoadFailed();
    void BuildTimeline();
    void PlaceNote(MusicNoteUI& note, int id, float time) const;
    void PutNotesBack();
    void MatchTaps();
    void ShowOffset();
    float AverageOffset() const;
    void FinishCheck();
    void ShowSave();

    CheckState state_ = CheckState::PREPARING;
    bool isLoaded_ = false;
    std::vector<Ref<MusicNoteUI>> noteMarkers_;
    std::vector<float> taps_;        // seconds of the song
    std::vector<float> tapOffsets_;  // milliseconds by which those that belong to a note came after it
};

}  // namespace game
