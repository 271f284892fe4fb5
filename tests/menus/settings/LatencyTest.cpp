// Somebody whose headphones are late finds that out on the screens for it, and then plays a song with them. What counts
// is only what comes out of the game: the sound, and where the notes are.
#include <cmath>
#include <deque>
#include <random>
#include <ranges>

#include "battle/charts/LevelData.h"
#include "core/settings/SettingController.h"
#include "engine/input/Input.h"
#include "engine/interface/Button.h"
#include "engine/services/ServiceSettings.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "media/AudioManager2.h"
#include "menus/settings/SettingAdjustLatencyAudioController.h"
#include "menus/settings/SettingMusicDelayController.h"
#include "menus/settings/SettingsPanel.h"
#include "tests/HeardPlay.h"

using namespace game;

namespace {

constexpr double frame = 1.0 / 60;

class LateEars : public HeardPlay {
protected:
    LateEars() { ServiceSettings::Set("device.bluetooth", "true"); }

    void OpenHome() {
        Object::Create("LevelController")
            .Add<LevelController>()
            .PrepareListSong(Resources::Load<SongData>("catalogue/SongData"));
        game.Open("Home");
        game.Step(60);
    }

    static Button& FindButton(std::string_view name) {  // the top one
        const auto buttons = Scenes::FindAll<Button>();
        for (Button* button : std::views::reverse(buttons)) {
            if (button->object().name == name) return *button;
        }
        throw std::runtime_error("There is no button " + std::string(name));
    }
    static Vector2 PlaceOf(std::string_view button) {
        const Object& object = FindButton(button).object();
        return Vector2(object.ToWorld() * Vector4(object.LocalRect().Center(), 0, 1));
    }
    void Press(std::string_view button) {
        Input::FeedTouch(0, TouchPhase::Began, PlaceOf(button));
        Input::FeedTouch(0, TouchPhase::Ended, PlaceOf(button));
        Wait(0.1);
    }
    void OpenFromSettings(std::string_view button) {
        FindButton("SettingsButton").Click();
        Wait(0.1);
        FindButton(button).Click();
        Wait(1);
    }

    // Taps that are due happen in the middle of frames.
    void Wait(double seconds) {
        for (const double end = now + seconds; now < end; now += frame) {
            while (!taps.empty() && taps.front() < now + frame) {
                const auto age = static_cast<float>(now + frame - taps.front());
                if (usesKeys) {
                    Input::FeedKey("J", true, age);
                    Input::FeedKey("J", false);
                } else {
                    Input::FeedTouch(1, TouchPhase::Began, PlaceOf("Tap"), age);
                    Input::FeedTouch(1, TouchPhase::Ended, PlaceOf("Tap"));
                }
                taps.pop_front();
            }
            game.Step();
            Listen();
        }
    }

    // Notices when it becomes loud.
    void Listen() {
        const auto heard = Sound::Heard();
        for (std::size_t i = 0; i < heard.size(); i += 2) {
            if (std::abs(heard[i]) < loud) continue;
            const double time = now + static_cast<double>(i / 2) / Sound::sampleRate;
            if (time > lastSound + 0.5 && onSound) onSound(time);
            lastSound = time;
        }
    }

    // A person hears what the device plays now after the delay of the headphones, and is never exact: too early as
    // often as too late.
    void TapFor(double sound) {
        off = off > 0 ? -off : std::abs(jitter(random));
        taps.push_back(sound + delay + off);
    }
    void TapToClicks(double seconds) {
        loud = 0.2f;
        onSound = [this](double click) { TapFor(click); };
        Wait(seconds);
        onSound = {};
        taps.clear();
    }

    double delay = 0.2;  // of the headphones
    bool usesKeys = false;
    double now = 0, lastSound = -1;
    float loud = 0.02f;
    std::function<void(double)> onSound;
    std::deque<double> taps;
    std::mt19937 random{7};
    std::normal_distribution<double> jitter{0, 0.03};
    double off = 0;
};

class Calibrated : public LateEars, public testing::WithParamInterface<double> {
protected:
    Calibrated() {
        delay = GetParam();
        OpenHome();
    }

    void PlayAndCompare() {
        LevelController::ins->object().DestroyNow();
        Start(GameMode::FreePlay);
        play->musicController->musicPlayer->SetVolume(false, 0);  // the instruments
        for (double time = 0; time < 30; time += frame) {
            game.Step();
            ListenAndLook();
        }
        EXPECT_NEAR(Lateness(crossings), delay, 0.025);
    }
};
INSTANTIATE_TEST_SUITE_P(Some, Calibrated, testing::Values(0, 0.12, 0.23, 0.4));

TEST_P(Calibrated, NotesComeWhenTheyAreHeardAfterTappingToClicks) {
    OpenFromSettings("ToClick");
    TapToClicks(17);
    Press("Save");
    PlayAndCompare();
}

TEST_P(Calibrated, NotesComeWhenTheyAreHeardAfterTappingToASong) {
    OpenFromSettings("ToSong");
    LevelData chart;
    chart.Init(Resources::Load<TextAsset>("Level/tutorial"));
    onSound = [&](double start) {
        double last = 0;
        for (const BoxBaseData& note : chart.boxesOriginal) {  // nobody taps all of them
            if (note.start_time < last + 0.3 || note.start_time > 25) continue;
            last = note.start_time;
            TapFor(start + last);
        }
        onSound = {};
    };
    Press("Start");
    Wait(27);
    Press("Save");
    PlayAndCompare();
}

TEST_F(LateEars, SeeTheMeanOfTapsThatBelongToNotes) {
    OpenHome();
    OpenFromSettings("ToSong");
    onSound = [this](double start) {
        taps = {start + 2.0405, start + 2.0705, start + 2.5605};  // the second one belongs to none
        onSound = {};
    };
    Press("Start");
    Wait(6);
    const auto& screen = *Scenes::Find<SettingMusicDelayController>();
    EXPECT_EQ(screen.offsetText->text, "You hear everything 50 ms late.");
    screen.offsetText->object().Get<Button>()->Click();
    Wait(0.1);
    EXPECT_EQ(screen.currentOffsetTimeSliderText->text, "50ms");
}

TEST_F(LateEars, CanChooseTheDelayInSteps) {
    OpenHome();
    OpenFromSettings("ToClick");
    auto& screen = *Scenes::Find<SettingAdjustLatencyAudioController>();
    const std::tuple<const char*, int, const char*> presses[] = {{"Less", 0, "400ms"},
                                                                 {"More", 5, "450ms"},
                                                                 {"More", 60, "1000ms"},
                                                                 {"Less", 201, "-1000ms"},
                                                                 {"Reset", 1, "400ms"}};
    for (const auto& [button, times, expected] : presses) {
        for (int i = 0; i < times; ++i) FindButton(button).Click();
        EXPECT_EQ(screen.offsetTimeText->text, expected);
    }
}

TEST_F(LateEars, AreMeasuredInAPauseToo) {
    usesKeys = true;
    Start();
    StepUntil([&] { return play->musicController->GetCurrentTimePlay() > 6; });
    Press("Pause");
    const float time = play->musicController->GetCurrentTimePlay();
    OpenFromSettings("ToClick");
    TapToClicks(17);
    Press("Save");
    EXPECT_EQ(play->musicController->GetCurrentTimePlay(), time);
    EXPECT_EQ(Time::Scale(), 0);
    Press("Back");
    Press("Play");
    play->musicController->musicPlayer->SetVolume(false, 0);  // the instruments
    for (double seconds = 0; seconds < 25; seconds += frame) {
        game.Step();
        ListenAndLook();
    }
    EXPECT_NEAR(Lateness(crossings), delay, 0.025);
}

TEST_F(LateEars, AreAskedAfterASong) {
    Start(GameMode::FreePlay, DifficultMode::normal, "spin-cycle");
    play->EndSong();
    Wait(4);
    Input::FeedTouch(0, TouchPhase::Began, {360, 700});  // beside the question
    Input::FeedTouch(0, TouchPhase::Ended, {360, 700});
    Wait(3);
    Press("Yes");
    TapToClicks(17);
    Press("Save");
    EXPECT_NEAR(SettingController::GetTimeNoteDelay("bluetooth"), delay * 1000, 20);
    Wait(1);
    Press("Continue");
    StepUntil([&] { return !play; }, 3);
    EXPECT_EQ(Scenes::ActiveName(), "GameResult1");
}

TEST_F(LateEars, CanStopInTheMiddleOfTheSong) {
    OpenHome();
    const auto isLoud = [] { return std::ranges::any_of(Sound::Heard(), [](float s) { return std::abs(s) > 0.02f; }); };
    AudioManager2::Instance().PlayBGMusic("menuTheme");
    OpenFromSettings("ToSong");
    EXPECT_FALSE(AudioManager2::Instance().IsPlayingBGM());
    for (int round = 0; round < 2; ++round) {
        Press("Start");
        taps = {now + 4.2, now + 4.7, now + 5.2};
        Wait(7);
        Press(round == 0 ? "Again" : "Back");
    }
    EXPECT_TRUE(AudioManager2::Instance().IsPlayingBGM());
    AudioManager2::Instance().StopBGM();
    Wait(1);
    EXPECT_FALSE(isLoud());
    FindButton("ToSong").Click();  // closed before the song is there
    FindButton("Back").Click();
    Wait(1);
    EXPECT_EQ(SettingController::GetTimeNoteDelay("bluetooth"), 400) << "nobody has saved anything";
    EXPECT_THAT(game.problems, testing::IsEmpty());
}

TEST_F(LateEars, CanChooseADelayWhenThereIsNoSong) {
    game.Open("Home");
    game.Step(60);
    LevelController::ins->listSong = LevelController::ins->allSongs = {};
    OpenFromSettings("ToSong");
    EXPECT_THROW(FindButton("Start"), std::runtime_error);
    Scenes::Find<SettingMusicDelayController>()->offsetTimeSlider->value = -12.7f;
    Wait(0.1);
    Press("Save");
    EXPECT_EQ(SettingController::GetTimeNoteDelay("bluetooth"), -13);
    EXPECT_EQ(Scenes::Find<SettingsPanel>()->txtDelayTime->text, "-13ms");
}

}  // namespace
