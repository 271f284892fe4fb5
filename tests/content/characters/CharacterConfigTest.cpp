/*
 * Checks which offsets a character uses for a song: the first entry under the song's name wins,
 * even an empty one, and the common offsets serve songs without an entry.
 */
#include "content/characters/CharacterConfig.h"

#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(CharacterData, TunesItsVoicesForEachSong) {
    const CharacterData lumi{.commonInstOffsets = {1, 2, 3, 4},
                             .instOffsets = {{"moon", {5, 6, 7}}, {"moon", {8}}, {"sun", {}}}};
    EXPECT_THAT(lumi.GetInstOffsets("moon"), ElementsAre(5, 6, 7)) << "the first counts, as it stands";
    EXPECT_THAT(lumi.GetInstOffsets("sun"), IsEmpty());
    EXPECT_THAT(lumi.GetInstOffsets("stars"), ElementsAre(1, 2, 3, 4));
}
