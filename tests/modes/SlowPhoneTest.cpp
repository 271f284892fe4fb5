// Phones that show few pictures a second, or stand still for a moment: who is in time is in time there, too.
#include <SDL.h>

#include "engine/input/Devices.h"
#include "engine/window/Screen.h"
#include "tests/WholePlay.h"

using namespace game;

namespace {

// Fingers on a real touch screen, which hit every note exactly. The game learns from the system what they did during a
// frame, and when that was.
class TouchScreen : public Fingers {
public:
    float frame = 0;  // the length of the next one, in seconds

    void Move(const GameController& play) override {
        now_ = play.musicController->GetCurrentTimePlay();
        play.notes.ForEach([&](BoxBase& note) {
            const std::tuple id(note.noteStartTime, note.lane, note.isNoteDownToUp);
            if (!note.ActsOnTapArea() || note.noteStartTime > now_ + frame || !touched_.insert(id).second) return;
            const float line = play.GetPerfectArea(note.isNoteDownToUp)->WorldPosition().y;
            const float row = play.isTwoBopsterMode ? line : play.GetTapHeight();
            const Vector2 place = play.mainCamera->WorldToScreen({note.object().WorldPosition().x, row, 0}) /
                                  Vector2(Screen::Width(), Screen::Height());
            const float length = note.IsLongNote() ? note.sizeY / play.boxSpeed : 0.05f;
            coming_.insert({note.noteStartTime, {SDL_FINGERDOWN, ++finger_, place}});
            coming_.insert({note.noteStartTime + length, {SDL_FINGERUP, finger_, place}});
        });
        while (!coming_.empty() && coming_.begin()->first <= now_ + frame) {
            const auto [time, touch] = *coming_.begin();
            Tell(touch, now_ + frame - time);
            coming_.erase(coming_.begin());
        }
    }

private:
    struct Happening {
        SDL_EventType type;
        SDL_FingerID finger;
        Vector2 place;
    };

    static void Tell(const Happening& touch, float age) {
        SDL_Event event{};
        event.type = touch.type;
        event.tfinger.timestamp = SDL_GetTicks() - static_cast<Uint32>(age * 1000);
        event.tfinger.fingerId = touch.finger;
        event.tfinger.x = touch.place.x;
        event.tfinger.y = 1 - touch.place.y;
        Devices::Read(event);
    }

    float now_ = 0;
    SDL_FingerID finger_ = 0;
    std::multimap<float, Happening> coming_;          // by their time in the music
    std::set<std::tuple<float, int, bool>> touched_;  // notes, by their time, lane and direction
};

class SlowPhone : public WholePlay, public testing::WithParamInterface<std::pair<const char*, GameMode>> {};

TEST_P(SlowPhone, LosesNoTapOfAPerfectPlayer) {
    for (const bool freezes : {false, true}) {
        Start(GetParam().second, DifficultMode::hard, "no-ticket");
        auto screen = std::make_unique<TouchScreen>();
        for (int i = 0; play && i < 10'000; ++i) {
            screen->frame = !freezes ? 0.1f : i % 200 == 0 ? 0.5f : 1.0f / 60;
            if (play->isPlaying()) screen->Move(*play);
            game.Step(1, screen->frame);
        }
        EXPECT_EQ(DataTransaction::Instance().missCount, 0) << (freezes ? "with half a second lost" : "always slow");
        EXPECT_EQ(DataTransaction::Instance().gameAccuracy, 100);
    }
}

INSTANTIATE_TEST_SUITE_P(In, SlowPhone,
                         testing::Values(std::pair("FreePlay", GameMode::FreePlay),
                                         std::pair("NoteUp", GameMode::FreePlayNoteUp),
                                         std::pair("Landscape", GameMode::FreePlayLandscape),
                                         std::pair("TwoPlayers", GameMode::TwoBopster)),
                         [](const auto& test) { return test.param.first; });

}  // namespace
