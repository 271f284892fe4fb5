#include "core/RandomUtils.h"

#include "tests/Game.h"

using namespace game;
using testing::IsSubsetOf;
using testing::UnorderedElementsAreArray;

TEST(RandomUtils, PicksDifferentElementsAsLongAsThereAreAny) {
    const std::vector<int> songs{1, 2, 3, 4, 5};
    std::mt19937 generator(7);
    std::set<std::vector<int>> orders;
    for (int i = 0; i < 100; ++i) {
        const auto three = RandomUtils::PickRandom(songs, 3, generator);
        EXPECT_EQ(std::set(three.begin(), three.end()).size(), 3u);
        EXPECT_THAT(three, IsSubsetOf(songs));
        orders.insert(three);
    }
    EXPECT_GT(orders.size(), 30u);  // of 60
    EXPECT_THAT(RandomUtils::PickRandom(songs, 10), UnorderedElementsAreArray(songs));
    EXPECT_TRUE(RandomUtils::PickRandom(songs, -1).empty());
    EXPECT_TRUE(RandomUtils::PickRandom(std::vector<int>(), 3).empty());
}
