#include "engine/time/Workers.h"

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace engine;

namespace {

TEST(Workers, HaveResultsOnceTheyHaveFinished) {
    for (int i = 0; i < 2000; ++i) {
        const auto result = Workers::Start([] { return 1; });
        Workers::Finish();
        ASSERT_TRUE(Workers::HasFinished(result)) << "after " << i;
    }
}

// As for somebody whose other programs have taken all that the system allows. Else no scene would ever open again.
TEST(Workers, AreDoneWithoutWhenThereIsNoThreadForThem) {
    const pid_t child = fork();
    if (child == 0) {
        const bool isUser = getuid() != 0 || setuid(65534) == 0;  // root has no limits
        const rlimit none{};
        const bool isLimited = isUser && setrlimit(RLIMIT_NPROC, &none) == 0;
        try {
            _exit(isLimited && (Workers::Start([] { return 1; }).get() != 1 || Workers::AreBusy()));
        } catch (...) {
            _exit(2);
        }
    }
    int ending = 0;
    waitpid(child, &ending, 0);
    EXPECT_EQ(ending, 0);
}

}  // namespace
