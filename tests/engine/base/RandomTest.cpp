#include "engine/base/Random.h"

#include <gmock/gmock.h>

using namespace engine;

TEST(Random, GivesIdsThatASeedDoesNotRepeat) {
    Random::Seed(1);
    const std::string id = Random::Guid();
    Random::Seed(1);
    EXPECT_NE(Random::Guid(), id);
    EXPECT_THAT(id, testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
}
