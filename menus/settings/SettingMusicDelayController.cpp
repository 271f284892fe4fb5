#include "menus/settings/SettingMusicDelayController.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>

#include "battle/rules/NoteTiming.h"
#include "battle/stage/MapData.h"
#include "content/LevelController.h"
#include "content/delivery/AssetDeliveryDownload.h"
#include "core/settings/SettingController.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Format.h"
#include "engine/objects/Describe.h"
#include "menus/settings/MusicNoteUI.h"
#include "menus/settings/TapDelay.h"
#include "ui/ToastManager.h"

namespace game {
namespace {

constexpr float maxOffset = 1000;  // milliseconds: of the slider, and from a tap to its note

std::string Milliseconds(float value) { return Format("{0}ms", static_cast<int>(std::floor(value))); }

float StoredDelay() { return SettingController::GetTimeNoteDelay(SettingController::CurrentAudioOutputDeviceSelected); }

// Some modes have lists without it.
Shared<Song> FindCheckSong() {
    const LevelController* level = LevelController::ins.Get();
    if (!level) return nullptr;
    for (const SongList* songs : {&level->listSong, &level->allSongs}) {
        const auto found = std::ranges::find(*songs, Song::TutorialId, &Song::id);
        if (found != songs->end()) return *found;
    }
    return nullptr;
}

}  // namespace

// --- The song

void SettingMusicDelayController::OnCreate() {
    offsetTimeSlider->least = -maxOffset;
    offsetTimeSlider->most = maxOffset;
    minOffsetTimeSliderText->text = Milliseconds(-maxOffset);
    maxOffsetTimeSliderText->text = Milliseconds(maxOffset);
    musicPlayer->onLoadMusicCompleted.Add(*this, &SettingMusicDelayController::OnCheckMusicLoaded);
    musicPlayer->onLoadMusicError.Add(*this, &SettingMusicDelayController::OnCheckMusicLoadFailed);
}

void SettingMusicDelayController::OnEnable() {
    LatencyScreen::OnEnable();
    offsetTimeSlider->value = std::clamp(StoredDelay(), -maxOffset, maxOffset);
    OnOffsetTimeSliderChanged(offsetTimeSlider->value);
    if (isLoaded_) {
        OnReplay();
    } else {
        StartRoutine(LoadCheckSong());  // again, if the screen was closed meanwhile
    }
}

Routine SettingMusicDelayController::LoadCheckSong() {
    co_yield NextFrame();  // the screen is seen first
    const auto song = FindCheckSong();
    if (!song) co_return OnCheckMusicLoadFailed();
    const auto stage = AssetDeliveryDownload::Instance().GetMap(*song);
    const Ref<MapData> mapData = stage ? stage->Root().Get<MapData>() : nullptr;
    const std::string& file = song->fileId.empty() ? song->id : song->fileId;
    levelData->Init(song->id, file + LevelController::ins->gameDifficultyText(), mapData);
    musicPlayer->LoadSongAudio(song, mapData);
}

void SettingMusicDelayController::OnCheckMusicLoaded() {
    isLoaded_ = true;
    BuildTimeline();
    OnReplay();
}

void SettingMusicDelayController::OnCheckMusicLoadFailed() { ToastManager::Tell("Failed"); }

// --- The line

// It begins in the middle, and ends there with the song.
void SettingMusicDelayController::BuildTimeline() {
    const float half = listNoteViewPortRect->Size().x / 2;
    const float length = half + musicPlayer->GetLength() * timeLineSpeed;
    timeLineRect->layout->size = {length, 10};
    listNoteContainer->layout->size.x = length + half;
    timeMoving = defaultNotePosition->position.y / timeLineSpeed;
    Object& start = Instantiate(*dotObjectPrefab, timeLineRect.Get());
    start.SetLocalPosition({half, 0, 0});
    start.SetActive(true);
    noteMarkers_.clear();
    for (const BoxBaseData& note : levelData->boxesOriginal) {
        MusicNoteUI& marker = Instantiate(*musicNoteUIPrefab, timeLineRect.Get());
        PlaceNote(marker, static_cast<int>(noteMarkers_.size()), note.start_time);
        marker.object().SetActive(true);
        noteMarkers_.push_back(marker);
    }
}

void SettingMusicDelayController::PlaceNote(MusicNoteUI& note, int id, float time) const {
    const float start = listNoteViewPortRect->Size().x / 2;
    note.SetInfo(*this, id, time, {start + time * timeLineSpeed, defaultNotePosition->position.y, 0});
}

void SettingMusicDelayController::PutNotesBack() {
    for (const auto& note : noteMarkers_) PlaceNote(*note, note->id, note->startTime);
}

void SettingMusicDelayController::OnFrame() {
    if (!isLoaded_ || state_ != CheckState::PLAYING) return;
    listNoteContainer->position.x = -musicPlayer->GetTime() * timeLineSpeed;
    if (musicPlayer->GetTime() > musicPlayer->GetLength() - 1) FinishCheck();
}

float SettingMusicDelayController::GetMusicTime() const { return musicPlayer->GetTime() - NoteTiming::Delay(0); }

// --- The taps

void SettingMusicDelayController::StartChecking() {
    if (!isLoaded_) return;
    state_ = CheckState::PLAYING;
    musicPlayer->Play();
    btnStart->SetActive(false);
    btnTouch->SetActive(true);
}

void SettingMusicDelayController::HandleTouchInput(float age) {
    if (state_ != CheckState::PLAYING) return;
    taps_.push_back(GetMusicTime() - age);
    MatchTaps();
    ShowOffset();
    if (tapOffsets_.size() >= TapDelay::enough) ApplyOffsetTimeToSlider();
}

// All anew with every tap, since each tells more about which notes the others were meant for.
void SettingMusicDelayController::MatchTaps() {
    std::vector<float> offsets;
    for (const float tap : taps_) {
        for (const auto& note : noteMarkers_) {
            const float offset = (tap - note->startTime) * 1000;
            if (std::abs(offset) <= maxOffset) offsets.push_back(offset);
        }
    }
    const float delay = TapDelay::From(offsets).delay / 1000;
    PutNotesBack();
    tapOffsets_.clear();
    for (const float tap : taps_) {
        const auto distance = [&](const Ref<MusicNoteUI>& note) {
            return note->IsTouched() ? std::numeric_limits<float>::infinity() : std::abs(tap - delay - note->startTime);
        };
        const auto nearest = std::ranges::min_element(noteMarkers_, {}, distance);
        if (nearest == noteMarkers_.end() || distance(*nearest) > 2 * TapDelay::reach / 1000) continue;
        tapOffsets_.push_back((tap - (*nearest)->startTime) * 1000);
        (*nearest)->OnTouchedNote(tap);
    }
}

float SettingMusicDelayController::AverageOffset() const {
    if (tapOffsets_.empty()) return 0;
    return std::accumulate(tapOffsets_.begin(), tapOffsets_.end(), 0.0f) / static_cast<float>(tapOffsets_.size());
}

void SettingMusicDelayController::ShowOffset() {
    offsetText->text.clear();
    if (tapOffsets_.empty()) return;
    offsetText->text = Format(Translated("OffsetTime: {0}ms"), static_cast<int>(std::floor(AverageOffset())));
}

void SettingMusicDelayController::FinishCheck() {
    state_ = CheckState::PAUSE;
    btnTouch->SetActive(false);
    ShowSave();
    listNoteScrollRect->position.x = musicPlayer->GetTime() / musicPlayer->GetLength();
    listNoteScrollRect->horizontal = true;  // the player can look at all taps
}

void SettingMusicDelayController::OnReplay() {
    if (!isLoaded_) return;
    state_ = CheckState::PREPARING;
    musicPlayer->Pause();
    musicPlayer->ChangeTime(0);
    taps_.clear();
    tapOffsets_.clear();
    ShowOffset();
    PutNotesBack();
    listNoteScrollRect->horizontal = false;
    listNoteContainer->position.x = 0;
    btnStart->SetActive(true);
    btnTouch->SetActive(false);
    ShowSave();
}

// --- The delay

void SettingMusicDelayController::ApplyOffsetTimeToSlider() {
    offsetTimeSlider->value = std::clamp(AverageOffset(), -maxOffset, maxOffset);
}

void SettingMusicDelayController::OnOffsetTimeSliderChanged(float milliseconds) {
    offsetTime = milliseconds;
    currentOffsetTimeSliderText->text = Milliseconds(milliseconds);
    ShowSave();
}

// Once the song is over, or there is something to save.
void SettingMusicDelayController::ShowSave() {
    btnSave->SetActive(state_ == CheckState::PAUSE || std::floor(offsetTime) != StoredDelay());
}

void SettingMusicDelayController::SaveOffsetTime() {
    SettingController::SetTimeNoteDelay(std::floor(offsetTimeSlider->value),
                                        SettingController::CurrentAudioOutputDeviceSelected);
    ToastManager::Tell("Successfully");
}

void SettingMusicDelayController::OnClose() { object().SetActive(false); }

DESCRIBE(SettingMusicDelayController,
         BASE(LatencyScreen) FIELDS(levelData, musicPlayer, listNoteScrollRect, listNoteViewPortRect, listNoteContainer,
                                    timeLineRect, musicNoteUIPrefab, dotObjectPrefab, defaultNotePosition,
                                    timeLineSpeed, btnStart, btnTouch, btnSave, offsetText, offsetTimeSlider,
                                    currentOffsetTimeSliderText, minOffsetTimeSliderText, maxOffsetTimeSliderText)
             HANDLERS(StartChecking, HandleTouchInput, OnReplay, ApplyOffsetTimeToSlider, OnOffsetTimeSliderChanged,
                      SaveOffsetTime, OnClose))

}  // namespace game
