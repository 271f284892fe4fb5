#include "core/pool/Pool.h"

#include "engine/animation/Animator.h"
#include "tests/Game.h"

using namespace game;

TEST(Pool, HandsOutFirstWhatWasReturnedFirst) {
    Game game({{"Ring.xml", R"(<object name="Ring"><Animator controller="moves"/></object>)"},
               {"moves.xml", R"(<AnimatorController>
                    <state name="Idle" length="1"/><state name="Flash" length="1" on="Perfect"/>
                </AnimatorController>)"},
               {"scenes/A.xml", R"(<scene>
                    <object name="Two"><Pool startAmount="2" itemTemplate="/Ring"/></object>
                    <object name="None"><Pool startAmount="-1" itemTemplate="/Ring"/></object>
                </scene>)"}});
    game.Open("A");
    Pool& pool = *Scenes::FindObject("Two")->Get<Pool>();
    ASSERT_EQ(pool.object().Children().size(), 2u);
    EXPECT_FALSE(pool.object().Children()[0]->IsActive());
    Object &a = pool.GetItem(), &b = pool.GetItem(), &c = pool.GetItem();
    EXPECT_EQ(pool.object().Children().size(), 3u);
    EXPECT_TRUE(c.IsActiveInHierarchy());

    b.Get<Animator>()->SetTrigger("Perfect");
    pool.ReturnItem(b);
    pool.ReturnItem(a, false);
    EXPECT_TRUE(b.IsActive());
    EXPECT_FALSE(a.IsActive());
    EXPECT_EQ(&pool.GetItem(), &b);
    EXPECT_EQ(&pool.GetItem(), &a);
    EXPECT_EQ(b.name, "Ring");
    game.Step();
    EXPECT_EQ(b.Get<Animator>()->StateName(), "Idle") << "the last hit was that of another ring";

    Pool& none = *Scenes::FindObject("None")->Get<Pool>();
    EXPECT_TRUE(none.object().Children().empty());
    EXPECT_TRUE(none.GetItem().IsActive());
    EXPECT_THAT(game.problems, testing::IsEmpty());
}
