/*
 * Opens a scene whose handlers are written as text and leads one object through its life, so that
 * the calls and their order are checked in one list.
 */
#include "ui/LogicTrigger.h"

#include "engine/objects/Describe.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;

namespace {

// Global, because the scene creates the Diary and the test has no chance to hand it a list of its
// own.
std::vector<std::string> heard;

class Diary : public Component {
public:
    void Write(std::string line) { heard.push_back(std::move(line)); }
};
DESCRIBE(Diary, BASE(Component) HANDLERS(Write))

}  // namespace

TEST(LogicTrigger, CallsWhatTheSceneFileNames) {
    Game game({{"scenes/A.xml", R"xml(<scene>
        <object name="Diary"><Diary/></object>
        <object name="Lamp"><LogicTrigger onTrigger="Diary/Write('trigger')" onStart="Diary/Write('start')"
            onEnableEvent="Diary/Write('enable')" onDisableEvent="Diary/Write('disable')"
            onDestroyEvent="Diary/Write('destroy')"/></object>
        <object name="Plain"><LogicTrigger/></object></scene>)xml"}});
    heard.clear();
    game.Open("A");
    Object& lamp = *Scenes::FindObject("Lamp");
    game.Step();
    lamp.Send("Trigger");
    lamp.SetActive(false);
    lamp.SetActive(true);
    lamp.DestroyNow();
    // A trigger without handlers has to do nothing, and it is found here by its base type.
    Scenes::FindObject("Plain")->Get<DoTrigger>()->Trigger();
    // Start comes once, as the second activation only enables, and destroying an active object
    // disables it first.
    EXPECT_THAT(heard, ElementsAre("enable", "start", "trigger", "disable", "enable", "disable", "destroy"));
}
