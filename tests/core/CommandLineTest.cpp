#include "core/CommandLine.h"

#include <gmock/gmock.h>

using namespace game;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {

CommandLine Read(std::vector<std::string> words) {
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    return CommandLine::Read(arguments);
}

TEST(CommandLine, SaysWhatToRun) {
    const CommandLine line = Read({"--size", "300x200", "--scene", "Home", "--at", "2.5", "--screenshot", "home.png"});
    EXPECT_EQ(line.engine.width, 300);
    EXPECT_EQ(line.engine.height, 200);
    EXPECT_EQ(line.scene, "Home");
    EXPECT_EQ(line.seconds, 2.5f);
    EXPECT_EQ(line.screenshot, "home.png");
    EXPECT_FALSE(line.engine.headless);
}

TEST(CommandLine, EndsByItselfWhereNobodyCouldCloseIt) {
    EXPECT_EQ(Read({}).seconds, std::numeric_limits<float>::infinity());
    EXPECT_EQ(Read({"--headless"}).seconds, 1);
    EXPECT_EQ(Read({"--screenshot", "a.png"}).seconds, 1);
}

TEST(CommandLine, NamesTheOptionThatIsWrong) {
    const std::vector<std::string> cases[] = {
        {"--sceen", "Home"}, {"Home"},           {"--scene"},          {"--at", "2s"},         {"--at", "-1"},
        {"--size", "720"},   {"--size", "720x"}, {"--size", "0x1280"}, {"--size", "9999999x5"}};
    for (const auto& words : cases) {
        const std::string repeated = words.size() == 1 ? words[0] : words[0] + ' ' + words[1];
        EXPECT_THAT([&] { Read(words); }, ThrowsMessage<std::invalid_argument>(HasSubstr('"' + repeated + '"')));
    }
}

}  // namespace
