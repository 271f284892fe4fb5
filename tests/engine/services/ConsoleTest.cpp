#include "engine/input/Input.h"
#include "engine/services/Console.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Resources.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

std::vector<std::string> done;

void UnlockWeek(int week) { done.push_back(Format("week {0}", week)); }
void ChangeTime(const std::string& date) { done.push_back(date); }
void Swap() { done.emplace_back("swapped"); }

TEST(Console, CallsWhatIsTyped) {
    World world({}, World::Assets::OfTheGame);
    auto& console = *Instantiate(Resources::Load<Template>("ui/Console")->Root()).Get<Console>();
    console.AddCommand("uw", "Unlock a week", &UnlockWeek);
    console.AddCommand("dct", "Change the time", &ChangeTime);
    console.AddCommand("sc", "Swap the characters", &Swap);
    const auto press = [&] {
        Input::FeedKey("F1", true);
        world.Step();
        Input::FeedKey("F1", false);
        world.Step();
    };
    press();
    EXPECT_FALSE(console.window->IsActive()) << "players have no console";

    ServiceSettings::Set("application.development", "true");
    press();
    for (const char* line : {"uw 3\n", "uw three\n", " dct 24/12/2025 10:00:00\n", "sc\n", "help\n"}) {
        Input::FeedText(line);
        world.Step(2);
    }
    EXPECT_THAT(done, ElementsAre("week 3", "24/12/2025 10:00:00", "swapped"));
    EXPECT_THAT(console.log->text, HasSubstr("> uw three\nuw takes a number, not \"three\"\n"));
    EXPECT_TRUE(
        console.log->text.ends_with("> help\nuw: Unlock a week\ndct: Change the time\nsc: Swap the characters\n"));
    console.input->text = "dct 25/12/2025 23:59:59 and more text";
    console.Run(console.input->text);
    EXPECT_EQ(done.back(), "25/12/2025 23:59:59 and more text") << "the text of its own input can be run";
    EXPECT_THAT(world.problems, testing::IsEmpty());
}

}  // namespace
