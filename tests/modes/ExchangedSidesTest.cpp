// A chart whose sides are exchanged, and whose song says so, is played like the one that it was made from.
#include <map>

#include "engine/animation/PosedFigure.h"
#include "engine/base/Text.h"
#include "engine/storage/Resources.h"
#include "tests/WholePlay.h"

using namespace game;
using testing::FloatNear;
using testing::Pointwise;

namespace {

// Each mode is played from both sides with the chart as it is, then again after ExchangeSides, and
// what Play has seen must agree.
class ExchangedSides : public WholePlay, public testing::WithParamInterface<GameMode> {
protected:
    struct Seen {
        std::set<std::pair<float, bool>> hits;  // those of the fingers, by the time of their note and its direction
        std::map<std::string, std::vector<float>> openings;  // of each singer's mouth
    };

    void SetUp() override { Start(GetParam(), DifficultMode::normal, song); }

    Seen Play(bool asOpponent) {
        LevelController& level = *LevelController::ins;
        level.StartGame(GetParam(), song, false);
        // The side is chosen between StartGame and Open, so that the scene already opens with it.
        level.isSwapCharacter = asOpponent;
        Open(GetParam());
        Seen seen;
        fingers->plan = [&](const BoxBase& note) {
            // A set keeps one entry however often the plan is asked about a note. Notes with the
            // same time and direction also become one.
            seen.hits.emplace(note.noteStartTime, note.isNoteDownToUp);
            return Fingers::Hit();
        };
        std::map<std::string, bool> wasOpen;
        StepUntil([&] {
            const float now = play->musicController->GetCurrentTimePlay();
            for (const auto& singer : {play->mapData->myPlayer, play->mapData->opPlayer}) {
                const std::string& name = singer->object().name;
                const bool isOpen = static_cast<PosedFigure&>(*singer->spriteRenderer->sprite).Find("MouthOpen")->shown;
                // Only the change from shut to open is noted. For shut, open, open, the first open
                // finds false and adds the time, the second finds true and adds nothing. A singer
                // not met before counts as shut.
                if (isOpen && !std::exchange(wasOpen[name], isOpen)) seen.openings[name].push_back(now);
                wasOpen[name] = isOpen;
            }
            return now > 14;
        });
        return seen;
    }

    void ExchangeSides() {
        LevelController::ins->GetSong(song)->isDataSwap = true;
        const auto write = [&](const char* from, const char* to) {
            constexpr const char* side = "\"mustHitSection\": {0}";
            chart->text = Replaced(chart->text, Format(side, from), Format(side, to));
        };
        // The detour is needed: if true became false directly, the next step would turn all
        // sections to true.
        write("true", "other");
        write("false", "true");
        write("other", "false");
    }

    static constexpr const char* song = "cold-wash";
    const Shared<TextAsset> chart = Resources::Load<TextAsset>(std::string("Level/") + song);
};

TEST_P(ExchangedSides, AreSungByTheSame) {
    // The list is evaluated from left to right, so false and true serve as indexes below. Both
    // plays must come before the sides are exchanged.
    const Seen expected[] = {Play(false), Play(true)};
    EXPECT_EQ(expected[0].openings.size(), 2);
    // If both sides had the same notes, the comparison below could not tell them apart.
    EXPECT_NE(expected[0].hits, expected[1].hits);
    ExchangeSides();
    for (const bool asOpponent : {false, true}) {
        const Seen seen = Play(asOpponent);
        EXPECT_EQ(seen.hits, expected[asOpponent].hits);
        // Pointwise also demands equally many openings, while each time may differ by 0.05
        // seconds.
        for (const auto& [singer, times] : expected[asOpponent].openings) {
            EXPECT_THAT(seen.openings.at(singer), Pointwise(FloatNear(0.05f), times)) << singer;
        }
    }
}

using enum GameMode;
INSTANTIATE_TEST_SUITE_P(In, ExchangedSides,
                         testing::Values(FreePlay, StoryMode, FreePlayNoteUp, FreePlayLandscape, FreePlayShottingGame,
                                         SkylaneFreePlay, TwoBopster),
                         [](const auto& test) { return std::string(EnumName(test.param)); });

}  // namespace
