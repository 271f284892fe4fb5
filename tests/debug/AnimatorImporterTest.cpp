#include "debug/AnimatorImporter.h"

#include <gtest/gtest.h>

using namespace game;

TEST(AnimatorImporter, FindsAndExcludesNamesAsTheyAreMeant) {
    const std::vector<MappingKey> keys{{.key = "Idle "}, {.key = " sing LEFT", .mappingKey = "Sing0"}, {.key = "idle"}};
    EXPECT_EQ(MappingKey::Find(keys, " IDLE"), &keys[0]);
    EXPECT_EQ(MappingKey::Find(keys, "Sing left"), &keys[1]);
    EXPECT_EQ(MappingKey::Find(keys, "sing"), nullptr);

    const MappingKey filter{.notKey = "Miss, alt,"};
    EXPECT_TRUE(filter.Excludes("sing left MISS") && filter.Excludes("Altidle"));
    EXPECT_FALSE(filter.Excludes("idle") || MappingKey().Excludes("idle"));
}
