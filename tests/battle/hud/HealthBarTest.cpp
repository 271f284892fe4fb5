#include "battle/hud/HealthBar.h"

#include "tests/Game.h"

using namespace game;

namespace {

class Health : public testing::Test {
protected:
    Health() {
        Object& object = Object::Create("Health");
        bar = object.Add<HealthBar>();
        bar->fillImage = object.Add<Image>();
        bar->iconSlider = object.Add<Slider>();
        bar->txtHealth = object.Add<Text>();
        bar->onDie.Add(*bar, [this] { ++deaths; });
    }

    Game world;
    Ref<HealthBar> bar;
    int deaths = 0;
};

TEST_F(Health, FallsToAFloorButIsNeverLiftedToIt) {
    const struct {
        float health, amount;
        int floor;
        float left;
    } cases[] = {
        {15, 8, 0, 7},    {10, 10, 5, 5},  {3.7f, 10, 5, 3},  // it was below the floor already
        {10, 12, 0, 0},   {10, 12, -1, 0},                    // -1 stands for no floor
        {20, -30, 0, 30},                                     // a long note heals
    };
    for (const auto& c : cases) {
        bar->currentHealth = c.health;
        bar->Decrease(c.amount, c.floor);
        EXPECT_FLOAT_EQ(bar->currentHealth, c.left) << c.health << " less " << c.amount;
    }
    EXPECT_EQ(deaths, 2);
}

TEST_F(Health, StaysWithinItsLimits) {
    bar->currentHealth = 29.5f;
    bar->Increase(1);
    EXPECT_EQ(bar->currentHealth, 30);
    bar->SetPlayerHealth(-4);
    EXPECT_EQ(bar->currentHealth, 0);
    bar->RefillFull();
    bar->SetMaxHealth(12);
    EXPECT_EQ(bar->currentHealth, 12);
    bar->SetMaxHealth(0);
    EXPECT_EQ(bar->PlayerShare(), 0);
    EXPECT_EQ(deaths, 0);
}

TEST_F(Health, IsShownWithinHalfASecond) {
    bar->Init();
    world.Step(40);
    bar->SetPlayerHealth(7.5f);
    EXPECT_EQ(bar->txtHealth->text, "7");
    world.Step(10);
    EXPECT_GT(bar->iconSlider->value, 0.25f);
    EXPECT_LT(bar->iconSlider->value, 0.5f);
    bar->SetPlayerHealth(30);  // turns round from where it is
    world.Step(1);
    EXPECT_LT(bar->iconSlider->value, 0.5f);
    world.Step(30);
    EXPECT_EQ(bar->iconSlider->value, 1);
    EXPECT_EQ(bar->fillImage->fillAmount, 0);
}

}  // namespace
