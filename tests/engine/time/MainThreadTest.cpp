#include "engine/time/MainThread.h"

#include <thread>

#include "tests/engine/World.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

TEST(MainThread, RunsWhatOtherThreadsPostInTheNextFrame) {
    World world;
    std::vector<int> ran;
    std::thread([&] {
        MainThread::Post([&] {
            ran.push_back(1);
            MainThread::Post([&] { ran.push_back(4); });
        });
        MainThread::Post([] { throw std::runtime_error("out of step"); });
        MainThread::Post([&] { ran.push_back(2); });
    }).join();
    MainThread::Post([&] { ran.push_back(3); });
    EXPECT_THAT(ran, ElementsAre());
    world.Step();
    EXPECT_THAT(ran, ElementsAre(1, 2, 3)) << "in their order, and what an action posts comes a frame later";
    EXPECT_THAT(world.problems, ElementsAre(HasSubstr("out of step")));
    world.Step();
    EXPECT_THAT(ran, ElementsAre(1, 2, 3, 4));
}

TEST(MainThread, ForgetsWithTheEngine) {
    const auto held = std::make_shared<int>();
    {
        World world;
        MainThread::Post([held] { FAIL(); });
    }
    EXPECT_EQ(held.use_count(), 1);
    World world;
    world.Step();
}

}  // namespace
