/*
 * Shows toasts through their manager and follows them as they rise, vanish and call back. Each
 * runs on its own time, so several can be up together, and a finished one is kept and used again
 * for a later text. With the values used here a toast ends between 2.4 and 2.6 seconds after it
 * was shown, which explains the numbers of steps.
 */
#include "engine/time/Time.h"
#include "tests/Game.h"
#include "ui/ToastManager.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Toasts : public testing::Test {
protected:
    void Show(std::string text) {
        // The text is captured by value, because the callback runs long after Show has returned.
        ToastManager::Instance().showToast(text, 0, [this, text] { done.push_back(text); });
    }
    // Finished toasts are inactive, so FindAll leaves them out and the list holds only those on
    // the screen.
    std::vector<std::string> Seen() const {  // from the lowest to the top one
        std::vector<std::string> texts;
        for (const Toast* toast : Scenes::FindAll<Toast>()) texts.push_back(toast->toastText->text);
        return texts;
    }

    Game game{{}, World::Assets::OfTheGame};
    std::vector<std::string> done;
};

TEST_F(Toasts, RiseForAWhileAndCallBack) {
    Show("Failed");
    Toast& toast = *Scenes::Find<Toast>();
    EXPECT_EQ(toast.object().position.y, -400);
    game.Step();
    const Vector2 text = toast.toastText->object().Size();
    EXPECT_GT(text.x, 50);
    // The background is 10 larger than its text in both directions.
    EXPECT_EQ(toast.object().Size(), text + Vector2(10)) << "the background fits in the first frame";

    game.Step(24, 0.1f);
    EXPECT_GT(toast.object().position.y, -355);
    EXPECT_THAT(done, IsEmpty());
    game.Step(2, 0.1f);
    EXPECT_THAT(done, ElementsAre("Failed"));
    EXPECT_THAT(Seen(), IsEmpty());
    Show("Failed again");
    EXPECT_EQ(Scenes::Find<Toast>(), &toast) << "used again";
    game.Step();
    // A used toast must measure its new text, or the longer one would stand on the background of
    // the first.
    EXPECT_GT(toast.toastText->object().Size().x, text.x);
    EXPECT_EQ(toast.object().Size(), toast.toastText->object().Size() + Vector2(10));
}

TEST_F(Toasts, DoNotWaitForOneAnother) {
    Show("First");
    game.Step(10, 0.1f);
    Show("Second");
    EXPECT_THAT(Seen(), ElementsAre("First", "Second"));
    // First has had 2.6 seconds by now and Second only 1.6.
    game.Step(16, 0.1f);
    EXPECT_THAT(done, ElementsAre("First"));
    Show("Third");
    // Third takes over the toast of First, which was the lowest, so it has to be moved above
    // Second.
    EXPECT_THAT(Seen(), ElementsAre("Second", "Third")) << "a used one comes up on top";
    game.Step(30, 0.1f);
    EXPECT_THAT(done, ElementsAre("First", "Second", "Third"));
}

TEST_F(Toasts, MayFollowOneAnotherFromTheCallback) {
    // Two is asked for while One is just ending. If its toast is used again at once, the end of
    // One must not hide it.
    ToastManager::Instance().showToast("One", 0, [this] { Show("Two"); });
    game.Step(26, 0.1f);
    EXPECT_THAT(Seen(), ElementsAre("Two"));
    game.Step(26, 0.1f);
    EXPECT_THAT(done, ElementsAre("Two"));
}

TEST_F(Toasts, ComeAndGoOverAPausedPlay) {
    Time::SetScale(0);
    Show("Paused");
    game.Step(10, 0.1f);
    const Toast& toast = *Scenes::Find<Toast>();
    // In scaled time the toast would not have left -400.
    EXPECT_GT(toast.object().position.y, -400);
    EXPECT_EQ(toast.object().Size(), toast.toastText->object().Size() + Vector2(10));
    game.Step(16, 0.1f);
    EXPECT_THAT(done, ElementsAre("Paused"));
    Time::SetScale(1);
}

TEST_F(Toasts, OutliveScenesAndTheLossOfTheirCanvas) {
    Show("Before");
    game.Open("Gallery");
    EXPECT_THAT(Seen(), ElementsAre("Before"));
    // This takes Before along, so its callback never comes. The manager must notice that its
    // holder and toasts are gone and make new ones.
    Scenes::FindObject("ToastHolder(Clone)")->DestroyNow();
    Show("After");
    EXPECT_THAT(Seen(), ElementsAre("After"));
    game.Step(26, 0.1f);
    EXPECT_THAT(done, ElementsAre("After"));
}

}  // namespace
