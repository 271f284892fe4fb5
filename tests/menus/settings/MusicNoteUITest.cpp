#include "menus/settings/MusicNoteUI.h"

#include "engine/objects/Describe.h"
#include "tests/Game.h"

using namespace game;

namespace {

class Clock : public MusicPlayer {
public:
    float time = 0;
    float GetTime() const override { return time; }

protected:
    void OnCreate() override {}
};
DESCRIBE(Clock, BASE(Component))
class Screen : public SettingMusicDelayController {
protected:
    void OnCreate() override {}
    void OnEnable() override {}
};
DESCRIBE(Screen, BASE(Component))

TEST(MusicNoteUI, FallsFromItsTimeOnUntilItIsTapped) {
    Game world;
    auto& screen = Object::Create("Screen").Add<Screen>();
    auto& clock = Object::Create("Clock").Add<Clock>();
    screen.musicPlayer = clock;
    screen.offsetTime = 100;
    screen.timeMoving = 2;
    screen.timeLineSpeed = 60;
    auto& note = Object::Create("Note").Add<MusicNoteUI>();
    note.offsetTimeText = Object::Create("Text").Add<Text>();
    note.SetInfo(screen, 0, 4, {30, 500, 0});

    clock.time = 2.09f;
    world.Step();
    EXPECT_FLOAT_EQ(note.object().position.y, 500);
    clock.time = 2.11f;
    world.Step();
    EXPECT_NEAR(note.object().position.y, 60 * 1.99, 0.01);

    note.OnTouchedNote(3.9764f);  // 23.6 ms early
    clock.time = 5;
    world.Step();
    EXPECT_EQ(note.offsetTimeText->text, "-24ms");
    EXPECT_NEAR(note.object().position.y, 60 * 0.1236, 0.01);
}

}  // namespace
