#include <iostream>

#include "engine/base/Random.h"

using namespace engine;

namespace {

// Gives each test chances of its own that are the same in every run, whichever tests come before it. With
// GTEST_SHUFFLE=1 they are others each time, and each test says first how to see them again.
class Chances : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo& test) override {
        const int run = testing::UnitTest::GetInstance()->random_seed();  // 0 without GTEST_SHUFFLE
        auto seed = static_cast<unsigned>(run);
        for (const char letter : Format("{0}.{1}", test.test_suite_name(), test.name())) {
            seed = seed * 31 + static_cast<unsigned char>(letter);
        }
        Random::Seed(seed);
        if (run > 0) std::cout << "GTEST_SHUFFLE=1 GTEST_RANDOM_SEED=" << run << " repeats this" << std::endl;
    }
};

[[maybe_unused]] const bool isListening = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new Chances);
    return true;
}();

}  // namespace
