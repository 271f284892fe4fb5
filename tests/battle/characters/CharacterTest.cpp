#include "battle/characters/Character.h"

#include "battle/characters/SkeletalCharacter.h"
#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "tests/battle/Play.h"

using namespace game;

namespace {

const World::Files files{{"lumi.xml", R"(
    <object name="Lumi">
        <Animator controller="moves"/>
        <Character animator="." idleClip="moves#Idle" singLongClip=",moves#SingLong1"/>
        <object name="Body" size="2 4" position="0 3"><SpriteRenderer color="#000000"/></object>
    </object>)"},
                         {"moves.xml", R"(
    <AnimatorController>
        <state name="Idle" length="0.8" loops="true" on="Idle" speed="IdleSpeed"/>
        <state name="Sing0" length="1" on="Sing0"/>
        <state name="Sing1" length="1" on="Sing1"/>
        <state name="Sing2" length="1" on="Sing2"/>
        <state name="Sing3" length="1" on="Sing3"/>
        <state name="Sing7" length="1" on="Sing7"/>
        <state name="SingLong1" length="0.5" loops="true" on="SingLongStart1" speed="SingLongSpeed1"/>
        <state name="SingLongOver" length="1" on="SingLongEnd1"/>
        <state name="Miss" length="0.4" on="MissNote0" then="idle_stop"/>
        <state name="idle_stop" length="1"/>
        <state name="danceLeft" length="1"/>
        <state name="danceRight" length="1"/>
        <state name="Hey" length="0.5"/>
    </AnimatorController>)"}};

class OnStage : public testing::Test {
protected:
    OnStage() { lumi = Instantiate(*Resources::Load<Template>("lumi")->Root().Get<Character>()); }
    std::string State() {
        world.Step();
        return std::string(lumi->animator->StateName());
    }
    Color Shown() const { return lumi->spriteRenderer->color; }

    Game world{files};
    Ref<Character> lumi;
};

TEST_F(OnStage, TurnsToTheLaneOfItsNote) {
    const struct {
        bool isMirrored;
        int direction;
        std::string state;
    } cases[] = {
        {false, 0, "Sing0"}, {false, 6, "Sing2"}, {false, 7, "Sing7"}, {true, 0, "Sing3"},
        {true, 1, "Sing1"},  {true, 4, "Sing7"},  {true, 5, "Sing1"},  {true, 7, "Sing0"},  // it has no Sing4
    };
    for (const auto& [isMirrored, direction, state] : cases) {
        lumi->isSwapCharacter = isMirrored;
        lumi->Sing(direction);
        EXPECT_EQ(State(), state) << direction << (isMirrored ? " mirrored" : "");
    }
}

TEST_F(OnStage, HoldsALongNoteUntilItEnds) {
    lumi->SingLongStart(5);
    EXPECT_EQ(State(), "SingLong1") << "the lane's own pose, as there is no second one";
    EXPECT_TRUE(lumi->isHoldingLong);
    lumi->SingLongEnd(5);
    EXPECT_EQ(State(), "SingLongOver");
    EXPECT_FALSE(lumi->isHoldingLong);
}

TEST_F(OnStage, DoesWhatTheAnimationsOfAStageSay) {
    const struct {
        const char* order;
        int argument;
        const char* state;
    } cases[] = {{"Sing", 1, "Sing1"},
                 {"SingLongStart", 1, "SingLong1"},
                 {"SingLongEnd", 1, "SingLongOver"},
                 {"MissNote", 0, "Miss"},
                 {"Idle", 120, "Idle"}};
    for (const auto& [order, argument, state] : cases) {
        lumi->object().Send(order, argument);
        EXPECT_EQ(State(), state);
    }
}

TEST_F(OnStage, BeginsTheMovementOfALongNoteAgainWithTheMusic) {
    auto& play = Object::Create("Play").Add<Play>();
    play.musicController = Object::Create("Music").Add<MusicController>();
    play.musicController->bpm = 120;
    lumi->SingLongStart(1);
    world.Step();
    lumi->animator->Play("Idle");
    world.Step(14, 0.01f);
    EXPECT_EQ(lumi->animator->StateName(), "Idle");
    world.Step(3, 0.01f);
    EXPECT_EQ(lumi->animator->StateName(), "SingLong1") << "after a third of a beat";
    lumi->SingLongEnd(1);
    world.Step(20, 0.01f);
    EXPECT_EQ(lumi->animator->StateName(), "SingLongOver");
}

TEST_F(OnStage, IsTintedAsLongAsItMovesForAMiss) {
    EXPECT_EQ(Shown(), Color()) << "its own colour is white";
    const auto faint = std::make_shared<ZrbColor>();
    faint->a = 0.5f;
    lumi->SetColor(faint);
    const Color ashamed = lumi->colorChangeWhenMiss.WithAlpha(0.5f);
    lumi->MissNote(0);
    EXPECT_EQ(State(), "Miss");
    EXPECT_EQ(Shown(), ashamed);
    world.Step(20);
    EXPECT_EQ(Shown(), ashamed);
    world.Step(10);
    EXPECT_EQ(lumi->animator->StateName(), "idle_stop");
    EXPECT_EQ(Shown(), *faint);

    lumi->MissNote(0);
    EXPECT_EQ(State(), "Miss");
    lumi->Tick(120);
    EXPECT_EQ(State(), "Idle") << "this one is cut short by the beat";
    EXPECT_EQ(Shown(), *faint);

    lumi->MissNote(1);  // without a movement
    world.Step(60);
    EXPECT_EQ(Shown(), ashamed);
    lumi->Tick(120);
    EXPECT_EQ(Shown(), *faint);
}

TEST_F(OnStage, KeepsItsColourForWhoWantsNoFlashes) {
    SettingController::SetFlashLightEnable(0);
    lumi->MissNote(0);
    EXPECT_EQ(State(), "Miss");
    EXPECT_EQ(Shown(), Color());
}

TEST_F(OnStage, MovesAtThePaceOfTheMusic) {
    lumi->Tick(150);
    EXPECT_EQ(State(), "Idle");
    EXPECT_FLOAT_EQ(lumi->animator->StateSpeed(), 2) << "0.8 s in a beat of 0.4 s";
    lumi->SingLongStart(1);
    State();
    EXPECT_FLOAT_EQ(lumi->animator->StateSpeed(), 1.25f);

    auto& copy = Instantiate(*lumi);
    copy.Tick(150);
    EXPECT_FLOAT_EQ(copy.animator->StateSpeed(), 2) << "its speeds are made anew";
}

TEST_F(OnStage, DancesToTheRightAndToTheLeft) {
    ASSERT_TRUE(lumi->danceIdle);
    lumi->animator->Play("idle_stop");
    for (const std::string state : {"danceRight", "danceLeft", "danceRight"}) {
        lumi->Tick(120);
        EXPECT_EQ(State(), state);
    }
    lumi->ChangeAnimator(std::make_shared<AnimatorController>());
    EXPECT_FALSE(lumi->danceIdle) << "its new movements have no dance";
}

TEST_F(OnStage, DoesNothingElseDuringASpecialAnimation) {
    lumi->PlayAnimationByName("Nothing");
    EXPECT_FALSE(lumi->isPlayingSpecial);
    lumi->PlayAnimationByName("Hey");
    lumi->Sing(0);
    lumi->Tick(120);
    EXPECT_EQ(State(), "Hey");
    world.Step(6, 0.1f);
    lumi->Sing(0);
    EXPECT_EQ(State(), "Sing0");

    lumi->PlayAnimationByName("Hey");
    world.Step(3, 0.1f);
    lumi->PlayAnimationByName("Hey");
    world.Step(3, 0.1f);
    EXPECT_TRUE(lumi->isPlayingSpecial) << "the second one is not over";
    lumi->object().SetActive(false);
    EXPECT_FALSE(lumi->isPlayingSpecial);
    lumi->object().SetActive(true);
    lumi->PlayAnimationByName("Hey");
    lumi->object().DestroyNow();
    world.Step(6, 0.1f);
    EXPECT_THAT(world.problems, testing::IsEmpty());
}

TEST_F(OnStage, IsInvisibleWhenCharactersAreSwitchedOff) {
    GameConstants::SHOW_CHARACTERS = 0;
    auto& hidden = Instantiate(*lumi);
    EXPECT_FALSE(hidden.spriteRenderer->IsEnabled());
    hidden.Sing(0);
    world.Step();
    EXPECT_EQ(hidden.animator->StateName(), "Sing0");
}

TEST_F(OnStage, TellsTheCameraAndOthersWhereItIs) {
    lumi->object().SetWorldPosition({10, 0, 0});
    EXPECT_EQ(lumi->GetCenterPosition(), Vector3(10, 3, 0));
    EXPECT_EQ(lumi->GetTopPosition(), Vector3(10, 5, 0));
    EXPECT_EQ(lumi->GetLeftPosition(), Vector3(9, 3, 0));
    EXPECT_EQ(lumi->GetFootPosition(), Vector3(10, 0, 0));

    Object& mark = Object::Create("mark");
    mark.position = {0, -1, 0};
    lumi->SetFootTransform(&mark);
    lumi->SetPosition(Vector3(4, 4, 0));
    EXPECT_EQ(lumi->object().position, Vector3(4, 5, 0)) << "its feet stand on the point";
    EXPECT_EQ(lumi->footTranform->Parent(), &lumi->object());
}

TEST_F(OnStage, LetsIconsStandInForMissingOnes) {
    lumi->icon = std::make_shared<Sprite>();
    lumi->iconFull = nullptr;
    lumi->iconFullAnimated.clear();
    for (int i = 0; i < 2; ++i) {
        lumi->PrepareCharacterIcon();
        EXPECT_EQ(lumi->iconFull, lumi->icon);
        EXPECT_THAT(lumi->iconFullAnimated, testing::ElementsAre(lumi->icon));
        EXPECT_THAT(lumi->iconAnimated, testing::ElementsAre(lumi->icon));
        EXPECT_THAT(lumi->iconDieAnimated, testing::IsEmpty());
    }
}

TEST(SkeletalCharacter, ShowsEverythingOnItsMesh) {
    Game game({{"moves.xml", R"(
        <AnimatorController>
            <state name="Idle" on="Idle"/>
            <state name="Sing2" on="Sing2"/>
        </AnimatorController>)"},
               {"robot.xml", R"(
        <object name="Robot" position="3 1">
            <MeshRenderer size="2 4 1" sortingOrder="7"/>
            <Animator controller="moves"/>
            <SkeletalCharacter animator="."/>
        </object>)"}});
    auto& robot = Instantiate(*Resources::Load<Template>("robot")->Root().Get<SkeletalCharacter>());
    game.Step();
    robot.Sing(6);
    game.Step();
    EXPECT_EQ(robot.animator->StateName(), "Sing2");
    robot.MissNote(0);
    EXPECT_EQ(robot.meshRenderer->color, robot.colorChangeWhenMiss);
    robot.Tick(120);
    game.Step();
    EXPECT_EQ(robot.animator->StateName(), "Idle");
    EXPECT_EQ(robot.meshRenderer->color, Color());
    EXPECT_EQ(robot.GetTopPosition(), Vector3(3, 3, 0));
    EXPECT_EQ(robot.GetSortingOrder(), 7);
}

TEST(CharacterType, IsReadFromCharts) {
    EXPECT_EQ(Character::GetCharacterType(" GF "), CharacterType::Girlfriend);
    EXPECT_EQ(Character::GetCharacterType("Dad"), CharacterType::Opponent);
    EXPECT_EQ(Character::GetCharacterType("2"), CharacterType::Girlfriend);
    EXPECT_EQ(Character::GetCharacterType("pico"), CharacterType::Boyfriend);
}

}  // namespace
