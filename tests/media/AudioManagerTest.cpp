#include "media/AudioManager2.h"

#include "engine/interface/Button.h"
#include "engine/sound/Sound.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "engine/time/Time.h"
#include "media/PlaySoundOnEnable.h"
#include "media/SoundManager.h"
#include "tests/Game.h"
#include "ui/PlaySoundTrigger.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A sound file of one level throughout. What is heard then tells which clips play, and how loudly.
std::string Level(float level, int seconds) {
    constexpr int rate = 8000;
    const auto bytes = [](auto number) { return std::string(reinterpret_cast<const char*>(&number), sizeof number); };
    std::string samples;
    for (int i = 0; i < seconds * rate; ++i) samples += bytes(static_cast<std::int16_t>(level * 32767));
    const auto size = static_cast<std::int32_t>(samples.size());
    return "RIFF" + bytes(size + 36) + "WAVEfmt " + bytes(std::int32_t{16}) + bytes(std::int16_t{1}) +
           bytes(std::int16_t{1}) + bytes(std::int32_t{rate}) + bytes(std::int32_t{2 * rate}) + bytes(std::int16_t{2}) +
           bytes(std::int16_t{16}) + "data" + bytes(size) + samples;
}

class AudioManager : public testing::Test {
protected:
    static AudioManager2& Manager() { return AudioManager2::Instance(); }
    static Shared<AudioClip> Clip(std::string_view name) {
        return Resources::Load<AudioClip>(Format("Audio/{0}", name));
    }
    static float Heard() { return Sound::Heard().back(); }
    void Wait(float seconds) { game.Step(static_cast<int>(std::lround(seconds * 100)), 0.01f); }
    float HeardAfter(float seconds) {
        Wait(seconds);
        return Heard();
    }

    // The menu music is heard above zero, that of a map below.
    static constexpr float menu = 0.5f * AudioManager2::DEFAULT_MUSIC_VALUE, map = -menu;
    Game game{{{"Audio/menu.wav", Level(0.5f, 30)},
               {"Audio/map.wav", Level(-0.5f, 30)},
               {"Audio/ten.wav", Level(0.1f, 10)},
               {"Audio/eleven.wav", Level(0.2f, 11)},
               {"Audio/se_bt_ok.wav", Level(0.4f, 1)},
               {"scenes/ModeSelect4.xml", "<scene/>"},
               {"scenes/Game.xml", "<scene/>"}}};
};

constexpr float tolerance = 0.004f;

TEST_F(AudioManager, FadesFromOneMusicToTheNextWhileTheGameStandsStill) {
    Time::SetScale(0);
    Manager().PlayBGMusic("menu");
    EXPECT_NEAR(HeardAfter(0.2f), 0.2f * menu, tolerance);
    EXPECT_NEAR(HeardAfter(0.2f), menu, tolerance);
    Manager().PlayBGMusic(Clip("menu"), true);
    EXPECT_NEAR(HeardAfter(0.1f), menu, tolerance) << "what plays already isn't disturbed";
    Manager().PlayBGMusicTemp(Clip("map"), true);
    EXPECT_NEAR(HeardAfter(0.2f), 0.1f * menu, tolerance);
    EXPECT_NEAR(HeardAfter(0.3f), 0.2f * map, tolerance);
    EXPECT_NEAR(HeardAfter(0.2f), map, tolerance);
    Manager().PlayBGMusicTemp(nullptr, true);
    EXPECT_NEAR(HeardAfter(0.4f), 0, tolerance);
    EXPECT_FALSE(Manager().IsPlayingBGM());
    EXPECT_THAT(game.problems, IsEmpty());
}

// The player changes his mind while the music changes.
TEST_F(AudioManager, PlaysWhatWasAskedForLast) {
    Manager().PlayBGMusic(Clip("menu"), false);
    Wait(0.1f);
    Manager().PlayBGMusicTemp(Clip("map"), true);
    Wait(0.1f);
    Manager().PlayBGMusic(Clip("menu"), true);
    EXPECT_NEAR(HeardAfter(1), menu, tolerance);
}

TEST_F(AudioManager, AFadeDoesNotStartMusicOverTheSong) {
    for (const float moment : {0.1f, 0.4f}) {  // while it fades out, and in
        Manager().PlayBGMusic(Clip("menu"), false);
        Wait(0.1f);
        Manager().PlayBGMusicTemp(Clip("map"), true);
        Wait(moment);
        Manager().StopBGM();
        EXPECT_NEAR(HeardAfter(1), 0, tolerance);
        Manager().PlayBGM();
        EXPECT_NEAR(HeardAfter(0.1f), map, tolerance) << "at its full volume";
    }
}

TEST_F(AudioManager, MenusGetTheirMusicBackAfterASong) {
    Manager().PlayBGMusic(Clip("menu"), false);
    Manager().PlayBGMusicTemp(Clip("map"), false);
    Manager().MakeRoomForSong();
    game.Open("Game");
    EXPECT_NEAR(HeardAfter(1.5f), 0, tolerance);
    EXPECT_FALSE(Clip("menu")->IsDecoded()) << "its memory is free for the song";
    game.Open("ModeSelect4");
    EXPECT_NEAR(HeardAfter(0.9f), 0, tolerance);
    game.Open("Game");
    EXPECT_NEAR(HeardAfter(0.5f), 0, tolerance) << "the player left before it came back";
    game.Open("ModeSelect4");
    EXPECT_NEAR(HeardAfter(1.2f), menu, tolerance);

    Manager().PlayBGMusicTemp(Clip("map"), false);
    game.Open("ModeSelect4");
    EXPECT_NEAR(HeardAfter(1.2f), map, tolerance) << "a scene keeps the music that it started";
}

TEST_F(AudioManager, ASeventhEffectCutsTheFirstOff) {
    std::vector<Shared<AudioClip>> clips;
    float all = 0;
    for (int i = 0; i < 7; ++i) {
        const float level = 0.01f * static_cast<float>(1 << i);
        clips.push_back(
            std::make_shared<AudioClip>(std::vector(5 * 48000, static_cast<std::int16_t>(level * 32767)), 1, 48000));
        all += level;
    }
    for (const auto& clip : clips) Manager().PlaySFX(clip);
    EXPECT_NEAR(HeardAfter(0.1f), (all - 0.01f) * AudioManager2::DEFAULT_VOLUME_VALUE, 0.002f);
    Wait(5);
    Manager().PlaySFX("se_bt_ok", "", 0.25f);
    EXPECT_NEAR(HeardAfter(0.1f), 0.1f, tolerance);
    Wait(5);
    Manager().EffectOn(false);
    Manager().PlaySFX("se_bt_ok", "", 0.25f);
    EXPECT_NEAR(HeardAfter(0.1f), 0, tolerance) << "off is off";
    EXPECT_EQ(Manager().object().GetAllInChildren<AudioSource>().size(), 7u) << "six for effects, one for music";
}

TEST_F(AudioManager, VolumesAreHeardAtOnceAndAfterARestart) {
    Manager().PlayBGMusic(Clip("menu"), false);
    Manager().PlaySFX("ten");
    EXPECT_NEAR(HeardAfter(0.1f), menu + 0.05f, tolerance);
    Manager().MusicOn(false);
    EXPECT_NEAR(HeardAfter(0.1f), 0.05f, tolerance);
    Manager().ChangeSFXVolume(1);
    EXPECT_NEAR(HeardAfter(0.1f), 0.1f, tolerance);
    Manager().object().DestroyNow();

    Manager().PlayBGMusic(Clip("menu"), true);
    EXPECT_NEAR(HeardAfter(1), 0, tolerance);
    Manager().PlaySFX("ten");
    EXPECT_NEAR(HeardAfter(0.1f), 0.1f, tolerance);
    Manager().Mute(true);
    EXPECT_TRUE(Manager().IsMute());
    EXPECT_NEAR(HeardAfter(0.1f), 0, tolerance);
    Manager().MusicOn(true);
    EXPECT_NEAR(HeardAfter(0.1f), menu, tolerance);
    EXPECT_FALSE(Manager().IsMute());
}

TEST_F(AudioManager, RepeatsARangeOfItsMusic) {
    Manager().PlayBGMusic(Clip("menu"), false);
    const auto position = [] { return Manager().bgmSource().Position(); };
    Manager().SetBGMLoop(true, 10, 12);
    Wait(5);
    EXPECT_NEAR(position(), 11, 0.1);
    Manager().StopBGM();
    EXPECT_NEAR(HeardAfter(3), 0, tolerance) << "its next round doesn't start it again";

    Manager().PlayBGM();
    Manager().SetBGMLoop(false, 10, 12);
    EXPECT_NEAR(HeardAfter(1.9f), menu, tolerance);
    EXPECT_NEAR(HeardAfter(0.2f), 0, tolerance);

    EXPECT_THAT(game.problems, IsEmpty());
    Manager().SetBGMLoop(true, 10, 10);
    Manager().SetBGMLoop(true, -2, -1);
    Manager().PlayBGMusic(Clip("menu"), false);
    Manager().SetBGMLoop(true, 10, 31);
    EXPECT_THAT(game.problems,
                ElementsAre("Loop end time must be bigger than loop start time", "Loop time must be bigger than 0",
                            "Loop time must be bigger than audio clip length"));
}

TEST_F(AudioManager, AMissingClipChangesNothing) {
    Manager().PlayBGMusic(Clip("menu"), false);
    Manager().PlayBGMusic("nothing");
    Manager().PlaySFX("nothing");
    Manager().PlaySFX(Shared<AudioClip>());
    EXPECT_NEAR(HeardAfter(1), menu, tolerance);
    EXPECT_THAT(game.problems, ElementsAre("Not found BGMusic: nothing", "Not found: nothing", "Not found"));
}

TEST_F(AudioManager, ScenesMakeSoundsWithoutCode) {
    game.Write("scenes/A.xml", R"(<scene>
        <object name="Sounds"><AudioManager2/><AudioSource/></object>
        <object name="Music">
            <PlaySoundOnEnable timeDelay="0.5" listAudioClip="Audio/ten, Audio/eleven"/>
        </object>
        <object name="Popup"><PlaySoundOnDisable listAudioClip="Audio/ten"/></object>
        <object name="Trigger"><PlaySoundTrigger listAudioClip="Audio/ten"/></object>
        <object name="Button"><Button/><ButtonSound buttonType="se_bt_ok"/></object>
    </scene>)");
    game.Open("A");
    EXPECT_NEAR(HeardAfter(0.4f), 0, tolerance);
    EXPECT_NEAR(HeardAfter(1), 0.1f * 0.5f + 0.2f * 0.3f, tolerance) << "ten seconds are an effect, eleven are music";
    EXPECT_EQ(Manager().GetBgmClip(), Clip("eleven"));
    Manager().MusicOn(false);
    Wait(10);
    EXPECT_NEAR(Heard(), 0, tolerance);

    Scenes::FindObject("Button")->Get<Button>()->Click();
    EXPECT_NEAR(HeardAfter(0.1f), 0.4f * 0.5f, tolerance);
    Scenes::FindObject("Trigger")->Get<DoTrigger>()->Trigger();
    EXPECT_NEAR(HeardAfter(1.1f), 0.1f * 0.5f, tolerance);
    Scenes::FindObject("Popup")->SetActive(false);
    EXPECT_NEAR(HeardAfter(0.1f), 2 * 0.1f * 0.5f, tolerance);
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(AudioManager, MusicThatWaitsIsPrecededBySilence) {
    Manager().PlayBGMusicTemp(Clip("menu"), false);
    auto& music = Object::Create("Music").Add<PlaySoundOnEnable>();
    music.object().SetActive(false);
    music.listAudioClip = {Clip("eleven")};
    music.timeDelay = 2;
    EXPECT_NEAR(HeardAfter(0.5f), menu, tolerance);
    music.object().SetActive(true);
    EXPECT_NEAR(HeardAfter(1), 0, tolerance) << "a fanfare can be heard alone";
    EXPECT_NEAR(HeardAfter(2), 0.2f * 0.3f, tolerance);
}

TEST_F(AudioManager, AFanfareEndsWithItsScreen) {
    game.Write("scenes/A.xml",
               R"(<scene><object name="Won"><PlaySoundOnEnable listAudioClip="Audio/ten"/></object></scene>)");
    game.Open("A");
    EXPECT_NEAR(HeardAfter(1), 0.1f * 0.5f, tolerance);
    Manager().ChangeSFXVolume(0.2f);
    EXPECT_NEAR(HeardAfter(0.1f), 0.1f * 0.2f, tolerance);
    game.Open("Game");
    EXPECT_NEAR(HeardAfter(0.1f), 0, tolerance);
}

TEST_F(AudioManager, ObjectsAboveItInTheSceneMayStartMusic) {
    game.Write("scenes/A.xml", R"(<scene>
        <object name="Music"><PlaySoundOnEnable listAudioClip="Audio/menu"/></object>
        <object name="Sounds"><AudioSource/><AudioManager2/></object>
    </scene>)");
    game.Open("A");
    EXPECT_NEAR(HeardAfter(1), menu, tolerance);
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(AudioManager, TheSoundSwitchAndItsTick) {
    game.Write("Audio/Mixer.xml", R"(<AudioMixer><channels><item name="Music Volume"/></channels></AudioMixer>)");
    game.Write("scenes/A.xml", R"(<scene><object name="Sounds">
        <AudioSource clip="Audio/menu" playOnEnable="true" mixer="Audio/Mixer" channel="Music Volume"/>
        <SoundManager mainMixer="Audio/Mixer" blip="Audio/ten" blop="Audio/eleven"/>
    </object></scene>)");
    Preferences::SetInt("Sound", 0);
    game.Open("A");
    EXPECT_NEAR(HeardAfter(0.1f), 0, tolerance);
    SoundManager::Instance().Sounds(true);
    EXPECT_NEAR(HeardAfter(0.1f), 0.5f, tolerance);

    SoundManager::Instance().Sounds(false);
    std::vector<float> ticks;
    for (float before = HeardAfter(0.1f); ticks.size() < 5; before += ticks.back()) {
        SoundManager::Instance().BitSound();
        ticks.push_back(std::round(10 * (HeardAfter(0.1f) - before)) / 10);
    }
    EXPECT_THAT(ticks, ElementsAre(0.1f, 0.2f, 0.2f, 0.2f, 0.1f));
}

}  // namespace
