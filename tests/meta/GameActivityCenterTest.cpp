#include "meta/GameActivityCenter.h"

#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

std::vector<std::string> heard;

class Listener : public IGameActivityHandler {
public:
    std::function<void()> then;

    Listener(std::string name, std::vector<std::type_index> kinds) : name_(std::move(name)), kinds_(std::move(kinds)) {}
    std::span<const std::type_index> HandledActivities() const override { return kinds_; }
    void Handle(const Shared<IGameActivity>& activity) override {
        const bool isEnd = dynamic_cast<MatchCondition*>(activity->GetCondition().get());
        heard.push_back(name_ + (isEnd ? ": end" : ": progress"));
        if (then) then();
    }

private:
    std::string name_;
    std::vector<std::type_index> kinds_;
};

class Activities : public testing::Test {
protected:
    Activities() { heard.clear(); }

    Game game;
    GameActivityCenter& center = GameActivityCenter::Instance();
    Listener goals{"goals", {typeid(FinishedGameActivity), typeid(PlayProgressActivity)}};
    Listener medals{"medals", {typeid(FinishedGameActivity)}};
    const Shared<IGameActivity> finished = std::make_shared<FinishedGameActivity>(nullptr);
    const Shared<IGameActivity> progress = std::make_shared<PlayProgressActivity>(nullptr);
    const Shared<IGameActivity> lost = std::make_shared<LostGameActivity>(nullptr);
};

}  // namespace

TEST_F(Activities, ReachEveryHandlerOfTheirKindOnceAndInOrder) {
    center.Register(goals);
    center.Register(medals);
    center.Register(goals);
    center.PushActivity(progress);
    center.PushActivity(finished);
    center.PushActivity(progress);
    EXPECT_THAT(heard, IsEmpty());
    game.Step(3);
    EXPECT_THAT(heard, ElementsAre("goals: progress", "goals: end", "medals: end"));
}

TEST_F(Activities, WaitForAHandlerUnlessTheyNeedNone) {
    center.PushActivity(lost);
    center.PushActivity(finished);
    game.Step();
    Listener late("late", {typeid(LostGameActivity), typeid(FinishedGameActivity)});
    Listener other("other", {typeid(PlayProgressActivity)});
    center.Register(other);
    game.Step();
    center.Register(late);
    game.Step(2);
    EXPECT_THAT(heard, ElementsAre("late: end")) << "the lost play is no news any more";
}

TEST_F(Activities, PushedByAHandlerComeInTheNextFrame) {
    center.Register(goals);
    goals.then = [&] {
        goals.then = {};
        center.PushActivity(finished);
    };
    center.PushActivity(progress);
    game.Step();
    EXPECT_THAT(heard, ElementsAre("goals: progress"));
    game.Step();
    EXPECT_THAT(heard, ElementsAre("goals: progress", "goals: end"));
}

TEST_F(Activities, PushedAgainWhileTheyAreHandedOutComeOnce) {
    center.Register(goals);
    goals.then = [&] { center.PushActivity(finished); };
    center.PushActivity(finished);
    center.PushActivity(progress);
    game.Step(3);
    EXPECT_THAT(heard, ElementsAre("goals: end", "goals: progress"));
}

TEST_F(Activities, AreUsedUpAlsoWhenAHandlerFailsOrGoes) {
    std::optional<Listener> scene{std::in_place, "scene", std::vector<std::type_index>{typeid(FinishedGameActivity)}};
    center.Register(goals);
    center.Register(*scene);
    center.Register(medals);
    goals.then = [&] {
        center.Unregister(*scene);
        scene.reset();
        throw std::runtime_error("no goals");
    };
    center.PushActivity(finished);
    game.Step(3);
    EXPECT_THAT(heard, ElementsAre("goals: end", "medals: end"));
    EXPECT_THAT(game.problems, ElementsAre(HasSubstr("no goals")));
}
