#include "engine/animation/Animator.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/interface/LayoutGroup.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Bundle.h"
#include "engine/storage/Resources.h"
#include "tests/engine/animation/Lumi.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class Stage : public Component {
public:
    float light = 1;
    std::string title = "none";
    std::vector<std::string> told;

    void Shake(float strength) { told.push_back(Format("shake {0}", strength)); }
    void Focus(Object& focused) { told.push_back("focus " + focused.name); }
    void Close() { object().SetActive(false); }
    void Clear() { object().DestroyNow(); }
    void Change(const Shared<AnimatorController>& next) {
        object().Get<Animator>()->controller = next;
        object().Get<Animator>()->Play("Day");
    }
};
DESCRIBE(Stage, BASE(Component) FIELDS(light, title) HANDLERS(Shake, Focus, Close, Clear, Change))

class Singing : public testing::Test {
protected:
    Singing() {
        world.Write("lumi/Lumi.xml", R"(<object name="Lumi"><Animator controller="lumi/moves"/>
            <object name="Body"><SpriteRenderer/></object></object>)");
        lumi = Instantiate(Resources::Load<Template>("lumi/Lumi")->Root());
        animator = lumi->Get<Animator>();
    }
    PartPose& Part(const std::string& name) const {
        return *static_cast<PosedFigure&>(*lumi->GetInChildren<SpriteRenderer>(Search::IncludeInactive)->sprite)
                    .Find(name);
    }

    World world{LumiFiles()};
    Ref<Object> lumi;
    Ref<Animator> animator;
};

TEST_F(Singing, TurnsSmoothlyToEachNoteAndBack) {
    EXPECT_EQ(animator->StateName(), "Idle");
    animator->SetTrigger("Sing0");
    animator->SetTrigger("Dance");  // which she can't
    float last = Part("Body").turn;
    for (int frame = 0; frame < 8; ++frame) {
        if (frame == 3) animator->SetTrigger("Sing3");
        world.Step();
        EXPECT_LT(std::abs(Part("Body").turn - last), 10) << "no jump in frame " << frame;
        last = Part("Body").turn;
        EXPECT_TRUE(Part("MouthOpen").shown);
    }
    EXPECT_EQ(animator->StateName(), "Sing3");
    EXPECT_LT(Part("Body").turn, -10);
    world.Step(40);
    EXPECT_EQ(animator->StateName(), "Idle");
    EXPECT_EQ(Part("Body").turn, 0) << "what idling does not move is back where it was";
    EXPECT_FALSE(Part("MouthOpen").shown);
    EXPECT_THAT(world.problems, IsEmpty());
}

TEST_F(Singing, KeepsATriggerUntilAWayUsesIt) {
    animator->SetTrigger("Sing0");
    animator->ResetTrigger("Sing0");
    world.Step();
    EXPECT_EQ(animator->StateName(), "Idle");
    animator->speed = 0;
    animator->SetTrigger("Sing1");
    const float head = Part("Head").turn;
    world.Step(20);
    EXPECT_EQ(Part("Head").turn, head) << "she holds her pose";
    animator->speed = 1;
    world.Step();
    EXPECT_EQ(animator->StateName(), "Sing1");
}

TEST_F(Singing, FollowsTheBeat) {
    const auto idle = Resources::Load<AnimationClip>("lumi/moves#Idle");
    ASSERT_TRUE(idle);
    animator->SetFloat("IdleSpeed", idle->length / 0.4f);  // 150 beats a minute
    EXPECT_NEAR(animator->StateSpeed(), 1.5f, 0.001);
    world.Step(12);  // half a beat
    EXPECT_NEAR(Part("Body").move.y, -9, 0.1);
    world.Step(12);
    EXPECT_NEAR(Part("Body").move.y, 0, 0.1);
}

TEST_F(Singing, ShowsAnyMomentOfAState) {
    animator->PlayAt("Sing0", 1);
    animator->SetEnabled(false);
    EXPECT_NEAR(Part("Body").turn, 11, 0.01) << "inside the call";
    world.Step(5);
    EXPECT_NEAR(Part("Body").turn, 11, 0.01) << "frozen with its component";
    animator->Play("Whistle");
    EXPECT_EQ(animator->StateName(), "Sing0");
    lumi->SetActive(false);
    lumi->SetActive(true);
    animator->SetEnabled(true);
    EXPECT_EQ(animator->StateName(), "Sing0") << "it goes on from there";
    lumi->SetActive(false);
    EXPECT_EQ(Part("Body").turn, 0);
    lumi->SetActive(true);
    EXPECT_EQ(animator->StateName(), "Idle") << "a new activation begins anew";
}

TEST_F(Singing, AnotherControllerIsAnotherCharacter) {
    world.Write("rio/rio.svg", R"(<svg width="100" height="100">
        <g id="Body" data-joint="50 100"><rect width="100" height="100"/></g>
        <g id="Mouth" data-joint="50 50"><rect width="9" height="9"/></g></svg>)");
    world.Write("rio/moves.xml", R"(<AnimatorController figure="rio/rio">
        <state name="Idle" speed="IdleSpeed"><Body turn="5"/></state>
        <state name="Dance"><Body turn="20"/></state></AnimatorController>)");
    animator->SetFloat("IdleSpeed", 3);
    animator->SetTrigger("Sing0");
    world.Step(5);
    animator->controller = Resources::Load<AnimatorController>("rio/moves");
    world.Step();
    EXPECT_EQ(animator->StateName(), "Idle");
    EXPECT_EQ(Part("Body").turn, 5);
    EXPECT_EQ(animator->StateSpeed(), 3) << "the beat goes on";
    EXPECT_NEAR(lumi->GetInChildren<SpriteRenderer>()->sprite->Size().x, 104, 0.1);
    world.Write("none.xml", R"(<AnimatorController><state name="Away"/></AnimatorController>)");
    animator->controller = Resources::Load<AnimatorController>("none");
    world.Step();
    EXPECT_FALSE(lumi->GetInChildren<SpriteRenderer>()->sprite) << "one without a figure shows none";
    animator->controller = nullptr;
    animator->SetTrigger("Sing0");
    EXPECT_EQ(animator->StateName(), "");
}

TEST_F(Singing, CharactersShareTheirMoves) {
    world.Write("rio/moves.xml", R"(<AnimatorController figure="lumi/lumi" template="lumi/moves">
        <state name="Sing0"><Body turn="-50"/></state>
        <state name="Hold0" like="Sing0" loops="true" on="Hold0"/></AnimatorController>)");
    animator->controller = Resources::Load<AnimatorController>("rio/moves");
    for (const std::string sung : {"Sing0", "Hold0"}) {
        animator->SetTrigger(sung);
        world.Step(10);
        EXPECT_EQ(animator->StateName(), sung);
        EXPECT_EQ(Part("Body").turn, -50);
        EXPECT_EQ(Part("Head").turn, 12) << "what is not said again stays";
        world.Step(40);
        EXPECT_EQ(animator->StateName(), sung == "Sing0" ? "Idle" : "Hold0");
    }
    EXPECT_EQ(Resources::Load<AnimationClip>("rio/moves#Hold0")->name, "Hold0");
    EXPECT_THAT(world.problems, IsEmpty());
}

const World::Files park = {
    {"a.svg", "<svg width='8' height='8'><rect width='8' height='8'/></svg>"},
    {"b.svg", "<svg width='8' height='8'><rect width='8' height='8'/></svg>"},
    {"park.xml", R"xml(<AnimatorController>
        <state name="Day" length="1"/>
        <state name="Night" length="1" on="Night">
            <object name="" ><Stage light="1, 0.5: 0 Linear" title="0: dusk, 0.5: dark"/></object>
            <object name="Lamp" active="false, 0.5: true" rotation="45" scale="2">
                <SpriteRenderer color="#000000, 1: #FF0000 Linear" sprite="a, b"/>
                <object name="Moth" position="0 0, 0.5: 4 2 Linear"/>
            </object>
            <call at="0.25" to="Shake(2)"/>
            <call at="0.75" to="Stage.Focus(Lamp/Moth)"/>
            <call at="1" to="Shake(3)"/>
        </state>
    </AnimatorController>)xml"},
    {"scenes/Park.xml", R"(<scene><object name="Park"><Stage/><Animator controller="park"/>
        <ClipPlayer clips="park#Night"/>
        <object name="Lamp"><SpriteRenderer sprite="a"/><object name="Moth" position="1 1"/></object>
    </object></scene>)"},
};

class Scenery : public testing::Test {
protected:
    Object& Open() {
        world.Open("Park");
        return *Scenes::FindObject("Park");
    }

    // How everything stands, in one line.
    std::string Look() const {
        const Object& lamp = *object.Find("Lamp");
        const auto& sprite = *lamp.Get<SpriteRenderer>();
        const Vector3 moth = lamp.Find("Moth")->position;
        return Format("{0:0.0} {1} {2} {3} {4} {5} {6} {7:0.0},{8:0.0}", stage.light, stage.title, lamp.IsActive(),
                      lamp.rotation.z, lamp.scale.y, sprite.color.Hex(), sprite.sprite->name, moth.x, moth.y);
    }

    World world{park};
    Object& object = Open();
    Stage& stage = *object.Get<Stage>();
    const std::string before = Look();
};

TEST_F(Scenery, IsMovedByItsNames) {
    EXPECT_EQ(before, "1.0 none True 0 1 FFFFFF a 1.0,1.0");
    object.Get<Animator>()->SetTrigger("Night");
    world.Step(2, 0.125f);
    EXPECT_EQ(Look(), "0.5 dusk False 45 2 400000 a 2.0,1.0");
    EXPECT_THAT(stage.told, IsEmpty());
    world.Step(6, 0.125f);
    EXPECT_EQ(Look(), "0.0 dark True 45 2 FF0000 b 4.0,2.0");
    EXPECT_THAT(stage.told, ElementsAre("shake 2", "focus Moth", "shake 3"));
    world.Step(10);
    EXPECT_EQ(stage.told.size(), 3u) << "once it has ended, nothing is called again";
    object.Get<Animator>()->Play("Day");
    world.Step();
    EXPECT_EQ(Look(), before);
    EXPECT_THAT(world.problems, IsEmpty());
}

TEST_F(Scenery, PlaysClipsWithoutStates) {
    ClipPlayer& player = *object.Get<ClipPlayer>();
    player.Play("Day");
    EXPECT_FALSE(player.IsPlaying());
    player.Play();
    world.Step(9, 0.125f);
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_EQ(Look(), "0.0 dark True 45 2 FF0000 b 4.0,2.0") << "it stays as it ended";
    EXPECT_THAT(stage.told, ElementsAre("shake 2", "focus Moth", "shake 3")) << "also what is called at the very end";
    player.Stop();
    EXPECT_EQ(Look(), before);
}

TEST_F(Scenery, HearsACallInEveryLoop) {
    world.Write("beat.xml", R"xml(<AnimatorController><state name="Beat" length="0.2" loops="true">
        <call at="0.1" to="Shake(1)"/><call at="-1e9" to="Shake(2)"/></state></AnimatorController>)xml");
    object.Get<Animator>()->controller = Resources::Load<AnimatorController>("beat");
    world.Step(100, 0.05f);
    EXPECT_EQ(std::ranges::count(stage.told, "shake 1"), 25);
}

TEST_F(Scenery, MovesOnAfterDays) {
    world.Write("swing.xml", R"(<AnimatorController><state name="Swing" length="1" loops="true">
        <object name="Lamp" rotation="0, 0.5: 8 Linear, 1: 16 Linear"/></state></AnimatorController>)");
    Animator& animator = *object.Get<Animator>();
    animator.controller = Resources::Load<AnimatorController>("swing");
    animator.speed = 1e7f;
    world.Step(1, 0.1f);  // eleven days
    animator.speed = 1;
    world.Step(45);
    EXPECT_NEAR(object.Find("Lamp")->rotation.z, 12, 0.1);
}

TEST(ClipPlayer, MovesTheBordersOfALayout) {
    World world({{"open.xml", R"(<AnimatorController><state name="Open"><object>
                     <ColumnLayout padding="0, 1: 10 20 30 40 Linear"/></object></state></AnimatorController>)"},
                 {"scenes/S.xml", R"(<scene><object name="Menu"><ColumnLayout/>
                     <ClipPlayer clips="open#Open" playsAtStart="true"/></object></scene>)"}});
    world.Open("S");
    world.Step(2, 0.25f);
    EXPECT_EQ(Scenes::Find<ColumnLayout>()->padding, (Borders{5, 10, 15, 20}));
    EXPECT_THAT(world.problems, IsEmpty());
}

TEST(AnimationClip, IsFoundInAFolderOfAnyName) {
    const World world({{"games #2/open.xml", R"(<AnimatorController><state name="Open"/></AnimatorController>)"}});
    const Ref<Bundle> folder = Bundle::Open(Resources::Folder() + "/games #2");
    EXPECT_TRUE(folder->Load<AnimationClip>("open#Open"));
    EXPECT_THAT(world.problems, IsEmpty());
}

TEST_F(Scenery, MayBeTakenAwayByAClip) {
    world.Write("other.xml", R"(<AnimatorController><state name="Night"/><state name="Day"/></AnimatorController>)");
    const std::string pattern = R"xml(<AnimatorController><state name="Dusk">
        <object name="Lamp" position="3 3"/>
        <call at="0" to="{0}"/>
        <call at="0" to="Shake(1)"/>
    </state></AnimatorController>)xml";
    Animator& animator = *object.Get<Animator>();
    const auto play = [&](const std::string& name, const std::string& call) {
        world.Write(name + ".xml", Format(pattern, call));
        animator.controller = Resources::Load<AnimatorController>(name);
        world.Step();
    };
    play("closing", "Close");
    EXPECT_EQ(animator.StateName(), "");
    EXPECT_EQ(Look(), before) << "everything went back to its place";
    object.SetActive(true);
    play("changing", "Change(other)");
    EXPECT_EQ(animator.StateName(), "Day");
    EXPECT_EQ(Look(), before);
    const Ref<Object> reference = object;
    play("clearing", "Clear");
    EXPECT_FALSE(reference);
    EXPECT_THAT(world.problems, IsEmpty());
}

TEST(AnimatorController, NamesFileAndLineOfWhatIsWrong) {
    auto files = LumiFiles();
    files.emplace_back("bad.xml", R"(<AnimatorController figure="lumi/lumi" bend="1">
        <state name="A" then="B" pace="2">
            <Elbow turn="3"/>
            <Head spin="3"/>
            <Head turn="0, 0.5: fast"/>
            <Head turn="0.5: 1, 0.2: 3"/>
            <object name="X"><Juggler/><SpriteRenderer sprite="none"/></object>
        </state>
        <stat name="B"/>
    </AnimatorController>)");
    files.emplace_back("lost.xml", R"xml(<AnimatorController><state name="A">
            <object name="Nobody" active="true"/>
            <call at="0" to="Nobody/Wave"/>
        </state></AnimatorController>)xml");
    World world(files);
    EXPECT_TRUE(Resources::Load<AnimatorController>("bad")) << "the rest of it is there";
    EXPECT_THAT(
        world.problems,
        ElementsAre(HasSubstr("bad.xml:1: an AnimatorController has no \"bend\""),
                    HasSubstr("bad.xml:2: a state has no \"pace\""), HasSubstr("bad.xml:4: Head has no \"spin\""),
                    HasSubstr("bad.xml:5: \"fast\""), HasSubstr("bad.xml:6: the times go backwards"),
                    HasSubstr("bad.xml:7: there is no component called \"Juggler\""),
                    HasSubstr("bad.xml:7: there is no fitting asset \"none\""), HasSubstr("bad.xml:9: \"stat\""),
                    HasSubstr("bad.xml:2: there is no state \"B\""),
                    HasSubstr("bad.xml:3: the figure has no part \"Elbow\"")));
    world.problems.clear();
    Animator& animator = Object::Create("here").Add<Animator>();
    animator.controller = Resources::Load<AnimatorController>("lost");
    world.Step();
    EXPECT_THAT(world.problems,
                ElementsAre(HasSubstr("lost.xml:2: \"here\" has nothing of that name"), HasSubstr("lost.xml:3")));
}

}  // namespace
