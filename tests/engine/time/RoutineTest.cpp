#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class Host : public Component {};
DESCRIBE(Host, BASE(Component))

struct Note {
    int lane;
};

class Load : public Operation {
public:
    bool done = false;
    bool IsDone() const override { return done; }
};

struct CleanUp {
    std::vector<std::string>* told;
    ~CleanUp() { told->push_back("clean"); }
};

class Routines : public testing::Test {
protected:
    Routine Inner(std::string name, float seconds) {
        const CleanUp cleanUp{&told};
        told.push_back(name);
        co_yield Seconds(seconds);
        told.push_back(name + " done");
    }
    Routine Outer() {
        co_yield Inner("a", 0.49f);
        co_yield Inner("b", 0);
        told.push_back("end");
    }
    Routine Failing() {
        told.push_back("fails");
        co_yield NextFrame();
        throw std::runtime_error("lost the thread");
    }
    Routine SurvivesFailure() {
        co_yield Failing();
        told.push_back("went on");
    }
    Routine Work(Shared<Load> load) {
        co_yield load;
        co_yield Inner("a", 0.1f);
        co_yield Note{2};
    }
    Routine Driver(Routine work) {
        while (work.Advance()) {
            if (const auto* note = work.Current<Note>()) told.push_back(Format("note {0}", note->lane));
            co_yield work.Current();
        }
    }
    std::vector<std::string> Told() { return std::exchange(told, {}); }

    World world;
    Host& host = Object::Create("host").Add<Host>();
    std::vector<std::string> told;
};

TEST_F(Routines, RunThroughTheirNestedOnes) {
    host.StartRoutine(Outer());
    EXPECT_THAT(Told(), ElementsAre("a")) << "the first step runs in the call";
    world.Step(29);
    EXPECT_THAT(Told(), IsEmpty());
    world.Step();
    EXPECT_THAT(Told(), ElementsAre("a done", "clean", "b"));
    world.Step();
    EXPECT_THAT(Told(), ElementsAre("b done", "clean", "end")) << "a wait of 0 seconds still takes a frame";
}

TEST_F(Routines, StopWithEverythingThatTheyStarted) {
    const Routine outer = host.StartRoutine(Outer());
    Told();
    host.StopRoutine(outer);
    EXPECT_THAT(Told(), ElementsAre("clean"));
    EXPECT_TRUE(outer.IsDone());

    host.StartRoutine(Outer());
    host.object().SetActive(false);
    EXPECT_THAT(Told(), ElementsAre("a", "clean")) << "a deactivated object ends them";
    host.object().SetActive(true);
    world.Step(60);
    EXPECT_THAT(Told(), IsEmpty());
}

TEST_F(Routines, StandStillWithTheGameTime) {
    Time::SetScale(0);
    host.StartRoutine(Inner("a", 0.1f));
    bool open = false;
    host.StartRoutine([](bool& open, std::vector<std::string>& told) -> Routine {
        co_yield Until([&open] { return open; });
        told.push_back("open");
        co_yield RealSeconds(0.1f);
        told.push_back("real");
    }(open, told));
    world.Step(30);
    open = true;
    world.Step(30);
    EXPECT_THAT(Told(), ElementsAre("a", "open", "real"));
    Time::SetScale(1);
    world.Step(30);
    EXPECT_THAT(Told(), ElementsAre("a done", "clean"));
}

TEST_F(Routines, AConditionMayEndItsOwnRoutine) {
    host.StartRoutine([](Host& host, std::vector<std::string>& told) -> Routine {
        const CleanUp cleanUp{&told};
        co_yield Until([&host, &told, last = std::string(100, '.')] {
            host.object().DestroyNow();
            told.push_back(last);
            return true;
        });
        told.push_back("went on");
    }(host, told));
    world.Step(2);
    EXPECT_THAT(Told(), ElementsAre("clean", std::string(100, '.')));
}

TEST_F(Routines, AnErrorEndsOneAlone) {
    host.StartRoutine(SurvivesFailure());
    world.Step(2);
    EXPECT_THAT(Told(), ElementsAre("fails", "went on"));
    EXPECT_THAT(world.problems, ElementsAre(HasSubstr("lost the thread")));
}

TEST_F(Routines, CanBeDrivenByAnotherThatLooksAtWhatTheyYield) {
    const auto load = std::make_shared<Load>();
    host.StartRoutine(Driver(Work(load)));
    world.Step(3);
    EXPECT_THAT(Told(), IsEmpty()) << "it waits for what its work waits for";
    load->done = true;
    world.Step();
    EXPECT_THAT(Told(), ElementsAre("a"));
    world.Step(7);
    EXPECT_THAT(Told(), ElementsAre("a done", "clean", "note 2"));
}

TEST_F(Routines, CanBeAdvancedByHand) {
    Routine notes = [](std::vector<std::string>& told) -> Routine {
        const CleanUp cleanUp{&told};
        co_yield Note{2};
        co_yield Seconds(1);
        co_yield Note{3};
    }(told);
    EXPECT_FALSE(notes.HasStarted()) << "nothing runs before it is advanced";
    ASSERT_TRUE(notes.Advance());
    ASSERT_TRUE(notes.Current<Note>());
    EXPECT_EQ(notes.Current<Note>()->lane, 2);
    EXPECT_TRUE(notes.Advance() && notes.Current<Seconds>() && !notes.Current<Note>());
    notes = {};
    EXPECT_THAT(Told(), ElementsAre("clean")) << "a dropped routine cleans up";
}

}  // namespace
