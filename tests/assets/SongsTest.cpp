// Every arrow must come with its sung tone: players hear each hundredth of a second in which they part.
#include <map>
#include <optional>

#include "engine/sound/AudioClip.h"
#include "engine/storage/Json.h"
#include "engine/storage/Resources.h"
#include "tests/Game.h"

using namespace engine;

namespace {

double Energy(const AudioClip& clip, double from, double to) {
    const auto samples = clip.Samples();
    const auto at = [&](double time) {
        const auto frame = static_cast<std::size_t>(std::max(time, 0.0) * clip.SampleRate());
        return std::min(frame * static_cast<std::size_t>(clip.Channels()), samples.size());
    };
    double sum = 1;
    for (std::size_t i = at(from); i < at(to); ++i) sum += static_cast<double>(samples[i]) * samples[i];
    return sum;
}

// Where a tone begins near that time; nothing when it only follows from the one before.
std::optional<double> OnsetNear(double time, const AudioClip& clip) {
    constexpr double window = 0.012;  // two swings of the lowest tones
    constexpr double reach = 0.06, step = 0.001, clearRise = 4;
    double onset = 0, steepest = 0;
    for (double t = time - reach; t <= time + reach; t += step) {
        const double rise = Energy(clip, t, t + window) / Energy(clip, t - window, t);
        if (rise > steepest) steepest = rise, onset = t;
    }
    if (steepest < clearRise) return {};
    return onset;
}

class Song : public testing::TestWithParam<std::string> {};
INSTANTIATE_TEST_SUITE_P(Every, Song, testing::ValuesIn(Songs()));

TEST_P(Song, ItsArrowsBeginWithTheirTones) {
    World world({}, World::Assets::OfTheGame);
    const auto voices = Resources::Load<AudioClip>("Level/" + GetParam() + "_Voices");
    std::map<double, std::optional<double>> onsets;  // most arrows are in all three charts
    for (const char* difficulty : {"-easy", "", "-hard"}) {
        const std::string name = GetParam() + difficulty;
        const auto text = Resources::Load<TextAsset>("Level/" + name);
        ASSERT_TRUE(text) << "There is no chart " << name;
        int arrows = 0, heard = 0;
        double late = 0;
        Json chart = Json::Parse(text->text);
        for (Json& section : chart["song"]["notes"]) {
            for (Json& note : section["sectionNotes"]) {
                const double start = note[0].Number() / 1000;
                if (!onsets.contains(start)) onsets[start] = OnsetNear(start, *voices);
                const auto onset = onsets[start];
                ++arrows;
                if (!onset) continue;
                ++heard;
                late += *onset - start;
                EXPECT_NEAR(*onset, start, 0.02) << name;
            }
        }
        EXPECT_GT(heard, arrows / 2) << name << " has too few arrows that begin with a tone";
        EXPECT_NEAR(late / heard, 0, 0.005) << name;
    }
}

// The left one has the lanes 0 and 1, the right one 2 and 3. Only hard charts need both at once.
TEST(Songs, TwoThumbsCanPlayEveryChart) {
    constexpr double leastRest = 170;  // milliseconds
    World world({}, World::Assets::OfTheGame);
    std::vector<std::string> names = Resources::List("Level", typeid(TextAsset));
    std::ranges::copy(Resources::List("LevelCharacterTest", typeid(TextAsset)), std::back_inserter(names));
    ASSERT_THAT(names, testing::Not(testing::IsEmpty()));
    for (const std::string& name : names) {
        std::map<std::pair<bool, int>, double> ends;  // of what each thumb of each singer did last
        Json chart = Json::Parse(Resources::Load<TextAsset>(name)->text);
        for (Json& section : chart["song"]["notes"]) {
            const bool isPlayer = section["mustHitSection"].Bool();
            for (Json& note : section["sectionNotes"]) {
                const double start = note[0].Number();
                const int thumb = note[1].Int() / 2;
                double& end = ends[{isPlayer, thumb}];
                EXPECT_GE(start - end, leastRest) << name << " hurries a thumb at " << start / 1000 << " s";
                end = start + note[2].Number();
                if (name.ends_with("-hard")) continue;
                EXPECT_GT(start, (ends[{isPlayer, 1 - thumb}])) << name << " needs both at " << start / 1000 << " s";
            }
        }
    }
}

// Within a bar, where one thumb would have the time, and with few exceptions: a melody can rise further than there are
// arrows, and around quick ones the thumbs take turns.
TEST(Songs, ArrowsGoToTheRightWhenTheMelodyRises) {
    constexpr double thumbNeeds = 210;  // milliseconds
    World world({}, World::Assets::OfTheGame);
    int allSteps = 0, allWrong = 0;
    for (const std::string& name : Resources::List("Level", typeid(TextAsset))) {
        int steps = 0, wrong = 0;
        Json chart = Json::Parse(Resources::Load<TextAsset>(name)->text);
        for (Json& section : chart["song"]["notes"]) {
            Json* last = nullptr;
            for (Json& note : section["sectionNotes"]) {
                if (last && (*last)[0].Number() == note[0].Number()) continue;  // the second of two at once
                const double end = last ? (*last)[0].Number() + (*last)[2].Number() : note[0].Number();
                if (note[0].Number() - end >= thumbNeeds && (*last)[4].Int() != note[4].Int()) {
                    ++steps;
                    wrong += ((*last)[4].Int() < note[4].Int()) != ((*last)[1].Int() < note[1].Int());
                }
                last = &note;
            }
        }
        EXPECT_GT(steps, 0) << name;
        EXPECT_LE(wrong, steps / 7) << name;
        allSteps += steps;
        allWrong += wrong;
    }
    EXPECT_LE(allWrong, allSteps / 20);
}

}  // namespace
