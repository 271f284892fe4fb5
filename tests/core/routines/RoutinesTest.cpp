#include "core/routines/DelayedAction.h"
#include "core/routines/RoutineFunction.h"
#include "core/routines/StandaloneRoutineRunner.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Host : public Component {};
DESCRIBE(Host, BASE(Component))

Routine Count(std::shared_ptr<int> frames, int until) {
    while (++*frames < until) co_yield NextFrame{};
}

Routine Fail() {
    co_yield NextFrame{};
    throw std::runtime_error("no such song");
}

}  // namespace

TEST(DelayedAction, WaitsInGameTimeAndEndsWithItsOwner) {
    Game game;
    Host& host = Object::Create("Host").Add<Host>();
    int calls = 0;
    host.StartRoutine(DelayedAction::Run(0, [&] { ++calls; }));
    EXPECT_EQ(calls, 0);
    game.Step();
    EXPECT_EQ(calls, 1);

    host.StartRoutine(DelayedAction::Run(1, [&] { ++calls; }));
    host.StartRoutine(DelayedAction::Run(1, {}));
    Time::SetScale(0);
    game.Step(120);
    Time::SetScale(1);
    EXPECT_EQ(calls, 1);
    game.Step(61);
    EXPECT_EQ(calls, 2);

    host.StartRoutine(DelayedAction::Run(4, [&] { ++calls; }));
    game.Step(60);
    host.object().Destroy();
    game.Step(240);
    EXPECT_EQ(calls, 2);
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST(RoutineFunction, CallsAlsoAfterASceneChange) {
    Game game({{"scenes/A.xml", "<scene/>"}});
    int calls = 0;
    RoutineFunction::Instance().PlayAfterTime(0.5f, [&] { ++calls; });
    game.Open("A");
    game.Step(30);
    EXPECT_EQ(calls, 1);
}

TEST(StandaloneRoutineRunner, RunsToTheEndAndLeavesNothingBehind) {
    Game game({{"scenes/A.xml", "<scene/>"}});
    const std::size_t before = Scenes::Roots()[0]->Children().size();
    const auto frames = std::make_shared<int>(0);
    const Routine counting = StandaloneRoutineRunner::Run(Count(frames, 10));
    const Routine failing = StandaloneRoutineRunner::Run(Fail());
    EXPECT_EQ(Scenes::Roots()[0]->Children().size(), before + 2);
    game.Open("A");
    game.Step(10);
    EXPECT_EQ(*frames, 10);
    EXPECT_TRUE(counting.IsDone());
    EXPECT_TRUE(failing.IsDone());
    EXPECT_EQ(Scenes::Roots()[0]->Children().size(), before);
    EXPECT_THAT(game.problems, ElementsAre(testing::HasSubstr("no such song")));
}
