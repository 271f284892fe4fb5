/*
 * Drives two loading covers through starting, ending and starting again, since callers share one
 * instance of each and may overlap. The one for scenes counts up to 99 and holds there until
 * EndLoading, which calls onHide at once and takes the cover away a moment later. The one for
 * short waits fades in and out and then destroys itself, so that the next call of Instance makes a
 * new one. Many tests start a cover while its last end is still under way, as that is where
 * leftover steps could hide it.
 */
#include "engine/input/Input.h"
#include "engine/interface/Canvas.h"
#include "engine/time/Time.h"
#include "engine/window/Screen.h"
#include "tests/Game.h"
#include "ui/AlphaLoading.h"
#include "ui/SceneLoading.h"

using namespace game;
using testing::IsEmpty;

namespace {

class Loading : public testing::Test {
protected:
    // The body runs while game still exists, so a test also fails for problems that the game
    // gathered on the way, even if its own checks held.
    ~Loading() override { EXPECT_THAT(game.problems, IsEmpty()); }

    // A click on Buy hides Screen, and FindObject does not find what is inactive. That is how a
    // test can tell whether the button was pressed.
    Game game{{{"scenes/Shop.xml", R"xml(<scene><object name="Screen"><Canvas/>
                   <object name="Buy" size="400 400"><Image/><Button onClick="Screen/SetActive(false)"/></object>
               </object></scene>)xml"}},
              World::Assets::OfTheGameButScenes};
};

TEST_F(Loading, OfASceneCountsTo99AndWaitsForItsEnd) {
    SceneLoading& loading = SceneLoading::Instance();
    int hidden = 0;
    loading.onHide.Add(loading, [&] { ++hidden; });
    loading.StartLoading();
    EXPECT_EQ(loading.loadingText->text, "0%");
    EXPECT_TRUE(loading.loadingImage->sprite);
    game.Step(1000);
    EXPECT_EQ(loading.loadingText->text, "99%");

    game.Open("Shop");
    loading.EndLoading();
    EXPECT_EQ(hidden, 1);
    // The cover outlasts EndLoading so that 100% can be seen: it still stands after 0.1 seconds
    // and is gone by 0.3. Its going must not call onHide a second time.
    game.Step(1, 0.1f);
    EXPECT_EQ(loading.loadingText->text, "100%");
    EXPECT_TRUE(loading.bg->IsActiveInHierarchy()) << "over the new scene";
    game.Step(2, 0.1f);
    EXPECT_FALSE(loading.bg->IsActive() || loading.content->IsActive());
    EXPECT_EQ(hidden, 1);
}

TEST_F(Loading, ShowsATextUntilTheNextStart) {
    SceneLoading& loading = SceneLoading::Instance();
    loading.ShowCustomLoadingText("Downloading 3 of 9");
    game.Step(10);
    EXPECT_EQ(loading.loadingText->text, "Downloading 3 of 9");
    loading.StartLoading();
    game.Step(200);
    EXPECT_EQ(loading.loadingText->text, "99%");
}

TEST_F(Loading, IsNotUncoveredByTheEndOfTheLastOne) {
    SceneLoading& loading = SceneLoading::Instance();
    loading.StartLoading();
    loading.EndLoading();
    // The end is only 0.1 seconds old here. What is left of it has to be called off by the new
    // start, or it would hide the cover in the middle of the next loading.
    game.Step(1, 0.1f);
    loading.StartLoading();
    game.Step(5, 0.1f);
    EXPECT_TRUE(loading.bg->IsActive());
}

TEST_F(Loading, CoversTheScreenThoughTheLastOneWasEndedTwice) {
    SceneLoading& loading = SceneLoading::Instance();
    game.Step(2);
    // The second end finds nothing to end. It must leave nothing behind that keeps the next start
    // from becoming opaque.
    for (int i = 0; i < 2; ++i) {
        loading.EndLoading();
        game.Step(60);
    }
    loading.StartLoading();
    game.Step(15);
    EXPECT_EQ(loading.bg->Get<Canvas>()->color.a, 1);
}

TEST_F(Loading, LeavesNoFingerOnAButtonBelow) {
    const Vector2 middle(Screen::Width() / 2, Screen::Height() / 2);
    // With a cover coming up between press and release, the release must not click the button
    // below. The round without a cover shows that the same touch does click otherwise.
    for (const bool isLoading : {true, false}) {
        game.Open("Shop");
        Input::FeedTouch(0, TouchPhase::Began, middle);
        game.Step();
        if (isLoading) SceneLoading::Instance().StartLoading();
        Input::FeedTouch(0, TouchPhase::Ended, middle);
        game.Step(2);
        EXPECT_EQ(Scenes::FindObject("Screen") != nullptr, isLoading) << "bought";
        SceneLoading::Instance().EndLoading();
        game.Step(30);
    }
}

// Also in a pause, which only a touch can end.
TEST_F(Loading, OfAShortWaitFadesInAndOut) {
    // With game time standing still, a fade that counted in it would stay at alpha 0 and the
    // checks below would fail.
    Time::SetScale(0);
    Ref<AlphaLoading> wait = AlphaLoading::Instance();
    wait->StartLoading(0.5f);
    game.Step(10, 0.1f);
    EXPECT_EQ(wait->bg->color.a, 1);
    wait->ShowCustomLoadingText("Loading ad");
    wait->EndLoading(0.5f);
    // Half of the 0.5 seconds has passed, so the alpha must lie strictly between its two ends.
    game.Step(1, 0.25f);
    EXPECT_GT(wait->bg->color.a, 0);
    EXPECT_LT(wait->bg->color.a, 1);
    game.Step(2, 0.25f);
    // A Ref turns false when its object is destroyed, so this sees the old cover go.
    EXPECT_FALSE(wait);
    EXPECT_EQ(AlphaLoading::Instance().bg->color.a, 0) << "a new one, which is not seen before it starts";
    game.Step();
    EXPECT_NE(AlphaLoading::Instance().loadingText->text, "Loading ad");
}

TEST_F(Loading, MayStartAgainWhileItEnds) {
    SceneLoading& loading = SceneLoading::Instance();
    // The start comes from inside EndLoading, before that call has returned. Whatever EndLoading
    // does after onHide must not undo it.
    loading.onHide.Add(loading, [&] { loading.StartLoading(); });
    loading.EndLoading();
    game.Step(5, 0.1f);
    EXPECT_TRUE(loading.bg->IsActive());
}

// As when one advert follows another.
TEST_F(Loading, OfAShortWaitStaysForTheNextOne) {
    AlphaLoading::Instance().StartLoading(0);
    game.Step();
    AlphaLoading::Instance().EndLoading(0.5f);
    game.Step(2, 0.1f);
    // The fade-out is 0.2 of its 0.5 seconds old. The new start goes on from the alpha reached,
    // not from 0, and also keeps the cover from being destroyed.
    AlphaLoading::Instance().StartLoading(0.5f);
    EXPECT_GT(AlphaLoading::Instance().bg->color.a, 0.3f) << "no flicker";
    game.Step(10, 0.1f);
    EXPECT_EQ(AlphaLoading::Instance().bg->color.a, 1);
    EXPECT_NE(AlphaLoading::Instance().loadingText->text, "100%");
}

TEST_F(Loading, OfAShortWaitIsThereOnce) {
    AlphaLoading& wait = AlphaLoading::Instance();
    // The copy is a second object of the same kind, which has to give way to the first by the next
    // frame.
    Instantiate(wait);
    game.Step();
    EXPECT_EQ(Scenes::FindAll<AlphaLoading>(), std::vector{&wait});
}

TEST_F(Loading, OfAShortWaitEndsByItselfAtLast) {
    Ref<AlphaLoading> wait = AlphaLoading::Instance();
    // Nobody calls EndLoading here. At 1.9 seconds the limit of 2 is not reached and the cover is
    // whole; by 2.7 it is gone.
    wait->maxTimeDestroy = 2;
    wait->StartLoading(0);
    game.Step(19, 0.1f);
    EXPECT_EQ(wait->bg->color.a, 1);
    game.Step(8, 0.1f);
    EXPECT_FALSE(wait);
}

}  // namespace
