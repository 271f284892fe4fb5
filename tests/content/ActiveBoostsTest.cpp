#include "content/ActiveBoosts.h"

#include "tests/Game.h"

using namespace game;

namespace {

TEST(ActiveBoosts, MultiplySpeedAndHealth) {
    Game game;
    const struct {
        bool isSlower, isFaster;
        float speed;
    } cases[] = {{false, false, 1}, {true, false, 0.8f}, {false, true, 2}, {true, true, 1.6f}};
    for (const auto& [isSlower, isFaster, speed] : cases) {
        ActiveBoosts::isSpeedDownBoost = isSlower;
        ActiveBoosts::isSpeedUpBoost = isFaster;
        EXPECT_FLOAT_EQ(ActiveBoosts::GetSpeedMultiplier(), speed);
    }
    ActiveBoosts::isHealthBoost = true;
    EXPECT_EQ(ActiveBoosts::GetHealthMultiplier(), 2);
    ActiveBoosts::ResetAll();
    EXPECT_EQ(ActiveBoosts::GetSpeedMultiplier(), 1);
    EXPECT_EQ(ActiveBoosts::GetHealthMultiplier(), 1);
}

}  // namespace
