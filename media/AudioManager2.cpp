#include "media/AudioManager2.h"

#include <algorithm>
#include <array>
#include <iterator>

#include "core/SceneNames.h"
#include "core/routines/DelayedAction.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "engine/time/Time.h"
#include "media/AudioPrefKeys.h"

namespace game {
namespace {

constexpr float fadeTime = 0.3f;  // of each half: out, and in again
constexpr float resumeDelay = 1;  // a screen that has music of its own starts it within this time

const char* GetFolder(AudioType type) {
    switch (type) {
        case AudioType::Background:
            return AudioPrefKeys::BACKGROUND_FOLDER;
        case AudioType::Voice:
            return AudioPrefKeys::VOICE_FOLDER;
        case AudioType::SFX:
            return AudioPrefKeys::SFX_FOLDER;
    }
    return "";
}

bool IsSelectionScene(std::string_view scene) {
    const SceneNames& names = sceneNames();
    const std::array selections = {
        names.SCENE_MODE_SELECT,
        names.SCENE_LEVEL_SELECT,
        names.SCENE_CHALLENGE,
        names.SCENE_LEVEL_SELECT_LANDSCAPE,
        names.SCENE_LEVEL_SELECT_TWO_BOPSTER,
        names.SCENE_LEVEL_SELECT_SKY_LANE,
        names.SCENE_LEVEL_SELECT_CHARACTER_TEST,
        names.SCENE_LEVEL_SELECT_CHARACTER_TEST_V2,
        names.SCENE_LEADERBOARD,
        names.SCENE_LEVEL_SELECT_SHOTTING_GAME,
    };
    return std::ranges::count(selections, scene) > 0;
}

}  // namespace

void AudioManager2::OnCreate() {
    if (!CheckSingleInstance()) return;
    Mute(false);  // applies the stored volumes
    Scenes::onLoaded.Add(*this, &AudioManager2::OnSceneLoaded);
}

// Not kept since OnCreate: objects above this one in the scene may start music before that.
AudioSource& AudioManager2::bgmSource() const { return object().GetOrAdd<AudioSource>(); }

void AudioManager2::PlayBGMusic(std::string_view name) {
    if (auto clip = LoadClip(AudioType::Background, name)) PlayBGMusic(std::move(clip), true);
}

void AudioManager2::PlayBGMusic(Shared<AudioClip> clip, bool fade) {
    SwitchBGM(clip, fade);
    if (clip) lastBgmClip_ = std::move(clip);
}

void AudioManager2::PlayBGMusicTemp(Shared<AudioClip> clip, bool fade) { SwitchBGM(std::move(clip), fade); }

void AudioManager2::SwitchBGM(Shared<AudioClip> clip, bool fade) {
    const bool isFading = !fade_.IsDone();
    const bool isWanted = isFading ? nextClip_ == clip : bgmSource().clip == clip && IsPlayingBGM();
    if (isWanted) return;
    StopRoutine(fade_);
    if (fade) {
        nextClip_ = clip;
        fade_ = StartRoutine(FadeToBGM(std::move(clip)));
    } else {
        SetMusic(std::move(clip));
        PlayBGM();
    }
}

Routine AudioManager2::FadeToBGM(Shared<AudioClip> clip) {
    if (bgmSource().clip) {
        for (float t = fadeTime; t > 0; t -= Time::RealDelta()) {
            SetMusicVolume(t);
            co_yield NextFrame();
        }
    }
    bgmSource().clip = clip;
    if (!clip) co_return;
    PlayBGM();
    for (float t = 0; t < fadeTime; t += Time::RealDelta()) {
        SetMusicVolume(t);
        co_yield NextFrame();
    }
    SetMusic(clip);
}

// For music that is silenced while it changes: the next clip is there when it is wanted again, but doesn't start.
void AudioManager2::EndFade() {
    if (fade_.IsDone()) return;
    StopRoutine(fade_);
    SetMusic(nextClip_);
}

void AudioManager2::SetMusic(Shared<AudioClip> clip) {
    bgmSource().clip = std::move(clip);
    bgmSource().loop = bgmISLOOP();
    SetMusicVolume(1);
}

void AudioManager2::SetMusicVolume(float share) { bgmSource().volume = share * musicVolume() * musicVolumeScale; }

void AudioManager2::StopBGM() {
    EndFade();
    StopRoutine(resume_);
    bgmSource().Stop();
}

void AudioManager2::MakeRoomForSong() {
    StopBGM();
    if (lastBgmClip_) lastBgmClip_->Unload();
}

void AudioManager2::PauseBGM() {
    EndFade();
    bgmSource().Pause();
}

void AudioManager2::PlayBGM() { bgmSource().Play(); }
bool AudioManager2::IsPlayingBGM() const { return bgmSource().IsPlaying(); }
Shared<AudioClip> AudioManager2::GetBgmClip() const { return bgmSource().clip; }

void AudioManager2::SetBGMLoop(bool loop) {
    Preferences::SetFloat(AudioPrefKeys::BGM_ISLOOP_KEY, loop);
    bgmSource().loop = loop;
}

void AudioManager2::SetBGMLoop(bool loop, float loopStart, float loopEnd) {
    if (loopEnd <= loopStart) {
        Log::Error("Loop end time must be bigger than loop start time");
        return;
    }
    if (loopStart < 0 || loopEnd < 0) {
        Log::Error("Loop time must be bigger than 0");
        return;
    }
    if (IsPlayingBGM() && GetBgmClip() && GetBgmClip()->Length() < loopEnd) {
        Log::Error("Loop time must be bigger than audio clip length");
    }
    StopRoutine(loop_);
    loop_ = StartRoutine(SetRangeBGMMusic(loop, loopStart, loopEnd));
}

Routine AudioManager2::SetRangeBGMMusic(bool loop, float loopStart, float loopEnd) {
    if (!IsPlayingBGM()) co_return;
    const Shared<AudioClip> clip = GetBgmClip();
    bgmSource().SetPosition(loopStart);
    if (loopStart == 0 && loopEnd == 0) {
        bgmSource().loop = bgmISLOOP();
        co_return;
    }
    SetBGMLoop(loop);
    while (true) {
        co_yield Seconds(loopEnd - loopStart);
        if (!IsPlayingBGM() || GetBgmClip() != clip) co_return;  // stopped or replaced meanwhile
        if (!bgmISLOOP()) break;
        bgmSource().SetPosition(loopStart);
    }
    bgmSource().clip = nullptr;
}

// The wait belongs to the scene: whoever leaves it sooner doesn't get its music into the next one.
void AudioManager2::OnSceneLoaded(std::string scene) {
    StopRoutine(resume_);
    if (IsSelectionScene(scene)) resume_ = StartRoutine(DelayedAction::Run(resumeDelay, [this] { ResumeLastBGM(); }));
}

void AudioManager2::ResumeLastBGM() {
    if (IsPlayingBGM() || !lastBgmClip_) return;
    SetMusic(lastBgmClip_);
    PlayBGM();
}

void AudioManager2::PlaySFX(std::string_view name, std::string_view folder, float volume) {
    const bool isOwnVolume = volume > 0 && sfxVolume() > 0;  // effects that are off stay off
    if (const auto clip = LoadClip(AudioType::SFX, name, folder)) PlayEffect(clip, isOwnVolume ? volume : sfxVolume());
}

void AudioManager2::PlaySFX(Shared<AudioClip> clip, std::string_view folder) {
    if (clip) {
        PlayEffect(clip, sfxVolume());
    } else {
        Log::Warning("Not found");
    }
}

void AudioManager2::PlayEffect(const Shared<AudioClip>& clip, float volume) {
    AudioSource& channel = GetAudioSourceSFX();
    channel.volume = volume;
    channel.PlayOneShot(clip);
}

void AudioManager2::PlaySFXWith(Object& owner, const Shared<AudioClip>& clip) {
    std::erase_if(sfxOfOthers_, [](const auto& channel) { return !channel; });
    if (!owner.Get<AudioSource>()) AddChannel(sfxOfOthers_, owner);
    auto& channel = *owner.Get<AudioSource>();
    channel.volume = sfxVolume();
    channel.PlayOneShot(clip);
}

void AudioManager2::PlayVoiceClip(std::string_view name) {
    if (const auto clip = LoadClip(AudioType::Voice, name)) GetAudioSourceVoice().PlayOneShot(clip);
}

Shared<AudioClip> AudioManager2::LoadClip(AudioType type, std::string_view name, std::string_view folder) {
    auto clip = Resources::Load<AudioClip>(Format("{0}{1}", folder.empty() ? GetFolder(type) : folder, name));
    if (!clip) Log::Warning(type == AudioType::Background ? "Not found BGMusic: {0}" : "Not found: {0}", name);
    return clip;
}

AudioSource& AudioManager2::GetAudioSourceSFX() { return FreeChannel(sfxSources_, maxSFXSources_, sfxVolume()); }
AudioSource& AudioManager2::GetAudioSourceVoice() {
    return FreeChannel(voiceSources_, maxVoiceSources_, voiceVolume());
}

AudioSource& AudioManager2::FreeChannel(Channels& channels, int most, float volume) {
    auto channel = std::ranges::find_if(channels, [](const auto& c) { return !c->IsPlaying(); });
    if (channel == channels.end() && std::ssize(channels) >= std::max(most, 1)) {
        channel = channels.begin();
        (*channel)->Stop();
    }
    if (channel == channels.end()) {
        AddChannel(channels, object());
        channel = std::prev(channels.end());
    }
    (*channel)->volume = volume;
    return **channel;
}

void AudioManager2::AddChannel(Channels& channels, Object& owner) {
    AudioSource& added = owner.Add<AudioSource>();
    added.mixer = bgmSource().mixer;
    added.channel = "Effect Volume";
    channels.push_back(added);
}

void AudioManager2::ChangeBGMusicVolume(float volume) {
    Preferences::SetFloat(AudioPrefKeys::MUSIC_VOLUME_KEY, volume);
    SetMusicVolume(1);
}

void AudioManager2::ChangeSFXVolume(float volume) {
    Preferences::SetFloat(AudioPrefKeys::SFX_VOLUME_KEY, volume);
    for (auto& channel : sfxSources_) channel->volume = volume;
    for (auto& channel : sfxOfOthers_) {
        if (channel) channel->volume = volume;
    }
}

void AudioManager2::ChangeVoiceVolume(float volume) {
    Preferences::SetFloat(AudioPrefKeys::VOICES_VOLUME_KEY, volume);
    for (auto& channel : voiceSources_) channel->volume = volume;
}

void AudioManager2::ChangeMasterVolume(float volume) {
    ChangeBGMusicVolume(volume);
    ChangeSFXVolume(volume);
    ChangeVoiceVolume(volume);
}

void AudioManager2::MusicOn(bool on) { ChangeBGMusicVolume(on ? DEFAULT_MUSIC_VALUE : 0); }
void AudioManager2::EffectOn(bool on) { ChangeSFXVolume(on ? DEFAULT_VOLUME_VALUE : 0); }

void AudioManager2::Mute(bool mute) {
    ChangeBGMusicVolume(mute ? 0 : musicVolume());
    ChangeSFXVolume(mute ? 0 : sfxVolume());
    ChangeVoiceVolume(mute ? 0 : voiceVolume());
}

bool AudioManager2::IsMute() const { return musicVolume() == 0 && voiceVolume() == 0 && sfxVolume() == 0; }

float AudioManager2::musicVolume() const {
    return Preferences::GetFloat(AudioPrefKeys::MUSIC_VOLUME_KEY, DEFAULT_MUSIC_VALUE);
}
float AudioManager2::sfxVolume() const {
    return Preferences::GetFloat(AudioPrefKeys::SFX_VOLUME_KEY, DEFAULT_VOLUME_VALUE);
}
float AudioManager2::voiceVolume() const {
    return Preferences::GetFloat(AudioPrefKeys::VOICES_VOLUME_KEY, DEFAULT_VOLUME_VALUE);
}
bool AudioManager2::bgmISLOOP() const { return Preferences::GetFloat(AudioPrefKeys::BGM_ISLOOP_KEY, 1) == 1; }
float AudioManager2::AllSoundValue() const { return Preferences::GetFloat(AudioPrefKeys::ALL_SOUND_KEY, 1); }
void AudioManager2::SetAllSoundValue(float value) { Preferences::SetFloat(AudioPrefKeys::ALL_SOUND_KEY, value); }

DESCRIBE(AudioManager2, BASE(Component))

}  // namespace game
