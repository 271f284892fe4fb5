// Somebody whose headphones are late finds that out on the screens for it, and then plays a song with them. What counts
// is only what comes out of the game: the sound, and where the notes are.
#include <cmath>
#include <deque>
#include <random>

#include "battle/charts/LevelData.h"
#include "core/settings/SettingController.h"
#include "engine/input/Input.h"
#include "engine/interface/Button.h"
#include "engine/interface/Canvas.h"
#include "engine/services/ServiceSettings.h"
#include "engine/sound/Sound.h"
#include "menus/settings/SettingAdjustLatencyAudioController.h"
#include "menus/settings/SettingMusicDelayController.h"
#include "tests/HeardPlay.h"

using namespace game;

namespace {

constexpr double frame = 1.0 / 60;

class LateEars : public HeardPlay, public testing::WithParamInterface<double> {
protected:
    LateEars() {
        ServiceSettings::Set("device.bluetooth", "true");
        SettingController::CurrentAudioOutputDeviceSelected = "bluetooth";
        Object::Create("LevelController")
            .Add<LevelController>()
            .PrepareListSong(Resources::Load<SongData>("songs/SongData"));
    }

    void Open(const std::string& screen) {
        game.Open("Gallery");
        Object& canvas = Object::Create("Canvas");
        canvas.Add<Canvas>().sortingOrder = 10;
        panel = Instantiate(Resources::Load<Template>("menus/settings/" + screen)->Root(), &canvas);
        panel->SetActive(true);
        game.Step(60);
    }

    Vector2 PlaceOf(const std::string& button) const {
        for (const Button* each : panel->GetAllInChildren<Button>()) {
            const Object& at = each->object();
            if (at.name == button) return Vector2(at.ToWorld() * Vector4(at.LocalRect().Center(), 0, 1));
        }
        ADD_FAILURE() << "There is no " << button;
        return {};
    }
    void Press(const std::string& button) {
        Input::FeedTouch(0, TouchPhase::Began, PlaceOf(button));
        Input::FeedTouch(0, TouchPhase::Ended, PlaceOf(button));
        Step(3);
    }

    // Taps that are due happen in the middle of frames.
    void Step(int frames = 1) {
        for (int i = 0; i < frames; ++i) {
            while (!taps.empty() && taps.front() < now + frame) {
                const auto age = static_cast<float>(now + frame - taps.front());
                Input::FeedTouch(1, TouchPhase::Began, PlaceOf("Tap"), age);
                Input::FeedTouch(1, TouchPhase::Ended, PlaceOf("Tap"));
                taps.pop_front();
            }
            game.Step();
            Listen();
            now += frame;
        }
    }

    // Remembers when it becomes loud after a silence.
    void Listen() {
        const auto heard = Sound::Heard();
        for (std::size_t i = 0; i < heard.size(); i += 2) {
            if (std::abs(heard[i]) < 0.02f) continue;
            const double time = now + static_cast<double>(i / 2) / Sound::sampleRate;
            if (time > lastSound + 0.5) OnSound(time);
            lastSound = time;
        }
    }
    std::function<void(double)> OnSound = [](double) {};

    // A person hears what the device plays now after the delay of the headphones, and is never exact: too early as
    // often as too late.
    void TapFor(double sound) {
        off = off > 0 ? -off : std::abs(jitter(random));
        taps.push_back(sound + GetParam() + off);
    }

    void PlayAndCompare() {
        game.Open("Gallery");
        Start(GameMode::FreePlay);
        play->musicController->musicPlayer->SetVolume(false, 0);  // the instruments
        const int frames = static_cast<int>(30 / frame);
        for (int i = 0; i < frames; ++i) {
            game.Step();
            ListenAndLook();
        }
        EXPECT_NEAR(Lateness(crossings), GetParam(), 0.025);
    }

    Ref<Object> panel;
    double now = 0, lastSound = -1;
    std::deque<double> taps;
    std::mt19937 random{7};
    std::normal_distribution<double> jitter{0, 0.03};
    double off = 0;
};
INSTANTIATE_TEST_SUITE_P(Some, LateEars, testing::Values(0, 0.12, 0.23, 0.4));

TEST_P(LateEars, HearNotesInTimeAfterTappingToTheClick) {
    Open("LatencyAdjust");
    OnSound = [this](double click) { TapFor(click); };
    Step(static_cast<int>(17 / frame));
    Press("Save");
    EXPECT_FALSE(panel->IsActive());
    PlayAndCompare();
}

TEST_P(LateEars, HearNotesInTimeAfterTappingToASong) {
    Open("LatencyCheck");
    LevelData chart;
    chart.Init(Resources::Load<TextAsset>("Level/tutorial"));
    OnSound = [&](double start) {
        double last = 0;
        for (const BoxBaseData& note : chart.boxesOriginal) {  // nobody taps all of them
            if (note.start_time < last + 0.3 || note.start_time > 25) continue;
            last = note.start_time;
            TapFor(start + last);
        }
        OnSound = [](double) {};
    };
    Press("Start");
    Step(static_cast<int>(27 / frame));
    Press("Save");
    EXPECT_FALSE(panel->IsActive());
    PlayAndCompare();
}

}  // namespace
