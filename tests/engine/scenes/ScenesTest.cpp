#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

enum class Mood { Calm, Wild = 7 };
DESCRIBE_ENUM(Mood, MEMBERS(Calm) MEMBER(Wild, "off the leash"))

struct Verse {
    std::string text;
    float length = 1;
};
DESCRIBE(Verse, FIELDS(text, length))

class Poem : public Asset {
public:
    std::vector<Verse> verses;
    std::vector<std::string> titles;
    Shared<Poem> next;
};
DESCRIBE(Poem, BASE(Asset) FIELDS(verses, titles, next))

std::vector<std::string> heard;

class Singer : public Component {
public:
    int age = 30;
    Mood mood = Mood::Calm;
    Vector3 place;
    Color dress;
    std::vector<int> lanes;
    Ref<Singer> partner;
    Ref<Object> stage;
    Shared<Poem> poem;
    Event<> onBow;
    Event<float> onVolume;

    void Sing() { heard.push_back("sing"); }
    void Sing(int times) { heard.push_back(Format("sing {0}", times)); }
    void Say(const std::string& text) { heard.push_back(text); }
    void Follow(Object& other) { heard.push_back("follow " + other.name); }
    void SetVolume(float volume) { heard.push_back(Format("volume {0}", volume)); }
    Routine Rest() {
        co_yield NextFrame();
        heard.push_back("rested");
    }
};
DESCRIBE(Singer, BASE(Component) FIELDS(age, mood, place, dress, lanes, partner, stage, poem, onBow, onVolume)
                     HANDLER(Sing, void()) HANDLER(Sing, void(int)) HANDLERS(Say, Follow, SetVolume, Rest))

const World::Files duet = {
    {"poems/spring.xml",
     R"(<Poem next="poems/autumn"><verses><item text="la, la" length="2.5"/><item text="lo"/></verses></Poem>)"},
    {"poems/autumn.xml", R"(<Poem next="poems/spring" titles="Don't go, Stay"/>)"},
    {"templates/Singer.xml", R"(<object name="Singer" size="100 200">
        <Singer age="20" stage="Floor" onBow="Sing"/>
        <object name="Floor"/>
    </object>)"},
    {"scenes/Duet.xml", R"(<scene>
        <object name="Left" template="templates/Singer" position="10 20" anchor="0 0">
            <Singer partner="Right" mood="Wild" lanes="1, 2,3" poem="poems/spring" dress="#FF0000"
                onBow="Right/Sing; Right/Sing(3); Say('a (b); c'); Follow(Right/Floor); Rest" onVolume="Right/SetVolume"/>
        </object>
        <object name="Right" template="templates/Singer" active="false"><Singer place="1 2 3"/></object>
    </scene>)"},
};

namespace opera {
class Singer : public Component {
public:
    enum class Voice { Soprano, Bass };
    Voice voice = Voice::Soprano;
};
}  // namespace opera
DESCRIBE(opera::Singer, BASE(Component) FIELDS(voice))
DESCRIBE_ENUM(opera::Singer::Voice, MEMBERS(Soprano, Bass))

TEST(SceneFile, TellsClassesOfOneNameApart) {
    World world(
        {{"scenes/S.xml", R"(<scene><object name="Diva"><opera::Singer voice="Bass"/><Singer/></object></scene>)"}});
    world.Open("S");
    EXPECT_EQ(Scenes::Find<opera::Singer>()->voice, opera::Singer::Voice::Bass);
    EXPECT_TRUE(Scenes::Find<Singer>());
    EXPECT_THAT(world.problems, IsEmpty());
}

TEST(SceneFile, FillsFieldsFromTemplatesAndOverrides) {
    World world(duet);
    heard.clear();
    world.Open("Duet");
    EXPECT_THAT(world.problems, IsEmpty());
    Object* leftObject = Scenes::FindObject("Left");
    ASSERT_TRUE(leftObject);
    EXPECT_EQ(Scenes::FindObject("Right"), nullptr) << "inactive objects are not found";
    Singer& left = *leftObject->Get<Singer>();
    Singer& right = *left.partner;
    EXPECT_EQ(leftObject->Components().size(), 1u) << "an override adds no second component";
    EXPECT_EQ(left.age, 20);
    EXPECT_EQ(left.mood, Mood::Wild);
    EXPECT_EQ(EnumText(left.mood), "off the leash");
    EXPECT_THAT(left.lanes, ElementsAre(1, 2, 3));
    EXPECT_EQ(left.stage, leftObject->Find("Floor")) << "the nearest object of a name is meant";
    EXPECT_EQ(right.stage, right.object().Find("Floor"));
    EXPECT_EQ(left.dress, (Color{1, 0, 0}));
    EXPECT_EQ(right.place, Vector3(1, 2, 3));
    ASSERT_EQ(left.poem->verses.size(), 2u);
    EXPECT_EQ(left.poem->verses[0].text, "la, la");
    EXPECT_EQ(left.poem->verses[1].length, 1) << "a missing field keeps its default";
    EXPECT_THAT(left.poem->next->titles, ElementsAre("Don't go", "Stay"));
    EXPECT_EQ(left.poem->next->next, left.poem) << "records may refer to each other";

    left.onBow.Raise();
    left.onVolume.Raise(0.5f);
    world.Step(2);
    EXPECT_THAT(heard, ElementsAre("sing", "sing 3", "a (b); c", "follow Floor", "volume 0.5", "rested"));
}

TEST(SceneFile, AReferencePrefersAChildToItsParentOfTheSameName) {
    World world(duet);
    world.Write("scenes/S.xml", R"(<scene><object name="Floor" template="templates/Singer"/></scene>)");
    world.Open("S");
    const Object& floor = *Scenes::FindObject("Floor");
    EXPECT_EQ(floor.Get<Singer>()->stage, floor.Find("Floor"));
}

TEST(SceneFile, ChangesAnythingInATemplate) {
    World world({{"templates/Choir.xml", R"(<object name="Choir"><object name="Row">
                    <object name="Alto"><Singer age="20"/></object><object name="Alto"/></object></object>)"},
                 {"scenes/S.xml", R"(<scene><object template="templates/Choir"><object name="Row">
                    <object name="Alto"><Singer age="30"/></object><object name="Alto" position="5 0"/>
                    <object name="Bass"/><object name="Bass"/></object></object></scene>)"}});
    world.Open("S");
    const auto row = Scenes::FindObject("Choir/Row")->Children();
    ASSERT_EQ(row.size(), 4u) << "an element without a counterpart in the template adds an object";
    ASSERT_EQ(row[0]->Components().size(), 1u);
    EXPECT_EQ(row[0]->Get<Singer>()->age, 30);
    EXPECT_EQ(row[1]->position.x, 5) << "children of one name are matched in their order";
}

class Soloist : public Singer {
public:
    int encores = 0;
};
DESCRIBE(Soloist, BASE(Singer) FIELDS(encores))

TEST(SceneFile, ADerivedComponentTakesThePlaceOfTheTemplates) {
    World world({{"templates/Evening.xml", R"(<object>
                     <object name="Hall"><Singer partner="Guest"/></object>
                     <object name="Guest"><Singer age="20" lanes="1, 2"/><opera::Singer/></object></object>)"},
                 {"templates/Gala.xml", R"(<object template="templates/Evening">
                     <object name="Guest"><Singer age="40"/></object></object>)"},
                 {"scenes/S.xml", R"(<scene template="templates/Gala">
                     <object name="Guest"><Soloist encores="3" mood="Wild"/><Singer age="50"/></object></scene>)"}});
    world.Open("S");
    EXPECT_THAT(world.problems, IsEmpty());
    const Object& guest = *Scenes::FindObject("Guest");
    EXPECT_EQ(guest.Parent(), nullptr) << "what the template of a whole scene holds stands at its root";
    ASSERT_EQ(guest.Components().size(), 3u) << "and the next one finds none to change any more";
    const auto* soloist = dynamic_cast<Soloist*>(guest.Components()[0].get());
    ASSERT_TRUE(soloist);
    EXPECT_EQ(Scenes::FindObject("Hall")->Get<Singer>()->partner, soloist);
    EXPECT_EQ(soloist->age, 40);
    EXPECT_THAT(soloist->lanes, ElementsAre(1, 2));
    EXPECT_EQ(soloist->encores, 3);
    EXPECT_EQ(soloist->mood, Mood::Wild);
}

TEST(SceneFile, NamesFileAndLineOfWhatIsWrong) {
    World world({{"scenes/Bad.xml", R"(<scene>
        <object name="A" colour="red">
            <Singer agee="3" mood="Angry"
                partner="Nobody" poem="poems/none"/>
            <Juggler/>
        </object>
        <object name="B" template="templates/None"><Singer onBow="Dance; Sing('x"/></object>
    </scene>)"}});
    world.Open("Bad");
    EXPECT_EQ(Scenes::ActiveName(), "Bad") << "the rest of it is there";
    EXPECT_THAT(world.problems,
                ElementsAre(HasSubstr("Bad.xml:2: an object has no \"colour\""), HasSubstr("Bad.xml:5"),
                            HasSubstr("templates/None"), HasSubstr("Bad.xml:3: Singer has no field \"agee\""),
                            HasSubstr("\"Angry\""), HasSubstr("\"Nobody\""), HasSubstr("poems/none"),
                            HasSubstr("\"Dance\""), HasSubstr("Sing('x")));
}

// A broken server may send them. Each would take all memory, or all of the stack.
TEST(SceneFile, ThatNeverEndsIsLeftOut) {
    World world;
    std::string nested;
    for (const char* tag : {"<object>", "</object>"}) {
        for (int i = 0; i < 50'000; ++i) nested += tag;
    }
    world.Write("templates/Nested.xml", nested);
    for (int i = 0; i < 5000; ++i) {
        const std::string next = Format("template='templates/Row{0}'/>", i + 1);
        world.Write(Format("templates/Row{0}.xml", i), "<object><object " + next + "</object>");
    }
    for (int i = 0; i < 8; ++i) {
        std::string copies;
        for (int copy = 0; copy < 10; ++copy) copies += Format("<object template='templates/Copies{0}'/>", i + 1);
        world.Write(Format("templates/Copies{0}.xml", i), "<object>" + copies + "</object>");
    }
    world.Write("templates/Copies8.xml", "<object/>");
    for (const std::string name : {"Nested", "Row0", "Copies0"}) {
        world.problems.clear();
        EXPECT_FALSE(Resources::Load<Template>("templates/" + name)) << name;
        EXPECT_THAT(world.problems, ElementsAre(HasSubstr("too many"))) << name;
    }
    EXPECT_TRUE(Resources::Load<Template>("templates/Copies6")) << "a hundred copies are a list";
}

TEST(Scenes, AHeldLoadIsGivenUpForAnother) {
    World world({{"scenes/A.xml", "<scene/>"}, {"scenes/B.xml", "<scene/>"}, {"scenes/Broken.xml", "<scene>"}});
    const auto held = Scenes::LoadInBackground("A");
    held->activate = false;
    world.Step(3);
    EXPECT_FLOAT_EQ(held->Progress(), 0.9f);
    EXPECT_FALSE(held->IsDone());
    EXPECT_EQ(Scenes::ActiveName(), "");
    EXPECT_EQ(Scenes::LoadInBackground("A"), held) << "it has begun already, and may open now";
    world.Step();
    EXPECT_TRUE(held->IsDone());
    EXPECT_EQ(Scenes::ActiveName(), "A");

    const auto overtaken = Scenes::LoadInBackground("A");
    overtaken->activate = false;
    world.Open("Broken");
    EXPECT_FALSE(overtaken->IsDone()) << "nothing took its place";
    world.problems.clear();
    world.Open("B");
    EXPECT_TRUE(overtaken->IsDone()) << "whoever waits for it goes on";
    EXPECT_EQ(Scenes::ActiveName(), "B");
    EXPECT_EQ(world.problems.size(), 1u);
    for (const std::string name : {"Nowhere", "../B", "Broken", ""}) {
        world.problems.clear();
        world.Open(name);
        EXPECT_THAT(world.problems, ElementsAre(testing::_)) << name;
        EXPECT_TRUE(Scenes::LoadInBackground(name)->IsDone());
        EXPECT_EQ(Scenes::ActiveName(), "B") << "the open scene stays";
    }
}

TEST(SceneFile, ShowsAndHidesObjectsWithoutAnyCode) {
    World world({{"templates/Menu.xml", R"xml(<object name="Menu">
                     <Singer onBow="Settings/SetActive(true); Bar/Object.SetActive(false)" onVolume="SetActive"/>
                     <object name="Settings" active="false"/><object name="Bar"/>
                 </object>)xml"},
                 {"scenes/S.xml", R"(<scene><object name="First" template="templates/Menu"/></scene>)"}});
    world.Open("S");
    EXPECT_THAT(world.problems, IsEmpty());
    Object& first = *Scenes::FindObject("First");
    Object& menu = Instantiate(first);
    menu.Get<Singer>()->onBow.Raise();
    EXPECT_TRUE(menu.Find("Settings")->IsActive());
    EXPECT_FALSE(menu.Find("Bar")->IsActive());
    EXPECT_FALSE(first.Find("Settings")->IsActive()) << "a copy calls what is in itself";
    menu.Get<Singer>()->onVolume.Raise(0);
    EXPECT_FALSE(menu.IsActive()) << "the event's own value counts when the file names none";
}

// Each scene that can be opened first has one; the first of them stays.
class Conductor : public Component {
public:
    std::string home;

protected:
    void OnCreate() override {
        if (Scenes::FindAll<Conductor>().size() > 1) return object().Destroy();
        object().KeepAcrossScenes();
    }
    void OnStart() override { heard.push_back("start " + home); }
    void OnFrame() override { heard.push_back("frame " + home); }
};
DESCRIBE(Conductor, BASE(Component) FIELDS(home))

TEST(Scenes, WhatRemovesItselfAtItsCreationNeverStarts) {
    World world({{"scenes/A.xml", R"(<scene><object name="C"><Conductor home="A"/></object></scene>)"},
                 {"scenes/B.xml", R"(<scene><object name="C"><Conductor home="B"/></object></scene>)"}});
    heard.clear();
    world.Open("A");
    world.Open("B");
    world.Step();
    EXPECT_THAT(heard, ElementsAre("start A", "frame A", "frame A"));
}

TEST(Scenes, ObjectsMadeBetweenTwoScenesCanBeKept) {
    World world({{"scenes/A.xml", "<scene/>"}, {"scenes/B.xml", "<scene/>"}});
    Object& kept = Object::Create("kept");
    kept.KeepAcrossScenes();
    world.Open("A");
    heard.clear();
    Scenes::onUnloaded.Add(kept, [](std::string) { Object::Create("made").Add<Conductor>().home = "made"; });
    Scenes::onUnloaded.Add(kept, [](std::string) { Object::Create("not kept").Add<Singer>(); });
    Scenes::onLoaded.Add(kept, [](std::string) { throw std::runtime_error("no, thanks"); });
    const auto load = Scenes::LoadInBackground("B");
    while (!load->IsDone()) world.Step();
    world.Step();
    EXPECT_THAT(heard, ElementsAre("start made", "frame made"));
    EXPECT_FALSE(Scenes::Find<Singer>());
    EXPECT_THAT(world.problems, ElementsAre(HasSubstr("no, thanks")));
}

TEST(Scenes, KeepObjectsThatAskForIt) {
    World world({{"scenes/A.xml", "<scene/>"}});
    Object& kept = Object::Create("kept");
    kept.KeepAcrossScenes();
    kept.KeepAcrossScenes();
    const Ref<Object> left = Object::Create("left");
    world.Open("A");
    EXPECT_FALSE(left);
    Object& other = Object::Create("kept");
    EXPECT_EQ(Scenes::FindObject("kept"), &kept);
    kept.SetActive(false);
    EXPECT_EQ(Scenes::FindObject("kept"), &other) << "the first active one";
}

// Opens a bar when it is destroyed.
class Regular : public Component {
protected:
    void OnDestroy() override;
};
class Bar : public Component {
protected:
    void OnCreate() override { heard.push_back("opened"); }
    void OnDestroy() override { heard.push_back("closed"); }
};
void Regular::OnDestroy() {
    Object& bar = Object::Create("bar");
    bar.Add<Bar>();
    bar.KeepAcrossScenes();
    EXPECT_TRUE(bar.IsActiveInHierarchy());
}
DESCRIBE(Regular, BASE(Component))
DESCRIBE(Bar, BASE(Component))

TEST(Scenes, WhatIsMadeWhenTheGameEndsWorksAndIsDestroyed) {
    heard.clear();
    {
        World world;
        Object& kept = Object::Create("kept");
        kept.Add<Regular>();
        kept.KeepAcrossScenes();
    }
    EXPECT_THAT(heard, ElementsAre("opened", "closed"));
}

}  // namespace
