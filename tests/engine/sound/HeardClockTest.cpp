#include "engine/sound/HeardClock.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/sound/Playhead.h"

using namespace engine;

namespace {

// A device that mixes 23 ms at a time, 80 ms ahead of the ear, and reports that with a delay; a game with uneven
// frames, one of which takes half a second; a song that is slowed down in the middle. The true place is known.
TEST(HeardClock, FollowsTheEarBetweenTheReportsOfTheDevice) {
    constexpr double period = 1024 / 44100.0, latency = 0.08, slowedAt = 130 * period;
    const auto placeAt = [](double moment) { return moment < slowedAt ? moment : slowedAt + (moment - slowedAt) / 2; };
    HeardClock ear;
    Playhead playhead;
    double now = 0, lastPlace = 0;
    for (int frame = 0; frame < 600; ++frame) {
        const double seconds = frame == 400 ? 0.5 : 1 / 60.0 + (frame * 7 % 11 - 5) * 0.0005;
        now += seconds;
        const double mixed = std::floor(now / period) * period;
        playhead.Report(mixed, placeAt(mixed));
        const double place = playhead.At(ear.Advance(seconds, mixed, latency));
        ASSERT_GE(place, lastPlace);
        if (frame > 120) {
            const double moved = placeAt(now - latency) - placeAt(now - latency - seconds);
            ASSERT_NEAR(place, placeAt(now - latency), 0.002) << "frame " << frame;
            ASSERT_NEAR(place - lastPlace, moved, 0.02 * seconds) << "frame " << frame;
        }
        lastPlace = place;
    }
}

// As wireless headphones do while they connect: they take the first piece, and the rest a second later.
TEST(HeardClock, WaitsForADeviceThatStandsStill) {
    constexpr double frame = 1 / 60.0, piece = 0.01, latency = 0.03, halt = 1;
    HeardClock ear;
    double now = 0;
    for (int i = 1; i < 180; ++i) {
        const double sounding = std::max(0.0, i * frame - halt);
        const double mixed = latency + std::floor(sounding / piece) * piece;
        const double last = now;
        now = ear.Advance(frame, mixed, latency);
        EXPECT_LT(now, mixed + 0.11) << "frame " << i;
        EXPECT_LT(now - last, 1.5 * frame) << "frame " << i;
        if (i > 120) EXPECT_NEAR(now, sounding, 0.01) << "frame " << i;
    }
}

}  // namespace
