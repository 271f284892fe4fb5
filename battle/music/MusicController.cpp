#include "battle/music/MusicController.h"

#include <algorithm>
#include <utility>

#include "battle/GameController.h"
#include "battle/music/MusicVideoPlayer.h"
#include "battle/music/PianoSoundController.h"
#include "battle/music/YoutubeVideoPlayer.h"
#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "media/AudioManager2.h"
#include "ui/SceneLoading.h"

namespace game {
namespace {

std::vector<Object*> MovedByBeat(const MapData& stage) {
    std::vector<Object*> all{&stage.object()};
    const auto add = [&](const auto& thing) {
        if (thing) all.push_back(&thing->object());
    };
    for (const auto& main : {stage.myPlayer, stage.opPlayer, stage.girlFriendPlayer}) add(main);
    for (const auto* others : {&stage.myPlayers, &stage.opPlayers, &stage.girlFriendPlayers}) {
        std::ranges::for_each(*others, add);
    }
    for (const auto& each : stage.listTick) all.push_back(each.Get());
    return all;
}

}  // namespace

// --- Before the play

void MusicController::Init(Shared<Song> song, GameController& controller) {
    song->LogInfo();
    gameController = controller;
    currentSong = song->WorkingCopy();
    ApplyCustomTimeRange(*song);
    resetData();
    LoadLevelData(song);
    bpm = levelData->bpm;
    timePerBeat = levelData->TimePerBeat();
    ChooseMusicPlayer();
}

void MusicController::ApplyCustomTimeRange(const Song& song) {
    const auto& level = *LevelController::ins;
    const auto start = static_cast<float>(level.startTimeCustom), end = static_cast<float>(level.endTimeCustom);
    currentSong->startTime = start >= 1 ? start : song.startTime;
    currentSong->endTime = end >= 1 && end > currentSong->startTime ? end : song.endTime;
    if (currentSong->endTime <= currentSong->startTime) currentSong->endTime = 0;  // then it ends with its music
}

void MusicController::resetData() {
    currentNoteIndex = 0;
    canStartGame = false;
    canGenerateNextNote = true;
}

void MusicController::LoadLevelData(Shared<Song> song) {
    const Ref<MapData> stage = gameController->mapData;
    levelData = object().GetOrAdd<LevelData>();
    levelData->Init(song->id, song->GetAudioFileName() + LevelController::ins->gameDifficultyText(), stage);
    if (!stage) return;
    if (stage->HasVoicePlayer()) LoadVoices(*stage);
    song->hasVocal = stage->musicVoice && !stage->HasBothVoicePlayer();
}

void MusicController::LoadVoices(MapData& stage) {
    if (!voiceData) voiceData = object().Add<LevelData>();
    voiceData->Init(stage.voiceData);
    voiceData->PrepareVoiceData(*levelData, stage);
    for (const auto& singer : {stage.myPlayer, stage.opPlayer}) {
        if (singer) singer->InitSoundFont(*voiceData, false);
    }
    auto& piano = PianoSoundController::Instance();
    piano.Init();
    if (levelData->bpm > 0) piano.minLength = 20 / static_cast<float>(levelData->bpm);
}

void MusicController::ChooseMusicPlayer() {
    const Ref<MapData> stage = gameController->mapData;
    if (!stage || !stage->videoPlayer) return;
    musicPlayer = stage->videoPlayer->object().Get<YoutubeVideoPlayer>();
    if (!musicPlayer) musicPlayer = object().GetOrAdd<MusicVideoPlayer>();
}

void MusicController::LoadMusic(Shared<Song> song) {
    musicPlayer->onLoadMusicCompleted.Add(*this, &MusicController::HandleLoadMusicCompleted);
    musicPlayer->onLoadMusicError.Add(*this, &MusicController::HandleLoadMusicError);
    if (const auto& clip = LevelController::ins->customAudioClip) {
        if (currentSong->endTime <= 0) currentSong->endTime = LengthOfSong();  // it may go on for minutes after that
        musicPlayer->LoadSongAudio(std::move(song), clip);
    } else {
        musicPlayer->LoadSongAudio(std::move(song), gameController->mapData);
    }
}

void MusicController::HandleLoadMusicCompleted() {
    canStartGame = canGenerateNextNote = true;
    totalTimePlay = musicPlayer->GetLength();
    if (currentSong->startTime >= totalTimePlay) currentSong->startTime = 0;
    currentSong->endTime = std::min(currentSong->endTime, totalTimePlay);
    if (currentSong->startTime > 0) gameController->SkipTime(currentSong->startTime);
    gameController->startGame(1);
    musicBeatIndex = levelBeatIndex = 0;
}

void MusicController::HandleLoadMusicError() {
    Log::Error("SongAudioLoadError");
    SceneLoading::Instance().EndLoading();
    SceneController::DownloadSongFailPopup(*currentSong);
}

void MusicController::Dispose() {
    if (!musicPlayer) return;
    musicPlayer->onLoadMusicCompleted.RemoveAllOf(*this);
    musicPlayer->onLoadMusicError.RemoveAllOf(*this);
    musicPlayer->Dispose();
}

// --- The clock

void MusicController::OnFrame() {
    if (!musicPlayer) return;
    const float delay = GameConstants::MUSIC_START_DELAY + GameConstants::NOTE_TIME_DELAY;
    const float time = musicPlayer->GetTime();
    const bool isOver = gameController && gameController->gameState == GameState::PRE_GAME_OVER;
    if (time <= 0 || isOver || time >= musicPlayer->GetLength() - GameConstants::MUSIC_START_DELAY) {
        TickWithoutSong();
    } else if (canStartGame) {
        FollowTempo(time);
        TickOnBeat(time - chartTempo.since, delay, musicBeatIndex);
        SingDueNotes(time);
    }
}

void MusicController::TickWithoutSong() {
    if (bpm <= 0) return;
    const AudioManager2& audio = AudioManager2::Instance();
    const double time = audio.IsPlayingBGM() ? audio.bgmSource().Position() : Time::SinceSceneLoad();
    const int beat = static_cast<int>(time * bpm / 60);
    if (std::exchange(levelBeatIndex, beat) != beat) DispatchTick(bpm);
}

// The beats are counted anew from every change on.
void MusicController::FollowTempo(float time) {
    const LevelData::Tempo tempo = levelData->TempoAt(time);
    if (std::exchange(chartTempo, tempo) == tempo) return;
    ChangeBPM(tempo.bpm);
    musicBeatIndex = 0;
}

// Each begins as early as it needs to be heard in time. What was jumped over is not sung all at once.
void MusicController::SingDueNotes(float time) {
    const Ref<MapData> stage = gameController->mapData;
    if (!voiceData || !stage || !stage->HasVoicePlayer() || !gameController->isPlaying()) return;
    constexpr float latest = 0.1f;
    for (BoxBaseData* note : voiceData->GetNextNote(time + Sound::Delay())) {
        if (note->start_time > time - latest) SingVoiceNote(*note);
    }
}

// What one character sings alone is not heard from the recorded voices, until the player hits the next note.
void MusicController::SingVoiceNote(BoxBaseData& note) {
    note.isGenerate = true;
    const MapData& stage = *gameController->mapData;
    const float longest = std::max(0.0f, 60 / static_cast<float>(bpm) * stage.voiceBpmMaxTime);
    const auto sing = [&](const Ref<Character>& singer, bool isSinging, bool isOtherSinging) {
        if (!isSinging || !singer || !singer->IsVoiceEnabled()) return;
        if (!isOtherSinging) musicPlayer->SetVolume(true, 0);
        note.length = std::clamp(note.length, 0.0f, longest);
        singer->Sing(note);
    };
    sing(stage.myPlayer, note.isBfVoice, note.isOpVoice);
    sing(stage.opPlayer, note.isOpVoice, note.isBfVoice);
}

// What is being sung would end alone, while the player is counted in again.
void MusicController::PauseMusic() {
    musicPlayer->Pause();
    if (voiceData) PianoSoundController::Instance().StopSound();
}

void MusicController::SetTimePlayMusic(float time) {
    if (time < musicPlayer->GetTime()) musicBeatIndex = 0;
    musicPlayer->ChangeTime(time);
}

void MusicController::ChangeBPM(int tempo) {
    if (tempo <= 0 || tempo == bpm) return;
    bpm = tempo;
    musicBeatIndex = 0;
}

float MusicController::GetEndTime() const {
    return currentSong->endTime > 0 ? currentSong->endTime : musicPlayer->GetLength();
}

float MusicController::ChosenShare() const {
    const auto& level = *LevelController::ins;
    const bool isWhole = !level.customAudioClip && level.startTimeCustom < 1 && level.endTimeCustom < 1;
    const float whole = LengthOfSong();
    return isWhole || whole <= 0 ? 1 : (GetEndTime() - currentSong->startTime) / whole;
}

float MusicController::LengthOfSong() const {
    if (!LevelController::ins->customAudioClip) return totalTimePlay;
    const Ref<MapData> stage = gameController->mapData;
    if (stage && stage->musicInst) return static_cast<float>(stage->musicInst->Length());
    return levelData->boxes.empty() ? 0 : levelData->boxes.back().end_time();
}

bool MusicController::CheckEndSong() {
    const float end = GetEndTime();
    if (end <= 0) return false;  // not known yet
    const float endAt = end - 2 * Time::Delta() - 0.1f;
    const float time = musicPlayer->GetTime();
    if (time > endAt - 1) canGenerateNextNote = false;
    if (time < endAt) return false;
    PauseMusic();
    return true;
}

int MusicController::GetGameStarByNotePass(int) const {
    const float percent = (musicPlayer->GetTime() + 1) / totalTimePlay * 100;
    return percent > 99 ? 3 : percent > 60 ? 2 : percent > 30 ? 1 : 0;
}

// --- The beat

void MusicController::AddTick(MapData& stage) {
    for (Object* each : MovedByBeat(stage)) Add(each);
}

void MusicController::RemoveTick(MapData& stage) {
    for (Object* each : MovedByBeat(stage)) Remove(each);
}

// --- The notes

BoxBaseData* MusicController::GetNextNote(float time) {
    if (currentNoteIndex >= std::ssize(levelData->boxes)) return nullptr;
    BoxBaseData& note = levelData->boxes[static_cast<std::size_t>(currentNoteIndex)];
    if (note.isGenerate || time < note.start_time) return nullptr;
    note.isGenerate = true;
    ++currentNoteIndex;
    return &note;
}

void MusicController::SkipNoteToTime(float time) {
    while (MusicController::GetNextNote(time)) continue;
}

void MusicController::DebugSeekNoteToTime(float time) {
    const auto seek = [time](std::vector<BoxBaseData>& notes) {
        for (BoxBaseData& note : notes) note.isGenerate = note.start_time <= time;
        return static_cast<int>(std::ranges::count(notes, true, &BoxBaseData::isGenerate));
    };
    currentNoteIndex = seek(levelData->boxes);
    if (voiceData) voiceData->lastNoteIndex = seek(voiceData->boxes) - 1;
}

BoxBaseData* MusicController::GetNoteByTime(float time, int side) {
    const auto note = std::ranges::find_if(levelData->boxes, [&](const BoxBaseData& each) {
        return each.start_time > time && (side == 0 || side == (each.mustHitSection ? 2 : 1));
    });
    return note == levelData->boxes.end() ? nullptr : &*note;
}

BoxBaseData* MusicController::GetNextNoteSwap(float time, int side) {
    const BoxBaseData* note = GetNoteByTime(time, side);
    return note ? GetNoteByTime(note->start_time, note->mustHitSection ? 1 : 2) : nullptr;
}

int MusicController::GetMaxNoteByTag(std::string_view tag, NoteLength length, float window) const {
    std::vector<const BoxBaseData*> notes;
    for (const BoxBaseData& note : levelData->boxes) {
        const bool isOfLength = length == NoteLength::Any || note.IsLongNote() == (length == NoteLength::Long);
        if (note.note_tag == tag && isOfLength) notes.push_back(&note);
    }
    std::ptrdiff_t most = 1;
    for (auto first = notes.begin(); first != notes.end(); ++first) {
        const auto next = std::partition_point(first + 1, notes.end(), [&](const BoxBaseData* note) {
            return note->start_time - (*first)->end_time() < window;
        });
        most = std::max(most, next - first);
    }
    return static_cast<int>(most) + 1;
}

DESCRIBE(MusicController, BASE(BPMTick) FIELDS(musicPlayer))

}  // namespace game
