#include "battle/music/MusicPlayer.h"

#include <algorithm>
#include <cmath>

#include "battle/stage/MapData.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Files.h"
#include "engine/time/Workers.h"
#include "media/SongVolume.h"

namespace game {
namespace {

// A downloaded file, or else the one that came with the game.
std::string FindFile(const std::string& fileId) {
    if (!Files::IsPlainName(fileId)) return "";
    const std::string file = "/MusicData/" + fileId + ".mp3";
    const std::string download = Files::DownloadFolder() + file;
    return Files::Exists(download) ? download : Resources::Folder() + file;
}

// Null when there is no such sound, which is logged.
std::future<Shared<AudioClip>> StartDecoding(const std::string& fileId) {
    return Workers::Start([fileId, path = FindFile(fileId)]() -> Shared<AudioClip> {
        try {
            return AudioClip::Decode(Files::ReadBytes(path), path);
        } catch (const std::exception& error) {
            Log::Exception("The music " + fileId, error);
            return nullptr;
        }
    });
}

// So that the player's own music is no louder than our songs: most is made as loud as it gets. One sample of many, from
// either channel in turn, tells that without holding up the frame.
float VolumeFor(const AudioClip& clip) {
    constexpr double loudnessOfSongs = 0.12;  // the root of the mean square, with their voices
    constexpr std::size_t step = 101;
    const auto samples = clip.Samples();
    double squares = 0, count = 0;
    for (std::size_t i = 0; i < samples.size(); i += step, ++count) squares += std::pow(samples[i] / 32768.0, 2);
    const double loudness = std::sqrt(squares / std::max(count, 1.0));
    return static_cast<float>(loudnessOfSongs / std::max(loudness, loudnessOfSongs));
}

}  // namespace

void MusicPlayer::OnCreate() {
    musicSource = Object::Create("Music", &object()).Add<AudioSource>();
    voiceSource = Object::Create("Voice", &object()).Add<AudioSource>();
    UseSongVolume(*musicSource);
    UseSongVolume(*voiceSource);
}

void MusicPlayer::LoadSongAudio(Shared<Song> played, Ref<MapData> stage) {
    BeginLoad(std::move(played));
    if (stage && stage->musicInst) {
        musicSource->clip = stage->musicInst;
        if (song->hasVocal) voiceSource->clip = stage->musicVoice;
        StartRoutine(WaitAndCheckLoadCompleted());
    } else {
        StartRoutine(LoadAudioFromFile());
    }
}

void MusicPlayer::LoadSongAudio(Shared<Song> played, Shared<AudioClip> clip) {
    BeginLoad(std::move(played));
    song->hasVocal = false;
    musicSource->volume = VolumeFor(*clip);
    musicSource->clip = std::move(clip);
    EndLoad();
}

void MusicPlayer::BeginLoad(Shared<Song> played) {
    StopAllRoutines();
    Dispose();
    song = std::move(played);
    isLoadCompleted = false;
}

Routine MusicPlayer::WaitAndCheckLoadCompleted() {
    co_yield NextFrame();  // also behind the pause screen, where game time stands still
    const auto isDecoded = [](const AudioSource& source) { return !source.clip || source.clip->IsDecoded(); };
    while (!isDecoded(*musicSource) || !isDecoded(*voiceSource)) co_yield NextFrame();
    EndLoad();
}

Routine MusicPlayer::LoadAudioFromFile() {
    auto music = StartDecoding(song->GetInstFileName());
    auto voice = song->hasVocal ? StartDecoding(song->GetVoicesFileName()) : std::future<Shared<AudioClip>>();
    const auto isDone = [](const auto& work) { return !work.valid() || Workers::HasFinished(work); };
    co_yield Until([&] { return isDone(music) && isDone(voice); });
    musicSource->clip = music.get();
    if (voice.valid()) voiceSource->clip = voice.get();
    EndLoad();
}

void MusicPlayer::EndLoad() {
    if (!MusicPlayer::IsAudioReady()) return onLoadMusicError.Raise();
    CheckLoadCompleted();
}

bool MusicPlayer::IsAudioReady() const {
    const auto isThere = [](const Shared<AudioClip>& clip) { return clip && clip->Length() > 0; };  // 0: it is broken
    return song && isThere(musicSource->clip) && (isThere(voiceSource->clip) || !song->hasVocal);
}

void MusicPlayer::CheckLoadCompleted() {
    if (isLoadCompleted || !IsAudioReady()) return;
    isLoadCompleted = true;
    onLoadMusicCompleted.Raise();
}

void MusicPlayer::Dispose() {
    for (const auto& source : {musicSource, voiceSource}) {
        if (source) source->clip = nullptr;
    }
}

// A sound that has ended would start again, and the voices often end before the instruments do.
void MusicPlayer::Play() {
    if (musicSource->IsPlaying()) return;
    MoveTo(musicSource->Position());
    musicSource->Play();
    voiceSource->Play();
}

void MusicPlayer::Pause() {
    musicSource->Pause();
    voiceSource->Pause();
}

float MusicPlayer::GetTime() const { return static_cast<float>(musicSource->Position()); }

void MusicPlayer::ChangeTime(float time) { MoveTo(time); }

void MusicPlayer::MoveTo(double seconds) {
    musicSource->SetPosition(seconds);
    voiceSource->SetPosition(seconds);
}

float MusicPlayer::GetLength() const { return musicSource->clip ? static_cast<float>(musicSource->clip->Length()) : 0; }

void MusicPlayer::SetVolume(bool voice, float volume) { (voice ? voiceSource : musicSource)->volume = volume; }

void MusicPlayer::ChangePlaybackSpeed(float speed) { musicSource->pitch = voiceSource->pitch = speed; }

DESCRIBE(MusicPlayer, BASE(Component))

}  // namespace game
