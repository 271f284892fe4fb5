#include <iostream>

#include "engine/base/Random.h"

using namespace engine;

namespace {

// Gives each test chances of its own that are the same in every run, whichever tests come before it. With
// --gtest_shuffle they are others each time, and who fails tells how to see that again.
class Chances : public testing::EmptyTestEventListener {
    static int SeedOfRun() { return testing::UnitTest::GetInstance()->random_seed(); }  // 0 without --gtest_shuffle

    void OnTestStart(const testing::TestInfo& test) override {
        auto seed = static_cast<unsigned>(SeedOfRun());
        for (const char letter : Format("{0}.{1}", test.test_suite_name(), test.name())) {
            seed = seed * 31 + static_cast<unsigned char>(letter);
        }
        Random::Seed(seed);
    }
    void OnTestEnd(const testing::TestInfo& test) override {
        if (test.result()->Failed() && SeedOfRun() > 0) {
            std::cout << "Its chances were those of --gtest_shuffle --gtest_random_seed=" << SeedOfRun() << std::endl;
        }
    }
};

[[maybe_unused]] const bool isListening = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new Chances);
    return true;
}();

}  // namespace
