// What becomes of a chart when it is played with the ball.
#include "engine/storage/Resources.h"
#include "modes/ball/SkylaneLevelData.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::FieldsAre;

namespace {

TextAsset Chart(const std::string& text) {
    TextAsset asset;
    asset.text = text;
    return asset;
}

// Time, lane, whether it is the player's, length, and whether it is a later slice, and the last one.
auto Notes(const Skylane::SkylaneLevelData& chart) {
    std::vector<std::tuple<float, int, bool, float, bool, bool>> notes;
    for (const auto& note : chart.listNotesData) {
        notes.emplace_back(note->time, note->lane, note->mustHit, note->length, note->isSlice, note->isLastSlice);
    }
    return notes;
}

TEST(BallChart, CutsLongNotesIntoSlices) {
    Game game;
    Skylane::SkylaneLevelData chart;
    chart.Init(std::make_shared<TextAsset>(Chart(R"({"song": {"bpm": 120, "speed": 1, "notes": [
        {"mustHitSection": true, "sectionNotes": [[1500, 2, 0], [1000, -1, 0], [2000, 1, 400], [2100, 0, 390]]},
        {"mustHitSection": false, "sectionNotes": [[3000, 5, 0, "shout"]]}]}})")));
    EXPECT_THAT(Notes(chart),
                ElementsAre(FieldsAre(1.5f, 2, true, 0, false, false), FieldsAre(2.0f, 1, true, 0.4f, false, false),
                            FieldsAre(2.1f, 0, true, 0.39f, false, false), FieldsAre(2.2f, 1, true, 0.4f, true, true),
                            FieldsAre(3.0f, 5, false, 0, false, false)));
    const auto& notes = chart.listNotesData;
    EXPECT_EQ(notes[1]->next, notes[3].get()) << "what is sung as one, whatever lies between";
    EXPECT_EQ(notes[2]->previous, notes[3].get());
    EXPECT_EQ(notes[4]->tag, "shout");
    EXPECT_EQ(notes[4]->next, nullptr);
    chart.SwapData();
    EXPECT_FALSE(notes[0]->mustHit);
    EXPECT_TRUE(notes[4]->mustHit);
}

TEST(BallChart, ReadsTracksToo) {
    Game game;
    Skylane::SkylaneLevelData chart;
    chart.Init(std::make_shared<TextAsset>(Chart(R"({"bpm": 100, "num_note": 2, "track_1": [{"notes": [
        [{"note_id": 3, "start_time": 2, "length": 0.6, "mustHitSection": true}], [{"note_id": 0, "start_time": 3, "length": 1}]]}]})")));
    std::vector<float> times;
    for (const auto& note : chart.listNotesData) times.push_back(note->time);
    EXPECT_THAT(times, testing::Pointwise(testing::FloatNear(1e-5f), {2.0f, 2.2f, 2.4f, 3.0f, 3.2f, 3.4f, 3.6f, 3.8f}));
}

}  // namespace
