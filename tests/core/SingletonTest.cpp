#include "core/Singleton.h"

#include "core/SingletonComponent.h"
#include "engine/objects/Describe.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> events;  // what the services below went through

// Asks for itself while it is created, as services do whose parts use each other.
class Jukebox : public Singleton<Jukebox> {
protected:
    void OnCreate() override {
        EXPECT_EQ(&Instance(), this);
        events.emplace_back("created");
    }
    void OnInstanceCreated() override {
        EXPECT_EQ(&Instance(), this);
        events.emplace_back("made by Instance");
    }
    void OnDestroy() override { events.emplace_back("destroyed"); }
};

class Lights : public Singleton<Lights> {};
class Mixer : public SingletonComponent<Mixer> {};

// Needs the services when it goes.
class Guest : public Component {
protected:
    void OnDestroy() override {
        EXPECT_TRUE(Jukebox::Instance().object().IsActiveInHierarchy());
        Mixer::Instance();
    }
};

DESCRIBE(Jukebox, BASE(Component))
DESCRIBE(Lights, BASE(Component))
DESCRIBE(Mixer, BASE(Component))
DESCRIBE(Guest, BASE(Component))

class Services : public testing::Test {
protected:
    void SetUp() override { events.clear(); }
};

}  // namespace

TEST_F(Services, AreMadeOnceWhenFirstAskedFor) {
    Game game({{"scenes/A.xml", "<scene/>"}});
    Jukebox& jukebox = Jukebox::Instance();
    EXPECT_THAT(events, ElementsAre("created", "made by Instance"));
    EXPECT_EQ(jukebox.object().name, "(singleton) Jukebox");
    EXPECT_EQ(Mixer::Instance().object().name, "Mixer");
    const Ref<Mixer> mixer = Mixer::Instance();
    game.Open("A");
    EXPECT_EQ(&Jukebox::Instance(), &jukebox);
    EXPECT_EQ(&Mixer::Instance(), mixer.Get());
    EXPECT_EQ(events.size(), 2u);
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Services, ThatSceneFilesPlaceOutliveTheirSceneOnceUsed) {
    Game game({{"scenes/A.xml", "<scene><object name=\"Box\"><Jukebox/><Lights/></object></scene>"},
               {"scenes/B.xml", "<scene/>"}});
    game.Open("A");
    const Ref<Jukebox> placed = Jukebox::Instance();
    EXPECT_EQ(placed->object().name, "Box");
    game.Open("B");
    EXPECT_EQ(&Jukebox::Instance(), placed.Get());
    EXPECT_THAT(events, ElementsAre("created"));
}

TEST_F(Services, ThatNobodyUsedGoWithTheirScene) {
    Game game(
        {{"scenes/A.xml", "<scene><object name=\"Box\"><Lights/></object></scene>"}, {"scenes/B.xml", "<scene/>"}});
    game.Open("A");
    game.Open("B");
    EXPECT_EQ(Lights::Instance().object().name, "(singleton) Lights");
}

TEST_F(Services, TakeTheNewestCopyUntilItGoes) {
    Game game;
    Lights& first = Lights::Instance();
    Object& other = Object::Create("Other");
    Lights& second = other.Add<Lights>();
    EXPECT_EQ(&Lights::Instance(), &second);
    other.DestroyNow();
    EXPECT_EQ(&Lights::Instance(), &first);
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Services, ComplainAboutTwoCopiesOfWhichNoneCounts) {
    Game game;
    for (const char* name : {"A", "B", "C"}) Object::Create(name).Add<Lights>();
    Lights::Instance().object().DestroyNow();
    EXPECT_EQ(Lights::Instance().object().name, "A");
    ASSERT_EQ(game.problems.size(), 1u);
    EXPECT_THAT(game.problems[0], testing::HasSubstr("there should never be more than 1 singleton!"));
}

TEST_F(Services, OfTheOtherKindKeepTheFirstCopy) {
    Game game;
    Object& hidden = Object::Create("Hidden");
    hidden.SetActive(false);
    const Ref<Mixer> late = hidden.Add<Mixer>();
    Mixer& first = Mixer::Instance();
    EXPECT_NE(&first, late.Get());
    hidden.SetActive(true);
    game.Step();
    EXPECT_FALSE(late);
    EXPECT_TRUE(hidden.IsActiveInHierarchy());
    EXPECT_EQ(&Mixer::Instance(), &first);
}

TEST_F(Services, CanStillBeUsedWhenTheGameEnds) {
    for (const bool keep : {false, true}) {
        events.clear();
        {
            Game game;
            Object& guest = Object::Create("Guest");
            guest.Add<Guest>();
            if (keep) guest.KeepAcrossScenes();
        }
        EXPECT_THAT(events, ElementsAre("created", "made by Instance", "destroyed")) << keep;
    }
}
