#include "engine/objects/Describe.h"
#include "engine/storage/Template.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::AllOf;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

// Uses all that a scene can give it, in every way in which it can be called.
class Needy : public Component {
public:
    Ref<Object> friendOfMine;
    Shared<Template> model;
    bool inFrames = false, inRoutine = false, inCreation = false;
    int frames = 0;
    Event<> onCall;

    void Call() { onCall.Raise(); }
    Routine CallSoon() {
        Call();
        co_yield NextFrame{};
    }

protected:
    void OnCreate() override {
        if (!inCreation) return;
        for (int i = 0; i < 2; ++i) Instantiate(model->Root());
    }
    void OnStart() override {
        if (inRoutine) StartRoutine(Wait());
    }
    void OnFrame() override {
        ++frames;
        if (inFrames) friendOfMine->SetActive(false);
    }

private:
    Routine Wait() {
        co_yield NextFrame{};
        model->name.clear();
    }
};
DESCRIBE(Needy,
         BASE(Component) FIELDS(friendOfMine, model, inFrames, inRoutine, inCreation, onCall) HANDLERS(Call, CallSoon))

TEST(MissingThings, EndOnlyWhatNeedsThem) {
    World world({{"scenes/Stage.xml", R"(<scene>
        <object name="One"><Needy inFrames="true"/></object>
        <object name="Two"><Needy inRoutine="true"/></object>
        <object name="Three"><Needy/></object>
    </scene>)"}});
    world.Open("Stage");
    world.Step(300);
    EXPECT_EQ(Scenes::FindObject("Three")->Get<Needy>()->frames, 300);
    EXPECT_EQ(Scenes::FindObject("One")->Get<Needy>()->frames, 300) << "what it needs may still come";
    EXPECT_THAT(world.problems, SizeIs(11)) << "the log isn't filled with what happens in each frame";
    std::erase(world.problems, "Needy.OnFrame of \"One\": there is no Object");
    EXPECT_THAT(world.problems, ElementsAre("A routine ended with an error: there is no Template"));
}

// Each of them calls the other twice: without an end to it, this would take longer than the universe.
TEST(Calls, EndWhenTheyLeadBackToThemselves) {
    for (const std::string call : {"Call", "CallSoon"}) {
        World world({{"scenes/Stage.xml", Format(R"xml(<scene>
            <object name="One"><Needy onCall="Two/{0}; Two/{0}"/></object>
            <object name="Two"><Needy onCall="One/{0}; One/{0}"/></object>
            <object name="Three"><Needy onCall="One/Call; /Three/SetActive(false)"/></object>
        </scene>)xml",
                                                 call)}});
        world.Open("Stage");
        for (int time = 0; time < 2; ++time) {
            Object& three = *Scenes::FindObject("Three");
            three.Get<Needy>()->Call();
            EXPECT_FALSE(three.IsActive()) << "other calls go on";
            three.SetActive(true);
        }
        EXPECT_THAT(world.problems, AllOf(SizeIs(testing::Le(20u)), Each(HasSubstr("lead back to themselves"))));
        EXPECT_FALSE(world.problems.empty());
    }
}

TEST(Templates, ThatBringThemselvesEnd) {
    World world({{"scenes/Stage.xml", "<scene/>"},
                 {"egg.xml", R"(<object name="Egg"><Needy model="egg" inCreation="true"/></object>)"}});
    world.Open("Stage");
    const auto egg = Resources::Load<Template>("egg");
    Instantiate(egg->Root());
    EXPECT_THAT(world.problems, Each(HasSubstr("lead back to themselves")));
    EXPECT_LE(Scenes::Roots().back()->Children().size(), 101u);
    egg->Root().Get<Needy>()->model = nullptr;  // else it would hold itself for ever
}

}  // namespace
