#include "battle/rules/SpawnRules.h"

#include <gmock/gmock.h>

using namespace game;
using testing::ElementsAreArray;

namespace {

enum Fate { Shown, Hidden, Dropped, EndsLast };

struct Given {
    int id;
    float start, length = 0;
    bool isOpponent = false;
    const char* tag = "";
};

TEST(SpawnRules, ChartsAreThinnedOutToWhatCanBePlayed) {
    constexpr bool opponent = true;
    const struct {
        const char* about;
        std::vector<Given> notes;
        std::vector<Fate> fates;
        SpawnRules::Wishes wishes = {};
    } cases[] = {
        {"a note at the very start", {{0, 0}}, {Shown}},
        {"a chord", {{0, 1}, {1, 1}, {2, 1}}, {Shown, Shown, Shown}},
        {"two in a lane at once", {{0, 1}, {0, 1.01f}, {0, 1.1f}}, {Shown, Dropped, Shown}},
        {"the lanes 4 to 7 are the same ones", {{0, 1}, {4, 1}}, {Shown, Dropped}},
        {"within a long note", {{0, 1, 2}, {0, 2, 0.5f}, {1, 2, 0.5f}}, {Shown, Dropped, Shown}},
        {"out of a long note", {{0, 1, 2}, {0, 2, 1.5f}}, {Shown, EndsLast}},
        {"after a long note", {{0, 1, 1}, {0, 2, 1}}, {Shown, Shown}},
        {"a pace that easy songs keep", {{0, 1}, {1, 1.1f}, {2, 1.2f}}, {Shown, Dropped, Shown}, {0.15f}},
        {"special notes have their own pace, by tag",
         {{0, 1, 0, false, "fire"}, {1, 1.1f, 0, false, "fire"}, {2, 1.1f, 0, false, "ice"}, {3, 1.1f}},
         {Shown, Dropped, Shown, Shown},
         {-1, 0.5f}},
        {"the opponent waits until the player is done",
         {{0, 1, 1}, {0, 2.4f, 0, opponent}, {0, 2.6f, 0, opponent}},
         {Shown, Hidden, Shown}},
        {"the opponent alone", {{0, 0, 0, opponent}, {0, 0, 0, opponent}}, {Shown, Shown}},
        {"an opponent that is not to be seen", {{0, 1, 0, opponent}}, {Hidden}, {.showsOpponent = false}},
        {"an opponent who plays",
         {{0, 1}, {0, 1, 0, opponent}},
         {Shown, Shown},
         {.showsOpponent = false, .isForTwo = true}},
        {"two who play have the same rules, each for the own notes",
         {{0, 1, 2},
          {0, 1, 2, opponent},
          {0, 2, 0.5f, opponent},
          {0, 2, 1.5f, opponent},
          {1, 2.1f, 0, opponent},
          {1, 2.2f}},
         {Shown, Shown, Dropped, EndsLast, Dropped, Shown},
         {.minTimeBetweenTwoNote = 0.15f, .isForTwo = true}},
    };
    for (const auto& c : cases) {
        SpawnRules rules;
        std::vector<Fate> fates;
        for (const Given& given : c.notes) {
            BoxBaseData note;
            note.note_id = given.id;
            note.start_time = given.start;
            note.length = given.length;
            note.mustHitSection = !given.isOpponent;
            note.note_tag = given.tag;
            const auto verdict = rules.Judge(note, given.length > 0, !note.note_tag.empty(), c.wishes);
            fates.push_back(verdict.isDropped  ? Dropped
                            : verdict.endsLast ? EndsLast
                            : verdict.isShown  ? Shown
                                               : Hidden);
        }
        EXPECT_THAT(fates, ElementsAreArray(c.fates)) << c.about;
    }
}

}  // namespace
