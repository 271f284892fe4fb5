#include "battle/stage/AnimationTool.h"

#include "battle/hud/PreGameOverController.h"
#include "content/LevelController.h"
#include "engine/objects/Describe.h"
#include "tests/battle/Play.h"

using namespace game;

namespace {

class DirectedPlay : public Play {
public:
    bool IsUnDying() const override { return false; }
};
DESCRIBE(DirectedPlay, BASE(Play))

class Director : public testing::Test {
protected:
    Director() {
        Object& stage = Object::Create("Stage");
        play->mapData = stage.Add<MapData>();
        play->mapData->myPlayer = Object::Create("Mika", &stage).Add<Character>();
        play->mapData->opPlayer = Object::Create("Juno", &stage).Add<Character>();
        play->mapData->girlFriendPlayer = Object::Create("Sol", &stage).Add<Character>();
        play->healthBar = Object::Create("Health").Add<HealthBar>();
        play->mainCamera = Object::Create("Camera").Add<BattleCamera>();
        play->mainCamera->scenery = stage;
        stage.Add<AnimationTool>();
    }
    // As an event of an animation does.
    void Call(const char* operation, const Value& argument) { play->mapData->object().Send(operation, argument); }

    Game world;
    Ref<LevelController> level = Object::Create("Level").Add<LevelController>();
    Ref<DirectedPlay> play = Object::Create("Play").Add<DirectedPlay>();
};

TEST_F(Director, ChangesTheHealthOfTheSideThatIsMeant) {
    const struct {
        const char* operation;
        Value change;
        float damageRatio;
        float health, healthWhenSwapped;  // from 20 of 30
    } cases[] = {
        {"ChangeBfHealth", -8.0f, 1.5f, 8, 28},
        {"ChangeBfHealth", 8.0f, 1.5f, 28, 8},
        {"ChangeBfHealthHasMinHp", -18.0f, 1, 5, 30},
        {"ChangeBfHealthPercent", -0.4f, 1.5f, 12, 28},
        {"ChangeBfHealthPercentHasMinHp", -0.9f, 1, 5, 30},
        {"ChangeMainPlayerHealth", -3, 0.5f, 19, 19},  // whole points
        {"ChangeMainPlayerHealth", -3.0f, 0.5f, 18.5f, 18.5f},
        {"ChangeMainPlayerHealthPercent", 0.5f, 1, 10, 10},
        {"SetPlayerHealth", 99.0f, 1, 30, 30},
    };
    play->mapData->minHPRemainWhenEnemyDamage = 5;
    for (const auto& c : cases) {
        for (const bool isSwapped : {false, true}) {
            play->healthBar->currentHealth = 20;
            play->health.bfDamageReceivedRatio = c.damageRatio;
            level->isSwapCharacter = isSwapped;
            Call(c.operation, c.change);
            EXPECT_FLOAT_EQ(play->healthBar->currentHealth, isSwapped ? c.healthWhenSwapped : c.health) << c.operation;
        }
    }
}

TEST_F(Director, CostsHealthWithoutAMistakeOfThePlayer) {
    auto& replay = Object::Create("Replay").Add<PreGameOverController>();
    for (const Value& change : {Value(-1), Value(-1.0f)}) {
        replay.gameOverReason = GameOverReason::MISS_NOTE;  // an earlier one
        Call("ChangeMainPlayerHealth", change);
        EXPECT_EQ(replay.gameOverReason, GameOverReason::NONE);
    }
}

TEST_F(Director, LeavesHealthAloneWhereTheModeForbidsIt) {
    level->gameMode = GameMode::Food;
    play->healthBar->currentHealth = 20;
    for (const char* operation : {"ChangeBfHealth", "ChangeBfHealthHasMinHp", "ChangeBfHealthPercent",
                                  "ChangeBfHealthPercentHasMinHp", "ChangeMainPlayerHealth"}) {
        Call(operation, -1.0f);
        EXPECT_EQ(play->healthBar->currentHealth, 20) << operation;
    }
}

TEST_F(Director, TellsWholeNumbersFromFactors) {
    play->score = 101;
    Call("AddGameScore", 1.5f);
    EXPECT_EQ(play->score, 151);
    Call("AddGameScore", 2);
    EXPECT_EQ(play->score, 153);
}

TEST_F(Director, TurnsTheCameraToWhoPlaysThatPart) {
    const MapData& stage = *play->mapData;
    const struct {
        int who;
        bool isSwapped;
        Ref<Character> focused;
    } cases[] = {{0, false, stage.girlFriendPlayer},
                 {1, false, stage.myPlayer},
                 {7, false, stage.opPlayer},
                 {1, true, stage.opPlayer},
                 {2, true, stage.myPlayer}};
    for (const auto& c : cases) {
        level->isSwapCharacter = c.isSwapped;
        Call("FocusCharacter", c.who);
        EXPECT_EQ(play->mainCamera->focusedCharacter, c.focused) << c.who;
    }
}

TEST_F(Director, PutsThingsAnywhereBetweenTwoCorners) {
    Object& thing = play->mapData->object();
    Call("RandomPosition", std::string("1,2,3:1,2,3"));
    EXPECT_EQ(thing.WorldPosition(), Vector3(1, 2, 3));
    for (const char* text : {"1,2,3", "4,5:6,7", "4,5,x:6,7,8", ""}) {
        Call("RandomPosition", std::string(text));
        EXPECT_EQ(thing.WorldPosition(), Vector3(1, 2, 3)) << text;
    }
    Call("RandomRotation", std::string("0,0,10:0,0,20"));
    EXPECT_GE(thing.rotation.z, 10);
    EXPECT_LE(thing.rotation.z, 20);
}

TEST_F(Director, MapsNotesOfAChartThatIsStillToCome) {
    play->musicController = Object::Create("Music").Add<MusicController>();
    play->mapData->noteMappingData = std::make_shared<NoteMappingData>();
    const auto mapping = std::make_shared<NoteMappingData>();
    mapping->list.resize(2);
    play->mapData->object().Get<AnimationTool>()->MappingNote(mapping);
    EXPECT_EQ(play->mapData->noteMappingData->listRuntime.size(), 2);
}

TEST(DirectorWithoutPlay, DoesNothing) {
    Game world;
    auto& tool = Object::Create("Prop").Add<AnimationTool>();
    for (const auto& handler : tool.Type().handlers) handler.call(tool, {});
}

}  // namespace
