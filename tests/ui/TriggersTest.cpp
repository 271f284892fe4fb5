/*
 * Runs small scenes written as XML and checks how often a key press, or one collider reaching
 * another, sets off a trigger, and that a spent click stays spent. Where firings are counted, a
 * Count in the scene raises a number that these tests share. Reading it through Triggered() also
 * sets it back to zero, so a counting test first throws away what came before its first check.
 */
#include "engine/input/Input.h"
#include "tests/Game.h"
#include "ui/ButtonTrigger.h"
#include "ui/OneTimeClick.h"
#include "ui/UIColliderDetector.h"

using namespace game;

namespace {

int triggered;

class Count : public DoTrigger {
public:
    Ref<Object> destroys;

    void Trigger() override {
        ++triggered;
        // This happens inside the call that reports the overlap, so the detector must cope with
        // the other object vanishing meanwhile.
        if (destroys) destroys->DestroyNow();
    }
};
DESCRIBE(Count, BASE(DoTrigger) FIELDS(destroys))

// How often something was set off since the last call.
int Triggered() { return std::exchange(triggered, 0); }

}  // namespace

TEST(ButtonTrigger, CountsAPressAndNotHowLongItLasts) {
    Game game(
        {{"scenes/A.xml", "<scene><object name=\"Keys\"><ButtonTrigger listTrigger=\".\"/><Count/></object></scene>"}});
    game.Open("A");
    Triggered();
    Input::FeedKey("A", true);
    game.Step(5);
    // A was never let go, so this second key goes down while the first is held and must not count
    // again.
    Input::FeedKey("B", true);
    game.Step(5);
    EXPECT_EQ(Triggered(), 1);
}

TEST(OneTimeClick, IsGoneForGoodUnlessItIsReset) {
    Game game({{"scenes/A.xml", "<scene><object name=\"Hint\"><OneTimeClick/></object></scene>"}});
    // Opens the scene anew each time, so a click has to be remembered beyond the life of the
    // scene's objects.
    const auto isShown = [&] {
        game.Open("A");
        game.Step();
        return Scenes::Find<OneTimeClick>() != nullptr;
    };
    EXPECT_TRUE(isShown());
    Scenes::Find<OneTimeClick>()->Click();
    EXPECT_FALSE(isShown());
    Scenes::Find<OneTimeClick>(Search::IncludeInactive)->ResetClick();
    EXPECT_TRUE(isShown());
}

TEST(ColliderDetector, IsSetOffByTheKindsThatItWaitsFor) {
    Game game({{"scenes/A.xml", R"xml(<scene>
        <object name="Door" position="9 0"><Collider isTrigger="true"/><ColliderDetector triggers="." otherIDs="key, lamp"/><Count/></object>
        <object name="Key"><Collider/><ColliderDetector myID="key"/></object>
        <object name="Cat"><Collider/><ColliderDetector myID="cat"/></object>
        <object name="Wall"><Collider/></object></scene>)xml"}});
    game.Open("A");
    Triggered();
    for (const auto& [name, times] : {std::pair("Key", 1), {"Cat", 0}, {"Wall", 0}}) {
        // Those that came earlier stay at the door, and must not be counted again when the next
        // one arrives.
        Scenes::FindObject(name)->position.x = 9;
        game.Step(5);
        EXPECT_EQ(Triggered(), times) << name;
    }
}

TEST(UIColliderDetector, IsSetOffWhenAnotherBeginsToOverlapIt) {
    Game game({{"scenes/A.xml", R"xml(<scene><object name="Canvas"><Canvas/>
        <object name="Box"><Collider size="100 100 1"/><UIColliderDetector triggers="." otherIDs="ball"/><Count/></object>
        <object name="Ball"><Collider size="100 100 1"/><UIColliderDetector myID="ball"/></object></object></scene>)xml"}});
    game.Open("A");
    Object& box = *Scenes::FindObject("Canvas/Box");
    Object& ball = *Scenes::FindObject("Canvas/Ball");
    const auto moveTo = [&](float x) {
        ball.position.x = x;
        game.Step(5);
        return Triggered();
    };
    moveTo(300);
    // Both are 100 wide, so their edges meet when the centres are 100 apart; at 99 they overlap by
    // one.
    EXPECT_EQ(moveTo(100), 0) << "they only touch";
    EXPECT_EQ(moveTo(99), 1);
    EXPECT_EQ(moveTo(50), 0) << "it is still there";
    EXPECT_EQ(moveTo(200), 0);
    EXPECT_EQ(moveTo(50), 1);

    ball.SetActive(false);
    EXPECT_EQ(moveTo(200), 0);
    box.Get<Count>()->destroys = ball;
    ball.SetActive(true);
    moveTo(200);
    // The ball is destroyed during this step, so its reference is dead afterwards and the last
    // check looks it up by path.
    EXPECT_EQ(moveTo(50), 1);
    EXPECT_EQ(Scenes::FindObject("Canvas/Ball"), nullptr);
}
