#include "battle/hud/HealthBar.h"

#include "battle/hud/HealthBarAnimation.h"
#include "content/ActiveBoosts.h"
#include "content/characters/SelectedCharacterResource.h"
#include "engine/storage/Resources.h"
#include "tests/battle/Play.h"

using namespace game;

namespace {

class Health : public testing::Test {
protected:
    Health() {
        Object& object = Object::Create("Health");
        bar = object.Add<HealthBar>();
        bar->fillImage = object.Add<Image>();
        bar->iconSlider = object.Add<Slider>();
        bar->txtHealth = object.Add<Text>();
        bar->onDie.Add(*bar, [this] { ++deaths; });
    }

    Game world;
    Ref<HealthBar> bar;
    int deaths = 0;
};

TEST_F(Health, FallsToAFloorButIsNeverLiftedToIt) {
    const struct {
        float health, amount;
        int floor;
        float left;
    } cases[] = {
        {15, 8, 0, 7},    {10, 10, 5, 5},  {0.7f, 10, 5, 0.7f},  // it was below the floor already
        {10, 12, 0, 0},   {10, 12, -1, 0},                       // -1 stands for no floor
        {20, -30, 0, 30},                                        // a long note heals
    };
    for (const auto& c : cases) {
        bar->currentHealth = c.health;
        bar->Decrease(c.amount, c.floor);
        EXPECT_FLOAT_EQ(bar->currentHealth, c.left) << c.health << " less " << c.amount;
    }
    EXPECT_EQ(deaths, 2);
}

TEST_F(Health, StaysWithinItsLimits) {
    bar->currentHealth = 29.5f;
    bar->Increase(1);
    EXPECT_EQ(bar->currentHealth, 30);
    bar->SetPlayerHealth(-4);
    EXPECT_EQ(bar->currentHealth, 0);
    bar->RefillFull();
    bar->SetMaxHealth(12);
    EXPECT_EQ(bar->currentHealth, 12);
    bar->SetMaxHealth(0);
    EXPECT_EQ(bar->PlayerShare(), 0);
    ActiveBoosts::isHealthBoost = true;
    bar->Reset(Object::Create("Stage").Add<MapData>());
    bar->RefillFull();
    EXPECT_EQ(bar->currentHealth, 60);
    EXPECT_EQ(deaths, 0);
}

TEST_F(Health, IsShownWithinHalfASecond) {
    bar->Init();
    world.Step(40);
    bar->SetPlayerHealth(7.5f);
    EXPECT_EQ(bar->txtHealth->text, "8") << "rounded up: who reads 0 is dead";
    world.Step(10);
    EXPECT_GT(bar->iconSlider->value, 0.25f);
    EXPECT_LT(bar->iconSlider->value, 0.5f);
    bar->SetPlayerHealth(30);  // turns round from where it is
    world.Step(1);
    EXPECT_LT(bar->iconSlider->value, 0.5f);
    world.Step(30);
    EXPECT_EQ(bar->iconSlider->value, 1);
    EXPECT_EQ(bar->fillImage->fillAmount, 0);
}

TEST_F(Health, ShowsWhomThePlayerHasChosenInAPreview) {
    const auto lumi = std::make_shared<CharacterResource>();
    lumi->iconSprite = std::make_shared<Sprite>();
    SelectedCharacterResource::Instance().SetBoyfriend(SelectedCharacter::ForBoyfriend(lumi));
    bar->myIcon = Object::Create("My icon").Add<Image>();
    bar->Init();
    EXPECT_EQ(bar->myIcon->sprite, lumi->iconSprite);
}

TEST_F(Health, TellsByFacesWhoLeads) {
    Play& play = Object::Create("Play").Add<Play>();
    MapData& stage = Object::Create("Stage").Add<MapData>();
    Character &mika = Object::Create("Mika").Add<Character>(), &juno = Object::Create("Juno").Add<Character>();
    for (Character* character : {&mika, &juno}) {
        character->icon = std::make_shared<Sprite>();
        character->iconDie = std::make_shared<Sprite>();
        character->iconFull = std::make_shared<Sprite>();
    }
    // An animated icon takes a list of pictures; the other one has only one for each mood.
    const auto frame = std::make_shared<Sprite>();
    juno.iconAnimated = {juno.icon, frame};
    juno.iconDieAnimated = {juno.iconDie, frame};
    juno.iconFullAnimated = {juno.iconFull, frame};
    stage.myPlayer = mika;
    stage.opPlayer = juno;
    play.mapData = stage;
    play.healthBar = bar;
    bar->myIcon = Object::Create("My icon").Add<Image>();
    bar->opIcon = Object::Create("Icon").Add<Image>();
    auto& flipBook = bar->opIcon->object().Add<ImageAnimate>();
    flipBook.timeChange = 0.1f;
    world.Step();

    const struct {
        float health;  // of 30
        Shared<Sprite> my, op;
    } cases[] = {{15, mika.icon, juno.icon},
                 {7.5f, mika.iconDie, juno.iconFull},
                 {7.6f, mika.icon, juno.icon},
                 {22.5f, mika.iconFull, juno.iconDie}};
    for (const auto& c : cases) {
        bar->SetPlayerHealth(c.health);
        EXPECT_EQ(bar->myIcon->sprite, c.my) << c.health;
        EXPECT_EQ(bar->opIcon->sprite, c.op) << c.health;
    }
    bool hasMoved = false;
    for (int hit = 0; hit < 30; ++hit) {  // dense notes don't hold it at its first picture
        bar->Increase(0);
        world.Step();
        hasMoved |= bar->opIcon->sprite == frame;
    }
    EXPECT_TRUE(hasMoved);
}

TEST_F(Health, MovesWhatBelongsToItsBarWithoutAPlay) {
    world.Write("needle.xml",
                R"(<AnimatorController><state name="Swing"><object rotation="0: 0, 1: 100 Linear"/></state>
                                 </AnimatorController>)");
    Object& needle = Object::Create("Needle", &bar->object());
    needle.SetActive(false);
    auto& animation = needle.Add<HealthBarAnimation>();
    animation.animator = needle.Add<Animator>();
    animation.animator->controller = Resources::Load<AnimatorController>("needle");
    animation.animationName = "Swing";
    needle.SetActive(true);
    bar->Init();
    bar->SetPlayerHealth(24);
    world.Step(60);
    EXPECT_NEAR(needle.rotation.z, 80, 0.1f);
}

}  // namespace
