#include "menus/home/PopupQueue.h"

#include "content/profile/PlayerSaveData.h"
#include "engine/objects/Describe.h"
#include "tests/Game.h"

using namespace game;

namespace {

// Asks for a turn as soon as the scene starts.
class Caller : public Component {
public:
    PopupTurn turn = PopupTurn::Notice;
    Ref<Object> panel;

protected:
    void OnStart() override { PopupQueue::Join(turn, *panel); }
};
DESCRIBE_ENUM(PopupTurn, MEMBERS(ForcedUpdate, Notice, DailyBonus, Rating))
DESCRIBE(Caller, BASE(Component) FIELDS(turn, panel))

struct Popups : testing::Test {
    // Enters the screen in a run of the game, and returns what opens there.
    std::string Enter(int run) {
        PlayerSaveData::SetNumberTimePlayGame(run);
        game.Open("Menu");
        game.Step(3);
        return Open();
    }
    static std::string Open() {
        std::string open;
        for (const char* panel : {"Rate", "Bonus", "Notice", "Queue/Late"}) {
            if (Scenes::FindObject(panel)) open += panel;
        }
        return open;
    }
    std::string Close(const char* panel) {
        Scenes::FindObject(panel)->SetActive(false);
        game.Step(3);
        return Open();
    }

    Game game{{{"scenes/Menu.xml", R"(<scene>
        <object name="A"><Caller turn="Rating" panel="Rate"/></object><object name="Rate" active="false"/>
        <object name="Queue"><PopupQueue panels="Settings/Letter"/><object name="Late" active="false"/></object>
        <object name="Settings"><object name="Letter" active="false"/></object>
        <object name="B"><Caller turn="DailyBonus" panel="Bonus"/></object><object name="Bonus" active="false"/>
        <object name="C"><Caller turn="Notice" panel="Notice"/></object><object name="Notice" active="false"/></scene>)"}}};
};

TEST_F(Popups, OpenOneAfterTheOtherButNotBeforeThePlayerKnowsTheScreen) {
    EXPECT_EQ(Enter(3), "") << "the first two runs ended in the first song";
    EXPECT_EQ(Enter(3), "") << "back from a song";
    EXPECT_EQ(Enter(4), "Notice");
    EXPECT_EQ(Close("Notice"), "Bonus");
    PopupQueue::Join(PopupTurn::ForcedUpdate, *Scenes::FindObject("Queue")->Find("Late"));
    game.Step(3);
    EXPECT_EQ(Open(), "Bonus") << "what comes late waits, too";
    Scenes::FindObject("Settings")->Find("Letter")->SetActive(true);
    EXPECT_EQ(Close("Bonus"), "") << "the player is writing";
    EXPECT_EQ(Close("Settings/Letter"), "Queue/Late");
    EXPECT_EQ(Close("Queue/Late"), "Rate");
    EXPECT_EQ(Close("Rate"), "");
}

}  // namespace
