#include "battle/charts/NotePreparation.h"

#include <gmock/gmock.h>

#include "battle/charts/NoteMappingData.h"

using namespace game;
using testing::ElementsAre;
using testing::FieldsAre;

namespace {

BoxBaseData At(float time, bool isPlayer = true, int lane = 0) {
    BoxBaseData note;
    note.start_time = time;
    note.mustHitSection = isPlayer;
    note.note_id = lane;
    return note;
}

TEST(NotePreparation, UpperLanesMayBelongToTheOtherSide) {
    const struct {
        bool bfToOp, opToBf, isPlayer;
        int lane;
        bool becomesPlayer;
    } cases[] = {
        {false, false, true, 6, true}, {true, false, true, 6, false}, {false, true, true, 6, true},
        {false, true, false, 4, true}, {true, true, true, 7, false},  {true, true, false, 7, true},
        {true, true, true, 3, true},   {true, true, true, 8, true},   {true, true, true, -1, true},
    };
    for (const auto& [bfToOp, opToBf, isPlayer, lane, becomesPlayer] : cases) {
        NoteMappingData mapping;
        mapping.isConvertBfToOpId4_7 = bfToOp;
        mapping.isConvertOpToBfId4_7 = opToBf;
        BoxBaseData note = At(0, isPlayer, lane);
        MoveUpperLanes({&note, 1}, mapping);
        EXPECT_EQ(note.mustHitSection, becomesPlayer) << bfToOp << opToBf << isPlayer << lane;
    }
}

TEST(NotePreparation, TempoSegmentsCountStepsAndBeats) {
    std::vector<BoxBaseData> notes = {At(0), At(10), At(15), At(20), At(30)};
    notes[1].bpm = 150;
    notes[3].bpm = 200;
    notes[4].bpm = 60;
    const auto segments = FindTempoSegments(notes, 100);
    EXPECT_THAT(segments, ElementsAre(FieldsAre(0, 10, 100, 150, 0, 0), FieldsAre(10, 20, 150, 200, 66, 16),
                                      FieldsAre(20, 30, 200, 60, 166, 41)));

    notes = {At(9.2f), At(10)};  // as a float, the first is a little before beat 23
    notes[0].bpm = notes[1].bpm = 60;
    EXPECT_THAT(FindTempoSegments(notes, 150)[1], FieldsAre(9.2f, 10, 60, 60, 92, 23));
}

// A stage may add mappings in the middle of a play.
TEST(NotePreparation, AMappingAppliedAgainStartsFromTheChart) {
    const std::vector<BoxBaseData> written = {At(1, true, 1), At(2, true, 1), At(3, true, 2)};
    std::vector<BoxBaseData> notes = written;
    NoteMappingData mapping;
    mapping.list = {{.id = 1, .mappingId = 2}};
    MapNotes(notes, written, mapping);
    EXPECT_EQ(notes[1].note_id, 2);

    notes[0].isGenerate = true;
    mapping.listRuntime = {{.id = 1, .mappingId = 3}, {.id = 2, .mappingId = 0}};
    MapNotes(notes, written, mapping);
    EXPECT_EQ(notes[0].note_id, 2) << "it is on the screen already";
    EXPECT_EQ(notes[1].note_id, 3) << "and not 0, by the mapping of a mapped note";
    EXPECT_EQ(notes[2].note_id, 0);
}

TEST(NotePreparation, ChordsOfThePlayerAreThinned) {
    const auto playable = [](std::vector<BoxBaseData> notes, int bpm = 120, bool isSwapped = false) {
        ThinChords(notes, bpm, isSwapped);
        return std::ranges::count(notes, false, &BoxBaseData::isSkip);
    };
    for (int draw = 0; draw < 20; ++draw) {
        EXPECT_EQ(playable({At(1), At(1), At(1), At(1)}), 2);
        EXPECT_EQ(playable({At(1, false), At(1), At(1)}), 2) << "both sides count together";
        EXPECT_EQ(playable({At(1), At(1), At(1.01f), At(1.01f), At(1.02f)}), 5);
        EXPECT_EQ(playable({At(1, false), At(1, false), At(1, false)}), 3) << "nothing for the player to press";
        EXPECT_EQ(playable({At(1, false), At(1, false), At(1, false)}, 120, true), 2);
        EXPECT_EQ(playable({At(1), At(1.5f), At(2), At(9)}, 2), 3) << "a very slow song: a chord lasts a second";
        EXPECT_EQ(playable({At(1), At(1), At(1)}, 0), 2);
        EXPECT_EQ(playable({At(1), At(1), At(1)}, -1), 3);
    }

    std::vector<BoxBaseData> notes(4, At(1));
    notes[0].isGenerate = notes[1].isGenerate = true;
    EXPECT_EQ(playable(notes), 4) << "what is on the screen stays, and doesn't count";

    // A million notes at one moment must not hold the game up.
    EXPECT_EQ(playable(std::vector(1000000, At(1))), 2);
}

TEST(NotePreparation, EarlierNotesLieAboveThoseThatTheyOverlap) {
    const auto orders = [](std::vector<BoxBaseData> notes) {
        StackNotes(notes, 6.25f);
        std::vector<int> found;
        for (const BoxBaseData& note : notes) found.push_back(note.offsetSortingOrder);
        return found;
    };
    EXPECT_THAT(orders({At(0), At(1), At(1.2f), At(1.4f), At(1.7f)}), ElementsAre(0, 2, 1, 0, 0));
    EXPECT_THAT(orders({At(0), At(1, true, 1), At(1.1f, true, 5), At(1.1f, false, 1), At(1.1f, true, 2)}),
                ElementsAre(0, 1, 0, 0, 0))
        << "by side and lane";
    EXPECT_THAT(orders({At(0), At(1), At(1.1f, true, -1), At(1.1f, true, -3)}), ElementsAre(0, 0, 0, 0));
    EXPECT_THAT(orders({At(0)}), ElementsAre(0));
    EXPECT_THAT(orders({}), ElementsAre());
}

}  // namespace
