#include <algorithm>

#include "engine/time/Time.h"
#include "engine/window/Screen.h"
#include "tests/battle/SmallPlay.h"

using namespace game;
using testing::IsEmpty;

namespace {

// A note every 0.3 s, short and long, of both sides.
std::vector<SmallPlay::Written> Chart() {
    std::vector<SmallPlay::Written> notes;
    for (int i = 0; i < 100; ++i) {
        notes.push_back({0.3f * static_cast<float>(i), i % 4, i % 5 == 0 ? 0.6f : 0, i % 3 == 0});
    }
    return notes;
}

struct Happening {
    float at;  // seconds since the first note began to move
    std::function<void(SmallPlay&)> what;
};

TEST(NoteClock, EveryNoteIsOnTheLineAtItsTimeInTheMusicWhateverHappens) {
    using P = SmallPlay;
    const auto pause = [](P& play) { play.PauseGame(); };
    const auto resume = [](P& play) { play.Begin(true); };
    const auto wide = [](P&) { Screen::SetOrientation(Orientation::LandscapeLeft); };
    const auto narrow = [](P&) { Screen::SetOrientation(Orientation::Portrait); };
    struct Case {
        const char* about;
        std::vector<Happening> happenings = {};
        float skippedFrom = 0, skippedTo = 0;  // of the chart
        float ownDelay = 0;                    // milliseconds
        bool isNoteDownToUp = false;
        float gameSpeed = 1;
        float frame = 1.0f / 60;
    };
    const Case cases[] = {
        {.about = "a plain start"},
        {.about = "notes that rise", .isNoteDownToUp = true},
        {.about = "headphones that are late", .ownDelay = 150},
        {.about = "slow frames", .frame = 0.2f},
        {.about = "a song that begins in the middle",
         .happenings = {{0, [](P& play) { play.SkipTime(5), play.Begin(); }}},
         .skippedTo = 5},
        {.about = "the same, before the speed is known",
         .happenings = {{0, [](P& play) { play.SkipTime(5), play.resetSpeed(), play.ResetPools(true), play.Begin(); }}},
         .skippedTo = 5},
        {.about = "twice as fast at once", .happenings = {{6, [](P& play) { play.AddScrollSpeed(6.25f, 0); }}}},
        {.about = "half as fast at once", .happenings = {{6, [](P& play) { play.ChangeScrollSpeed(0.5f, 0); }}}},
        {.about = "faster and slower over time",
         .happenings = {{4, [](P& play) { play.ChangeScrollSpeed(2, 2); }},
                        {5, [](P& play) { play.ChangeScrollSpeed(0.7f, 3); }}}},
        {.about = "rising notes get faster",
         .happenings = {{6, [](P& play) { play.AddScrollSpeed(6.25f, 1); }}},
         .isNoteDownToUp = true},
        {.about = "faster while the music is still to come",
         .happenings = {{0.5f, [](P& play) { play.AddScrollSpeed(3, 0); }}}},
        {.about = "the line moves, at once and over time",
         .happenings = {{3, [](P& play) { play.tapAreaPositionY = -2, play.UpdateTapAreaPosition(0); }},
                        {6, [](P& play) { play.tapAreaPositionY = -4, play.UpdateTapAreaPosition(0.5f); }}}},
        {.about = "the screen is turned, and turned back, also before the music and in a pause",
         .happenings = {{0.5f, wide}, {4, narrow}, {5, pause}, {5.1f, wide}, {9, resume}, {11, narrow}}},
        {.about = "the same with rising notes",
         .happenings = {{0.5f, wide}, {4, narrow}, {5, pause}, {5.1f, wide}, {9, resume}, {11, narrow}},
         .isNoteDownToUp = true},
        {.about = "a pause", .happenings = {{5, pause}, {9, resume}}},
        {.about = "a pause before the music", .happenings = {{0.5f, pause}, {2, resume}}},
        {.about = "two seconds back with a new count-in, as for a revival",
         .happenings = {{8, [](P& play) { play.PauseGame(), play.SeekToTime(play.MusicTime() - 2), play.Begin(); }}}},
        {.about = "back in the song", .happenings = {{8, [](P& play) { play.SeekToTime(2); }}}},
        {.about = "ahead in the song",
         .happenings = {{4, [](P& play) { play.SkipTime(8); }}},
         .skippedFrom = 1.9f,
         .skippedTo = 10.3f},
        {.about = "everything twice as fast",
         .happenings = {{4, [](P& play) { play.changeGameSpeed(2); }}, {8, [](P& play) { play.changeGameSpeed(1); }}},
         .gameSpeed = 2},
        {.about = "slow motion, which the music doesn't follow", .happenings = {{4, [](P&) { Time::SetScale(0.5f); }}}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.about);
        Game game;
        P& play = P::Open(game, Chart(), c.isNoteDownToUp);
        play.noteTimeDelay = c.ownDelay;
        play.Begin();
        auto next = c.happenings.begin();
        for (float now = 0; now < 14; now += c.frame) {
            for (; next != c.happenings.end() && next->at <= now; ++next) next->what(play);
            game.Step(1, c.frame);
        }

        const float delay = c.ownDelay / 1000;
        for (const auto& crossing : play.crossings) {
            EXPECT_NEAR(crossing.music, crossing.start + delay, c.frame * c.gameSpeed + 0.002f);
        }
        for (const auto& note : Chart()) {
            const bool isSkipped = note.start >= c.skippedFrom && note.start <= c.skippedTo && c.skippedTo > 0;
            if (isSkipped || note.start + delay > play.MusicTime() - c.frame) continue;
            EXPECT_GT(std::ranges::count(play.crossings, note.start, &P::Crossing::start), 0) << note.start;
        }
        EXPECT_GT(play.MusicTime(), 5);
        EXPECT_THAT(game.problems, IsEmpty());
    }
}

TEST(NoteClock, AllLanesAreSeenAfterEveryChangeOfTheScreensShape) {
    Game game;
    SmallPlay& play = SmallPlay::Open(game, Chart());
    play.Begin();
    for (const auto& [shape, isPaused] : {std::pair{Orientation::LandscapeLeft, false},
                                          {Orientation::Portrait, false},
                                          {Orientation::LandscapeLeft, true},
                                          {Orientation::Portrait, true}}) {
        if (isPaused) play.PauseGame();
        Screen::SetOrientation(shape);
        game.Step();
        const float height = play.mainCamera->orthographicSize;
        const float width = height * play.mainCamera->Aspect();
        EXPECT_NEAR(shape == Orientation::Portrait ? width : height * 0.6f, 3.2f, 0.001f);
        EXPECT_FLOAT_EQ(play.topTransform->position.y, height);
        EXPECT_FLOAT_EQ(play.bottom1Transform->position.y, -height);
        EXPECT_NEAR(play.tTapArea->position.y / height, play.tapAreaPositionY / 6.4f, 0.001f);
    }
}

TEST(NoteClock, EarlyNotesComeDownAlsoWhileTheLineComesIn) {
    Game game;
    SmallPlay& play = SmallPlay::Open(game, {{0.1f}});
    play.tTapArea->SetActive(false);
    play.Begin();
    float last = play.defaulBoxPos[0]->position.y;
    for (int i = 0; i < 60; ++i) {
        if (i == 10) play.ChangeTapArea(&Object::Create("Other targets"));
        game.Step();
        const BoxBase* note = play.FindNote(0.1f);
        if (!note) continue;
        EXPECT_LT(note->object().position.y + play.boxsContainer->position.y, last);
        last = note->object().position.y + play.boxsContainer->position.y;
    }
    EXPECT_TRUE(play.FindNote(0.1f));
    EXPECT_EQ(play.tTapArea->position.y, -3);
}

}  // namespace
