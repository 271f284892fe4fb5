#include <iostream>

#include "engine/base/Random.h"

using namespace engine;

namespace {

// Gives each test chances of its own that are the same in every run, whichever tests come before it, and others in each
// round of --gtest_repeat. With GTEST_SHUFFLE=1 they are others each time, and each test says first how to see them
// again.
class Chances : public testing::EmptyTestEventListener {
    void OnTestIterationStart(const testing::UnitTest& all, int round) override {
        isShuffled_ = GTEST_FLAG_GET(shuffle);
        chance_ = isShuffled_ ? all.random_seed() : round;
    }
    void OnTestStart(const testing::TestInfo& test) override {
        auto seed = static_cast<unsigned>(chance_);
        for (const char letter : Format("{0}.{1}", test.test_suite_name(), test.name())) {
            seed = seed * 31 + static_cast<unsigned char>(letter);
        }
        Random::Seed(seed);
        if (isShuffled_) std::cout << "GTEST_SHUFFLE=1 GTEST_RANDOM_SEED=" << chance_ << " repeats this" << std::endl;
    }

    bool isShuffled_ = false;
    int chance_ = 0;
};

[[maybe_unused]] const bool isListening = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new Chances);
    return true;
}();

}  // namespace
