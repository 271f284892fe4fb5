#include "battle/hud/TapAreaController.h"

#include "engine/storage/Resources.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;

namespace {

// The row of the game itself, so that its animator is known to have every trigger.
class Targets : public testing::Test {
protected:
    Targets() {
        row = Instantiate(Resources::Load<Template>("notes/default-note/TapArea")->Root()).Get<TapAreaController>();
        world.Step();
    }
    Object& Lane(int lane) const { return *row->object().Find("Lane" + std::to_string(lane)); }
    bool IsLit(int lane) const { return Lane(lane).Find("Lit")->IsActive(); }

    Game world{{}, World::Assets::OfTheGame};
    Ref<TapAreaController> row;
};

TEST_F(Targets, AnswerInTheFrameOfTheTouch) {
    for (const bool isNoteUp : {false, true}) {
        for (int lane = 0; lane < 4; ++lane) {
            SCOPED_TRACE(testing::Message() << lane << isNoteUp);
            row->PlayTouchAnim(lane + 4, isNoteUp);
            world.Step();
            EXPECT_TRUE(IsLit(lane));
            EXPECT_FALSE(IsLit((lane + 1) % 4));
            EXPECT_GT(Lane(lane).scale.x, 1.05f);
            world.Step(15);
            EXPECT_FALSE(IsLit(lane));

            row->PlayMissAnim(lane, isNoteUp);
            world.Step();
            EXPECT_FALSE(IsLit(lane));
            EXPECT_LT(Lane(lane).scale.x, 0.95f);
            world.Step(15);

            row->StartLongTouchAnim(lane, isNoteUp);
            world.Step(200);
            EXPECT_TRUE(IsLit(lane)) << "as long as it is held";
            row->EndLongTouchAnim(lane, isNoteUp);
            world.Step();
            EXPECT_FALSE(IsLit(lane));
        }
    }
}

TEST_F(Targets, AHoldThatIsOverAtOnceLeavesNothingLit) {
    row->StartLongTouchAnim(1, false);
    row->EndLongTouchAnim(1, false);
    world.Step(2);
    EXPECT_FALSE(IsLit(1));
    row->EndLongTouchAnim(1, false);
    row->StartLongTouchAnim(1, false);
    world.Step(2);
    EXPECT_TRUE(IsLit(1));
}

TEST(TapAreaController, MovesItsLayersAsAWhole) {
    Game game;
    Object& object = Object::Create("row");
    object.SetActive(false);
    auto& row = object.Add<TapAreaController>();
    for (const int order : {12, 10, 15}) {
        auto& sprite = Object::Create("target", &object).Add<SpriteRenderer>();
        sprite.sortingOrder = order;
        sprite.color = {1, 0.2f, 0.2f, 1};
        row.sNotesLayer1.push_back(&sprite);
    }
    object.SetActive(true);
    const auto orders = [&] {
        std::vector<int> orders;
        for (const auto& sprite : row.sNotesLayer1) orders.push_back(sprite->sortingOrder);
        return orders;
    };
    EXPECT_EQ(row.SortingOrderLayer1(), 10);
    EXPECT_EQ(row.SortingOrderLayer2(), 0);
    for (int i = 0; i < 2; ++i) {
        row.ChangeSortingOrderLayer1ByOffset(96);
        EXPECT_THAT(orders(), ElementsAre(108, 106, 111));
    }
    row.UpdateTransparent(0.5f);
    EXPECT_EQ(row.sNotesLayer1[0]->color, (Color{1, 0.2f, 0.2f, 0.5f}));
}

}  // namespace
