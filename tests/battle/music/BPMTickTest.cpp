#include "battle/music/BPMTick.h"

#include "engine/objects/Describe.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

class Drummer : public Component, public ITickable {
public:
    std::vector<int> heard;
    std::function<void()> onTick = [] {};
    void Tick(int bpm) override {
        heard.push_back(bpm);
        onTick();
    }
};
DESCRIBE(Drummer, BASE(Component))

Drummer& AddDrummer(BPMTick& tick) {
    Drummer& drummer = Object::Create("drummer").Add<Drummer>();
    tick.Add(&drummer.object());
    return drummer;
}

TEST(BPMTick, TicksInTheFirstFrameAfterEveryBeat) {
    Game game;
    auto& tick = Object::Create("tick").Add<BPMTick>();
    tick.bpm = 120;
    const Drummer& drummer = AddDrummer(tick);
    std::vector<int> frames;
    for (int frame = 1; frame <= 10; ++frame) {
        const auto before = drummer.heard.size();
        game.Step(1, 0.125f);
        if (drummer.heard.size() > before) frames.push_back(frame);
    }
    EXPECT_THAT(frames, ElementsAre(1, 5, 9)) << "a frame right on a beat is too early";
    EXPECT_EQ(tick.stepCrochet(), 0.125f);

    game.Step(1, 3);
    EXPECT_THAT(drummer.heard, SizeIs(4)) << "beats that a long frame has skipped are gone";
    tick.bpm = 0;
    game.Step(10, 1);
    EXPECT_THAT(drummer.heard, ElementsAre(120, 120, 120, 120));
}

TEST(BPMTick, IsSilentWithoutATempo) {
    Game game;
    auto& tick = Object::Create("tick").Add<BPMTick>();
    const Drummer& drummer = AddDrummer(tick);
    game.Step(10, 1);
    tick.bpm = -120;
    game.Step(10, 1);
    EXPECT_THAT(drummer.heard, IsEmpty());
}

// As when a character is replaced on the beat.
TEST(BPMTick, ATickMayChangeWhoGetsThem) {
    Game game;
    auto& tick = Object::Create("tick").Add<BPMTick>();
    tick.bpm = 60;
    Drummer& leaving = AddDrummer(tick);
    const Drummer& staying = AddDrummer(tick);
    leaving.onTick = [&] {
        tick.Remove(&leaving.object());
        for (int i = 0; i < 100; ++i) AddDrummer(tick);
    };
    game.Step(1, 0.5f);
    EXPECT_THAT(staying.heard, SizeIs(1));
    EXPECT_THAT(tick.listTick, SizeIs(101));
    game.Step(1, 1);
    EXPECT_THAT(staying.heard, SizeIs(2));
    EXPECT_THAT(leaving.heard, SizeIs(1));
}

TEST(BPMTick, ReachesEachActiveObjectOnce) {
    Game game;
    auto& tick = Object::Create("tick").Add<BPMTick>();
    tick.bpm = 60;
    Drummer& gone = AddDrummer(tick);
    Drummer& drummer = AddDrummer(tick);
    Drummer& leaving = AddDrummer(tick);
    tick.AddRange({&drummer.object(), nullptr, &tick.object()});
    EXPECT_THAT(tick.listTick, SizeIs(3));

    gone.object().DestroyNow();
    tick.Remove(&leaving.object());
    game.Step(1, 0.5f);
    drummer.object().SetActive(false);
    game.Step(1, 1);
    EXPECT_THAT(drummer.heard, ElementsAre(60));
    drummer.object().SetActive(true);
    game.Step(1, 1);
    EXPECT_THAT(drummer.heard, ElementsAre(60, 60));
    EXPECT_THAT(leaving.heard, IsEmpty());
}

}  // namespace
