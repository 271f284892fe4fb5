#include "engine/time/Workers.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

TEST(Workers, HaveResultsOnceTheyHaveFinished) {
    for (int i = 0; i < 2000; ++i) {
        const auto result = Workers::Start([] { return 1; });
        Workers::Finish();
        ASSERT_EQ(result.wait_for(std::chrono::seconds(0)), std::future_status::ready) << "after " << i;
    }
}

}  // namespace
