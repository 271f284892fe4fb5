#include "battle/stage/MapData.h"

#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "tests/battle/Play.h"
#include "ui/TextAnimation.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class Bar : public HealthBar {
public:
    int updates = 0;
    void UpdateBar(bool) override { ++updates; }

protected:
    void OnCreate() override {}
    void OnStart() override {}
};
DESCRIBE(Bar, BASE(Component))

const World::Files files{{"maps/plaza.xml", R"(
    <object name="Plaza">
        <MapData myPlayer="Bf" opPlayer="Dad" girlFriendPlayer="Gf" myPlayers="Twin,Ghost" isUseGfSection="true">
            <mapDataConfig maxHealthHell="50"/>
            <mapDataConfigV2><difficultyConfigs><item minSpeed="1.5"/><item/></difficultyConfigs></mapDataConfigV2>
        </MapData>
        <GameAccuracyHandler/>
        <GameHealthChangeEventHandler/>
        <object name="Bf" position="3 1" scale="2 2">
            <Animator controller="old"/>
            <Character animator="." footTranform="foot" isBoyfriendPrefab="true" tag="old"/>
            <object name="Sprite" position="1 1"><SpriteRenderer/></object>
            <object name="foot" position="0 -1"/>
        </object>
        <object name="Dad"><Animator controller="old"/><Character animator="."/>
            <object name="Sprite"><SpriteRenderer/></object></object>
        <object name="Gf"><Animator controller="old"/><Character animator="."/></object>
        <object name="Twin"><Character tag="a" tags="b,c"/></object>
        <object name="Ghost" active="false"><Character tag="d"/></object>
        <object name="Lyrics"><Text/><TextAnimation textUI="."/></object>
    </object>)"},
                         {"chars/lumi.xml", R"(
    <object name="Lumi">
        <Animator controller="new"/>
        <Character animator="." footTranform="sole" focusCameraTranform="Face" characterSelectionScale="2" tag="new"/>
        <object name="Face"><SpriteRenderer/></object>
        <object name="sole" position="0.5 -2"/>
    </object>)"},
                         {"chars/deep.xml", R"(
    <object name="Deep"><Character/><object name="Body"><object name="Face"><SpriteRenderer/></object></object></object>)"},
                         {"old.xml", R"(<AnimatorController><state name="Idle"/></AnimatorController>)"},
                         {"new.xml", R"(
    <AnimatorController>
        <state name="danceLeft"/>
        <state name="danceRight"><object name="Face" position="0 7"/></state>
    </AnimatorController>)"}};

class Stage : public testing::Test {
protected:
    Stage() {
        Object::Create("Selection").Add<LevelController>();
        map = Instantiate(*original);
        bf = map->myPlayer;
        dad = map->opPlayer;
        world.Step();
    }
    static std::string Names(const std::vector<Ref<Character>>& characters) {
        std::string names;
        for (const auto& each : characters) names += each ? each->object().name + " " : "none ";
        return names;
    }

    Game world{files};
    Ref<MapData> original = Resources::Load<Template>("maps/plaza")->Root().Get<MapData>();
    Ref<MapData> map;
    Ref<Character> bf, dad;
};

TEST_F(Stage, FindsTheSingersOfANote) {
    EXPECT_EQ(Names(map->GetMyPlayer("")), "Bf ");
    EXPECT_EQ(Names(map->GetMyPlayer("a")), "Twin ");
    EXPECT_EQ(Names(map->GetMyPlayer("c")), "Twin ");
    EXPECT_EQ(Names(map->GetMyPlayer("d")), "Bf ") << "whoever is not there does not sing";
    EXPECT_EQ(Names(map->GetPlayer("a")), "Twin Dad Gf ");

    EXPECT_EQ(map->CurrentMyPlayer(), bf);
    EXPECT_EQ(Names(map->GetPlayers({.mustHitSection = true, .note_tag = "b"})), "Twin ");
    EXPECT_EQ(map->CurrentMyPlayer()->object().name, "Twin");
    const BoxBaseData girlfriends{.mustHitSection = true, .gfSection = true};
    EXPECT_EQ(Names(map->GetPlayers(girlfriends)), "Gf ");
    map->isUseGfSection = false;
    EXPECT_EQ(Names(map->GetPlayers(girlfriends)), "Bf ");
    map->opPlayer = nullptr;
    EXPECT_EQ(Names(map->GetPlayers({})), "none ");
}

TEST_F(Stage, LetsThePlayerSingTheOtherPart) {
    map->SwapCharacter();
    EXPECT_EQ(map->myPlayer, dad);
    EXPECT_EQ(map->CurrentOpPlayer(), bf);
    EXPECT_EQ(Names(map->opPlayers), "Twin Ghost ");
    EXPECT_EQ(Names(map->myPlayers), "");
    EXPECT_FALSE(bf->isSwapCharacter) << "it is drawn for the player's side";
    EXPECT_TRUE(map->opPlayers[0]->isSwapCharacter);
    map->SwapCharacter();
    EXPECT_EQ(map->myPlayer, bf);
    EXPECT_EQ(Names(map->myPlayers), "Twin Ghost ");
    EXPECT_EQ(original->myPlayer->object().name, "Bf");
}

TEST_F(Stage, GivesACharacterTheLooksOfAnother) {
    const Vector3 place = bf->GetFootPosition();
    auto& lumi = Instantiate(*Resources::Load<Template>("chars/lumi")->Root().Get<Character>());
    lumi.characterResource = std::make_shared<SelectedCharacter>();
    const auto resource = lumi.characterResource;
    ASSERT_TRUE(MapData::IsValidCharacterFormat(lumi));
    bf->isPlayingSpecial = bf->danced = true;  // in the middle of a play
    map->ChangeCharacterInfo(*bf, lumi, CharacterType::Boyfriend);
    lumi.object().DestroyNow();

    EXPECT_EQ(map->myPlayer, bf);
    EXPECT_EQ(bf->object().scale, Vector3(-4, 4, 0)) << "twice as large, and drawn for the other side";
    EXPECT_NEAR(glm::length(bf->GetFootPosition() - place), 0, 0.001f);
    EXPECT_EQ(bf->footTranform->Parent(), &bf->object());
    EXPECT_TRUE(bf->isSwapCharacter);
    EXPECT_EQ(bf->tag, "new");
    EXPECT_EQ(bf->characterResource, resource);
    EXPECT_FALSE(bf->focusCameraTranform) << "it is gone with the other character";

    world.Step();
    bf->Tick(120);
    world.Step(30);
    EXPECT_EQ(bf->animator->StateName(), "danceRight");
    EXPECT_EQ(bf->spriteRenderer->object().position.y, 7) << "the new movements find the picture";
    EXPECT_THAT(world.problems, testing::IsEmpty());
}

TEST_F(Stage, TakesOnlyCharactersWithTheirPictureDirectlyBelow) {
    const auto deep = Resources::Load<Template>("chars/deep");
    EXPECT_FALSE(MapData::IsValidCharacterFormat(*deep->Root().Get<Character>()));
    EXPECT_THAT(world.problems, ElementsAre(HasSubstr("Character invalid format :: Deep")));
}

TEST_F(Stage, ChangesCharactersDuringAPlay) {
    Object& twin = map->myPlayers[0]->object();
    map->ChangeMyPlayerInMap(&twin);
    EXPECT_EQ(map->myPlayer, bf) << "nothing is played";

    auto& play = Object::Create("Play").Add<Play>();
    auto& bar = Object::Create("Bar").Add<Bar>();
    play.healthBar = bar;
    play.musicController = Object::Create("Music").Add<MusicController>();
    bf->SingLongStart(1);
    map->ChangeMyPlayerInMap(&twin);
    EXPECT_EQ(map->myPlayer, twin.Get<Character>());
    EXPECT_FALSE(bf->isHoldingLong) << "the twin sings on";
    EXPECT_EQ(bf->spriteRenderer->object().position, Vector3(0, 0, 0));
    EXPECT_THAT(play.musicController->listTick, ElementsAre(Ref(twin)));
    EXPECT_EQ(bar.updates, 1);

    LevelController::ins->isSwapCharacter = true;
    map->ChangeMyPlayerInMap(&bf->object());
    EXPECT_EQ(map->opPlayer, bf) << "the player sings there";
    EXPECT_EQ(map->CurrentMyPlayer(), bf);
    map->ChangeOpPlayerInMap(&dad->object());
    EXPECT_EQ(map->myPlayer, dad);
    map->ChangeGirlfriendInMap(&map->object());
    EXPECT_EQ(map->girlFriendPlayer->object().name, "Gf");
    EXPECT_THAT(world.problems, ElementsAre(HasSubstr("Doi nhan vat khong thanh cong")));
}

TEST_F(Stage, StartsFromTheValuesOfThePlay) {
    auto& play = Object::Create("Play").Add<Play>();
    play.healthBar = Object::Create("Bar").Add<Bar>();
    play.healthBar->currentHealth = 15;
    auto& next = Instantiate(*original);
    world.Step();
    EXPECT_EQ(next.listGameAccuracyChangeHandlers[0]->currentValue, 95);
    EXPECT_EQ(next.listGameHealthChangeHandlers[0]->currentValue, 0.5f) << "half of it is the player's";
}

TEST_F(Stage, HasTablesOfItsOwnForEachDifficulty) {
    const auto config = [&](DifficultMode difficulty) {
        LevelController::ins->gameDifficultMode = difficulty;
        return map->mapDataConfigV2.GetCurrentConfig();
    };
    EXPECT_EQ(map->mapDataConfig.maxHealthHell, 50);
    EXPECT_EQ(config(DifficultMode::easy).minSpeed, 1.5f);
    config(DifficultMode::hard).ApplyToMap(*map);
    EXPECT_EQ(map->enemyDamage, 0) << "nothing is said about it";

    const MapConfig hell = config(DifficultMode::hell);  // the last one stands in, and what it leaves open is filled in
    EXPECT_EQ(hell.minSpeed, 3);
    hell.ApplyToMap(*map);
    EXPECT_EQ(map->enemyDamage, 2);
    EXPECT_EQ(map->minHPRemainWhenEnemyDamage, 5);
    EXPECT_EQ(original->mapDataConfigV2.difficultyConfigs[1].enemyDamage, -1) << "the next play starts afresh";

    map->mapDataConfigV2.difficultyConfigs = {{.enemyDamage = 0}};
    EXPECT_EQ(config(DifficultMode::hell).enemyDamage, 0) << "a stage may be kind";
    map->mapDataConfigV2.difficultyConfigs.clear();
    EXPECT_EQ(config(DifficultMode::hell).enemyDamage, 2);
    EXPECT_EQ(config(DifficultMode::normal).enemyDamage, -1);
}

TEST_F(Stage, FindsWhatFollowsThePlay) {
    EXPECT_EQ(map->listGameAccuracyChangeHandlers.size(), 1u);
    EXPECT_EQ(map->listGameHealthChangeHandlers.size(), 1u);
    Object& lyrics = *map->object().Find("Lyrics");
    map->DisableAllInGameTextAnimation();
    EXPECT_FALSE(lyrics.IsActive());
}

}  // namespace
