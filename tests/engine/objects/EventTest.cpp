#include "engine/objects/Event.h"

#include "engine/objects/Describe.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::ElementsAre;

namespace {

class Ear : public Component {
public:
    std::vector<int> heard;
    void Hear(int number) { heard.push_back(number); }
    void HearTwice(int number) { heard.insert(heard.end(), 2, number); }
};
DESCRIBE(Ear, BASE(Component))

TEST(Event, ListenersComeAndGoDuringACall) {
    World world;
    Ear& first = Object::Create("first").Add<Ear>();
    Ear& second = Object::Create("second").Add<Ear>();
    Event<int> event;
    event.Add(first, [&](int number) {
        if (number != 1) return;
        event.Remove(second, &Ear::Hear);
        for (int i = 0; i < 100; ++i) event.Add(first, &Ear::Hear);
    });
    event.Add(second, &Ear::Hear);
    event.Add(second, &Ear::HearTwice);
    event.Raise(1);
    EXPECT_THAT(second.heard, ElementsAre(1, 1)) << "the removed one is not called any more";
    EXPECT_TRUE(first.heard.empty()) << "an added one is called from the next time on";

    second.object().DestroyNow();
    event.Raise(2);
    EXPECT_EQ(first.heard.size(), 100u);
    EXPECT_EQ(second.heard.size(), 2u);
    event.RemoveAllOf(first);
    EXPECT_FALSE(event.IsSet());
}

TEST(Event, KeepsNothingForListenersThatAreGone) {
    World world;
    Event<> event;  // which nobody raises
    const auto held = std::make_shared<int>();
    for (int i = 0; i < 10; ++i) {
        Object& screen = Object::Create("screen");
        event.Add(screen, [held] {});
        screen.DestroyNow();
    }
    EXPECT_LE(held.use_count(), 2) << "at most until the next one comes";
}

TEST(Event, AnErrorInOneListenerStopsNoOther) {
    World world;
    Ear& ear = Object::Create("ear").Add<Ear>();
    Event<int> event;
    event.Add(ear, [](int) { throw std::runtime_error("too loud"); });
    event.Add(ear, &Ear::Hear);
    event.Raise(1);
    EXPECT_THAT(ear.heard, ElementsAre(1));
    EXPECT_THAT(world.problems, ElementsAre(testing::HasSubstr("too loud")));
}

}  // namespace
