#include "ui/GameCounter.h"

#include "tests/Game.h"
#include "ui/LogicTrigger.h"

using namespace game;
using testing::ElementsAre;

TEST(GameCounter, ShowsItsValueAndFiresTheFirstRangeThatHoldsIt) {
    Game world;
    auto& counter = Object::Create("Counter").Add<GameCounter>();
    counter.counterText = Object::Create("Text").Add<Text>();
    counter.progressBar = Object::Create("Bar").Add<Image>();
    counter.prefixCounterText = "Hits: ";
    counter.afterFixCounterText = "!";
    counter.offsetCountDisplay = 0.5f;
    counter.maxCount = 4;
    std::vector<int> fired;
    for (const auto& [least, most] : {std::pair{2.0f, 3.0f}, {3.0f, 5.0f}}) {
        auto& trigger = Object::Create("Trigger").Add<LogicTrigger>();
        const int number = static_cast<int>(counter.listEvents.size());
        trigger.onTrigger.Add(counter, [&fired, number] { fired.push_back(number); });
        counter.listEvents.push_back({least, most, trigger});
    }
    world.Step();
    EXPECT_EQ(counter.progressBar->fillAmount, 0);

    counter.SetCount(3);
    EXPECT_EQ(counter.counterText->text, "Hits: 3.5!");
    EXPECT_EQ(counter.progressBar->fillAmount, 0.75f);
    EXPECT_THAT(fired, ElementsAre()) << "only counting fires";
    for (const float delta : {-1.0f, 1.0f, 2.0f, 1.0f}) counter.Count(delta);  // 2, 3, 5, 6
    EXPECT_THAT(fired, ElementsAre(0, 0, 1));
    EXPECT_EQ(counter.progressBar->fillAmount, 1);

    counter.maxCount = 0;
    counter.SetCount(1);
    EXPECT_FALSE(counter.progressBar->object().IsActive());
}
