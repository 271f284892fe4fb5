#include "menus/settings/SettingAdjustLatencyAudioController.h"

#include <algorithm>
#include <cmath>

#include "battle/rules/NoteTiming.h"
#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "engine/base/Format.h"
#include "engine/objects/Describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "menus/settings/TapDelay.h"

namespace game {
namespace {

constexpr float speed = 350;  // units a second
constexpr float cycle = 2;    // seconds from one note to the next
constexpr float outOfSight = 9999;

float HeightOf(float milliseconds) { return -milliseconds * speed / 1000; }
float MillisecondsAt(float height) { return -height * 1000 / speed; }

int InSteps(float milliseconds) {
    const auto step = static_cast<float>(GameConstants::LATENCY_STEP_MS);
    return static_cast<int>(std::nearbyint(milliseconds / step) * step);  // halves to the even neighbour
}

}  // namespace

void SettingAdjustLatencyAudioController::OnEnable() {
    LatencyScreen::OnEnable();
    ResetAdjuster();
    OnClickButtonStart();
}

void SettingAdjustLatencyAudioController::ResetAdjuster() {
    state_ = AdjustState::PREPARING;
    timeToLine_ = defaultNoteTransform->position.y / speed;
    StartCycle(0);
    tapOffsets_.clear();
    lineTouchTransform->position.y = outOfSight;
    SetLatency(SettingController::GetTimeNoteDelay(SettingController::CurrentAudioOutputDeviceSelected));
}

void SettingAdjustLatencyAudioController::StartCycle(float time) {
    cycleTime_ = time;
    soundPlayed_ = false;
    noteTransform->position.y = HeightAt(cycleTime_);
}

void SettingAdjustLatencyAudioController::OnClickButtonStart() {
    startButton->SetActive(false);
    state_ = AdjustState::PLAYING;
}

// The click starts in the frame that is nearest to its moment.
void SettingAdjustLatencyAudioController::OnFrame() {
    if (state_ != AdjustState::PLAYING) return;
    cycleTime_ += Time::RealDelta();
    if (cycleTime_ >= cycle) StartCycle(cycleTime_ - cycle);  // so that the clicks keep their beat
    noteTransform->position.y = HeightAt(cycleTime_);
    const float soundLead = NoteTiming::Delay(0) + Sound::Delay();
    if (soundPlayed_ || cycleTime_ + Time::RealDelta() / 2 < timeToLine_ - soundLead) return;
    soundPlayed_ = true;
    audioSource->Stop();
    audioSource->PlayOneShot(clip);
}

float SettingAdjustLatencyAudioController::HeightAt(float time) const { return (timeToLine_ - time) * speed; }

// Touches come before OnFrame, when this frame has not moved the note yet.
void SettingAdjustLatencyAudioController::OnClickButtonTouchNote(float age) {
    if (state_ != AdjustState::PLAYING) return;
    const float late = MillisecondsAt(HeightAt(cycleTime_ + Time::RealDelta() - age));
    lineTouchTransform->position.y = std::nearbyint(HeightOf(static_cast<float>(InSteps(late))));
    offsetTimeTouchText->text = Format("{0}ms", InSteps(late));
    tapOffsets_.push_back(late);
    if (const auto common = TapDelay::From(tapOffsets_); common.IsSure())
        SetLatency(static_cast<float>(InSteps(common.delay)));
}

void SettingAdjustLatencyAudioController::SetLatency(float milliseconds) {
    const auto most = static_cast<float>(GameConstants::MAX_LATENCY_MS);
    latencyOffset_ = std::clamp(milliseconds, -most, most);
    offsetTimeText->text = Format("{0}ms", latencyOffset_);
    lineTransform->position.y = HeightOf(latencyOffset_);
}

void SettingAdjustLatencyAudioController::InCreaseOffsetTime() {
    SetLatency(latencyOffset_ + static_cast<float>(GameConstants::LATENCY_STEP_MS));
}
void SettingAdjustLatencyAudioController::DecreaseOffsetTime() {
    SetLatency(latencyOffset_ - static_cast<float>(GameConstants::LATENCY_STEP_MS));
}

void SettingAdjustLatencyAudioController::OnClickButtonResetOffsetTime() {
    const bool isSpeaker = SettingController::CurrentAudioOutputDeviceSelected.empty();
    SetLatency(isSpeaker ? 0 : GameConstants::DEFAULT_BLUETOOTH_LATENCY_MS);
}

void SettingAdjustLatencyAudioController::OnClickButtonDone() {
    SettingController::SetTimeNoteDelay(latencyOffset_, SettingController::CurrentAudioOutputDeviceSelected);
    object().SetActive(false);
}

DESCRIBE(SettingAdjustLatencyAudioController,
         BASE(LatencyScreen) FIELDS(clip, audioSource, noteTransform, defaultNoteTransform, lineTransform,
                                    lineTouchTransform, offsetTimeTouchText, offsetTimeText, startButton)
             HANDLERS(OnClickButtonStart, OnClickButtonTouchNote, InCreaseOffsetTime, DecreaseOffsetTime,
                      OnClickButtonResetOffsetTime, OnClickButtonDone))

}  // namespace game
