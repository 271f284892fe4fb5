#pragma once

#include <vector>

#include "engine/interface/Text.h"
#include "engine/sound/AudioSource.h"
#include "menus/settings/LatencyScreen.h"

namespace game {

// The screen on which players tap whenever they hear a click. Meanwhile a note falls: it is on the height 0 when the
// device plays the click, and on the line when the player should hear it.
class SettingAdjustLatencyAudioController : public LatencyScreen {
public:
    Shared<AudioClip> clip;  // begins with the click
    Ref<AudioSource> audioSource;
    Ref<Object> noteTransform, defaultNoteTransform;  // the note, and where it starts
    Ref<Object> lineTransform;                        // stands for the chosen delay
    Ref<Object> lineTouchTransform;                   // where the note was at the last tap
    Ref<Text> offsetTimeTouchText, offsetTimeText;    // by how much that tap was late, and the chosen delay
    Ref<Object> startButton;                          // hidden while the note falls

    void OnClickButtonStart();
    void OnClickButtonTouchNote(float age);  // real seconds ago
    void InCreaseOffsetTime();
    void DecreaseOffsetTime();
    void OnClickButtonResetOffsetTime();  // to what the device usually needs
    void OnClickButtonDone();             // keeps the delay, and closes the screen

protected:
    void OnEnable() override;
    void OnFrame() override;

private:
    enum class AdjustState { PREPARING, PLAYING };

    void ResetAdjuster();
    void StartCycle(float time);
    void SetLatency(float milliseconds);
    float HeightAt(float time) const;  // of the note, in the cycle

    AdjustState state_ = AdjustState::PREPARING;
    float latencyOffset_ = 0;  // milliseconds, that are chosen now
    float cycleTime_ = 0;      // seconds since the note has started
    float timeToLine_ = 0;     // that it needs to the height 0
    bool soundPlayed_ = false;
    std::vector<float> tapOffsets_;  // milliseconds by which all taps were late
};

}  // namespace game
