#include "engine/input/Input.h"
#include "engine/objects/Describe.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

std::vector<std::string> told;

// Writes down which of its handlers ran.
class Witness : public Component {
public:
    std::string id;
    Ref<Object> friendOfMine;
    std::vector<Ref<Witness>> others;
    std::function<void()> onCreate, onFrame, onDisable, onDestroy;

protected:
    void OnCreate() override {
        told.push_back(id + " create");
        if (onCreate) onCreate();
    }
    void OnEnable() override { told.push_back(id + " enable"); }
    void OnStart() override { told.push_back(id + " start"); }
    void OnFrame() override {
        told.push_back(id + " frame");
        if (onFrame) onFrame();
    }
    void OnLateFrame() override { told.push_back(id + " late"); }
    void OnDisable() override {
        told.push_back(id + " disable");
        if (onDisable) onDisable();
    }
    void OnDestroy() override {
        told.push_back(id + " destroy");
        if (onDestroy) onDestroy();
    }
};
DESCRIBE(Witness, BASE(Component) FIELDS(id, friendOfMine, others))

class Guest : public Witness {
public:
    int seat = 0;
};
DESCRIBE(Guest, BASE(Witness) FIELDS(seat))

class Lifecycle : public testing::Test {
protected:
    Lifecycle() { told.clear(); }
    Witness& Make(const std::string& id, Object* parent = nullptr) {
        Object& object = Object::Create(id, parent);
        object.SetActive(false);
        Witness& witness = object.Add<Witness>();
        witness.id = id;
        return witness;
    }
    std::vector<std::string> Told() { return std::exchange(told, {}); }
    World world;
};

TEST_F(Lifecycle, CallsHandlersInTheirOrder) {
    Witness& a = Make("a");
    Witness& b = Make("b", &a.object());
    b.object().SetActive(true);
    EXPECT_THAT(Told(), IsEmpty()) << "an object that starts inactive gets none";

    a.object().SetActive(true);
    EXPECT_THAT(Told(), ElementsAre("a create", "a enable", "b create", "b enable")) << "inside the call";
    world.Step();
    EXPECT_THAT(Told(), ElementsAre("a start", "b start", "a frame", "b frame", "a late", "b late"));

    a.object().SetActive(false);
    world.Step();
    EXPECT_THAT(Told(), ElementsAre("a disable", "b disable"));
    a.object().SetActive(true);
    world.Step();
    EXPECT_THAT(Told(), ElementsAre("a enable", "b enable", "a frame", "b frame", "a late", "b late"));

    a.object().Destroy();
    EXPECT_THAT(Told(), IsEmpty()) << "not before the frame ends";
    world.Step();
    EXPECT_THAT(Told(), ElementsAre("a frame", "b frame", "a late", "b late", "a disable", "b disable", "a destroy",
                                    "b destroy"));
}

TEST_F(Lifecycle, StartsWhatATouchOpensBeforeItIsSeen) {
    world.Write("scenes/A.xml", R"--(<scene><object name="Screen"><Canvas/>
        <object name="Open" stretch="1 1"><Image/><Button onClick="Panel/SetActive(true)"/></object>
        <object name="Panel" active="false"><Witness id="panel"/></object></object></scene>)--");
    world.Open("A");
    Input::FeedTouch(1, TouchPhase::Began, {300, 300});
    world.Step();
    Input::FeedTouch(1, TouchPhase::Ended, {300, 300});
    world.Step();
    EXPECT_THAT(Told(), ElementsAre("panel create", "panel enable", "panel start", "panel frame", "panel late"));
}

TEST_F(Lifecycle, AnObjectCanBeHiddenByItsOwnCreation) {
    Witness& a = Make("a");
    a.onCreate = [&] { a.object().SetActive(false); };
    a.object().SetActive(true);
    world.Step();
    EXPECT_THAT(Told(), ElementsAre("a create"));
    a.object().SetActive(true);
    world.Step();
    EXPECT_THAT(Told(), ElementsAre("a enable", "a start", "a frame", "a late"));
}

TEST_F(Lifecycle, AHandlerMayDestroyItsOwnObjectAndGoOn) {
    Witness& a = Make("a");
    const Ref<Witness> reference = a;
    a.object().SetActive(true);
    a.onFrame = [&] {
        a.object().DestroyNow();
        EXPECT_FALSE(reference) << "every reference reads as absent at once";
        told.push_back(a.id + " goes on");  // its memory stays until the frame ends
    };
    Told();
    world.Step(2);
    EXPECT_THAT(Told(), ElementsAre("a start", "a frame", "a disable", "a destroy", "a goes on"));
}

TEST_F(Lifecycle, NothingComesUpInWhatIsDestroyed) {
    Witness& root = Make("root");
    Witness& hidden = Make("hidden", &root.object());
    Witness& shown = Make("shown", &root.object());
    shown.object().SetActive(true);
    root.object().SetActive(true);
    shown.onDisable = [&] { hidden.object().SetActive(true); };  // one is shown when the other is not
    shown.onDestroy = [&] {
        Object::Create("late", &root.object()).Add<Witness>().id = "late";
        root.SetEnabled(false);
        root.SetEnabled(true);
        shown.StartRoutine([]() -> Routine { co_yield NextFrame(); }());
    };
    Told();
    root.object().DestroyNow();
    world.Step(2);
    EXPECT_THAT(Told(), ElementsAre("root disable", "shown disable", "root destroy", "shown destroy"));
}

TEST_F(Lifecycle, AHandlerMaySaveAChildFromDestruction) {
    Witness& root = Make("root");
    Witness& child = Make("child", &root.object());
    child.object().SetActive(true);
    root.object().SetActive(true);
    root.onDestroy = [&] { child.object().SetParent(nullptr); };
    const Ref<Witness> saved = child;
    root.object().Destroy();
    world.Step();
    Told();
    world.Step();
    ASSERT_TRUE(saved);
    EXPECT_THAT(Told(), ElementsAre("child frame", "child late"));
}

TEST_F(Lifecycle, AListMayBeRebuiltByARowThatGoes) {
    Object& list = Object::Create("list");
    Witness& row = Make("row", &list);
    Witness& other = Make("other", &list);
    row.object().SetActive(true);
    other.object().SetActive(true);
    row.onDisable = [&] { list.DestroyChildrenNow(); };
    other.onDisable = row.onDisable;
    row.object().DestroyNow();
    EXPECT_TRUE(list.Children().empty());
    world.Step();
}

TEST_F(Lifecycle, AClearedListLeavesWhatARowHasTakenOutOfIt) {
    Object& list = Object::Create("list");
    Witness& row = Make("row", &list);
    Witness& saved = Make("saved", &list);
    row.object().SetActive(true);
    row.onDisable = [&] { saved.object().SetParent(nullptr); };
    const Ref<Witness> kept = saved;
    list.DestroyChildrenNow();
    EXPECT_TRUE(kept);
    EXPECT_TRUE(list.Children().empty());
}

TEST_F(Lifecycle, WhatComesIntoADestroyedObjectGoesWithIt) {
    Witness& root = Make("root");
    Witness& guest = Make("guest");
    root.object().SetActive(true);
    guest.object().SetActive(true);
    root.onDestroy = [&] { guest.object().SetParent(&root.object()); };
    Told();
    root.object().DestroyNow();
    world.Step(2);
    EXPECT_THAT(Told(), ElementsAre("root disable", "root destroy", "guest disable", "guest destroy"));
}

TEST_F(Lifecycle, NothingComesBackFromWhatIsGoneNorStaysThere) {
    Witness& gone = Make("gone");
    Witness& guest = Make("guest");
    Object& list = Object::Create("list");
    const Ref<Witness> reference = guest;
    gone.object().SetActive(true);
    guest.object().SetActive(true);
    gone.onFrame = [&] {
        gone.object().DestroyNow();
        gone.object().SetParent(&list);
        guest.object().SetParent(&gone.object());
    };
    world.Step();
    EXPECT_TRUE(list.Children().empty());
    EXPECT_FALSE(reference);
    EXPECT_EQ(told.back(), "guest destroy");
    world.Step();
}

TEST_F(Lifecycle, AHandlerOfDestructionMayDestroyMore) {
    Witness& a = Make("a");
    Witness& b = Make("b");
    const Ref<Witness> other = b;
    a.object().SetActive(true);
    a.onDestroy = [&] { b.Destroy(); };
    a.object().Destroy();
    world.Step();
    EXPECT_FALSE(other);
}

Routine LookAfterDrawing(Ref<Witness> other) {
    co_yield EndOfFrame();
    told.emplace_back(other ? "still there" : "gone");
}

TEST_F(Lifecycle, LeavesNothingDestroyedInThePicture) {
    Witness& old = Make("old");
    Witness& list = Make("list");
    old.object().SetActive(true);
    list.object().SetActive(true);
    list.StartRoutine(LookAfterDrawing(old));
    old.object().Destroy();
    world.Step();
    EXPECT_EQ(told.back(), "gone") << "a list that is rebuilt would show its old rows for a frame";
}

TEST_F(Lifecycle, AnErrorInOneHandlerStopsNoOther) {
    Witness& a = Make("a");
    Witness& b = Make("b");
    a.onFrame = [] { throw std::runtime_error("out of tune"); };
    a.object().SetActive(true);
    b.object().SetActive(true);
    world.Step();
    EXPECT_THAT(told, testing::Contains("b frame"));
    EXPECT_THAT(world.problems, ElementsAre(HasSubstr("out of tune")));
}

TEST_F(Lifecycle, ACopyIsWhereAndAsLargeAsItsOriginal) {
    Object& original = Object::Create("original");
    original.tag = "Player";
    original.layer = 3;
    original.position = {1, 2, 3};
    original.rotation = {0, 0, 90};
    original.scale = {2, 4, 1};
    const Object& copy = Instantiate(original);
    EXPECT_EQ(copy.ToWorld(), original.ToWorld());
    EXPECT_EQ(copy.tag, "Player");
    EXPECT_EQ(copy.layer, 3);
}

TEST_F(Lifecycle, ReferencesInsideACopyPointIntoTheCopy) {
    Witness& a = Make("a");
    Witness& inner = Make("inner", &a.object());
    Witness& outer = Make("outer");
    a.friendOfMine = inner.object();
    a.others = {inner, outer};
    a.object().SetActive(true);

    Witness& copy = Instantiate(a);
    EXPECT_EQ(copy.object().name, "a(Clone)");
    Object* innerCopy = copy.object().Find("inner");
    ASSERT_TRUE(innerCopy);
    EXPECT_EQ(copy.friendOfMine, innerCopy);
    EXPECT_EQ(copy.others[0], innerCopy->Get<Witness>());
    EXPECT_EQ(copy.others[1], &outer) << "what lies outside of the copied tree stays";
    EXPECT_FALSE(innerCopy->IsActive());
}

TEST_F(Lifecycle, CopiesTheFieldsThatTwoComponentsShare) {
    Witness& a = Make("a");
    Object& seat = Object::Create("seat");
    auto& guest = seat.Add<Guest>();
    guest.seat = 7;
    a.friendOfMine = a.object();
    EXPECT_TRUE(CopyPublicFields(a, guest));
    EXPECT_EQ(guest.id, "a");
    EXPECT_EQ(guest.friendOfMine, &a.object()) << "both refer to the same";
    EXPECT_EQ(guest.seat, 7);
    guest.id = "guest";
    EXPECT_FALSE(CopyPublicFields(guest, a)) << "it has no seat";
    EXPECT_EQ(a.id, "guest");
}

TEST_F(Lifecycle, KeepsTheWorldPlaceWhenTheParentChanges) {
    Object& stretched = Object::Create("stretched");
    stretched.position = {100, 50, 0};
    stretched.rotation = {0, 0, 90};
    stretched.scale = {2, 4, 0};  // flat, as a long note's body is
    Object& moved = Object::Create("moved");
    moved.position = {10, 20, 0};
    moved.SetParent(&stretched);
    const Vector3 place = moved.WorldPosition();
    EXPECT_NEAR(place.x, 10, 0.001);
    EXPECT_NEAR(place.y, 20, 0.001);
    EXPECT_NEAR(moved.rotation.z, -90, 0.001);
    stretched.SetParent(&moved);
    EXPECT_THAT(world.problems, ElementsAre(HasSubstr("below itself")));
}

}  // namespace
