// Songs that go from stage to stage while they are played.
#include "battle/stage/AllModLoader.h"

#include "battle/GameController.h"
#include "content/LevelController.h"
#include "content/characters/SelectedCharacterResource.h"
#include "core/GameConstants.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "engine/time/Time.h"
#include "tests/Game.h"

using namespace game;
using testing::Contains;
using testing::IsEmpty;

namespace {

std::string Singer(const std::string& name, const std::string& face, int x) {
    return Format(R"(<object name="{0}" position="{2} 1"><Animator/><Character icon="characters/{1}/icon"/>
                         <object name="Picture"><SpriteRenderer/></object></object>)",
                  name, face, x);
}

// Every ten seconds of its song another stage. The last one comes after the end of the game's first song.
const std::string trip = R"(<object name="trip">
    <MapData musicInst="Level/tutorial_Inst" noteDatas="Level/tutorial-easy, Level/tutorial" allModLoader="." girlFriendPlayer="Gf"/>
    <AllModLoader mapPoolSize="2"><listMapId>
        <item mapId="hall"/>
        <item time="10" mapId="yard"/>
        <item time="20" mapId="nowhere"/>
        <item time="30" mapId="roof"/>
        <item time="100" mapId="yard"/>
    </listMapId></AllModLoader>)" +
                         Singer("Gf", "sol", 0) + "</object>";

struct Trip : testing::Test {
    Game game{
        {{"scenes/Game.xml", "<scene template=\"battle/Battle\"/>"},
         {"catalogue/SongData.xml", R"(<SongData><listSong>
                    <item id="trip" fileId="tutorial"/><item id="plain" fileId="tutorial"/>
                </listSong></SongData>)"},
         {"maps/trip.xml", trip},
         {"maps/plain.xml", R"(<object name="plain"><MapData myPlayer="Bf" opPlayer="Op" girlFriendPlayer="Gf"
                    musicInst="Level/tumble-dry_Inst" noteDatas="Level/tumble-dry"/>)" +
                                Singer("Bf", "juno", 2) + Singer("Op", "juno", -2) + Singer("Gf", "juno", 0) +
                                "</object>"},
         {"maps/hall.xml", "<object name=\"hall\"><MapData myPlayer=\"Bf\" opPlayer=\"Op\" girlFriendPlayer=\"Gf\"/>" +
                               Singer("Bf", "mika", 2) + Singer("Op", "rook", -2) + Singer("Gf", "sol", 0) +
                               "</object>"},
         {"maps/roof.xml", "<object name=\"roof\"><MapData opPlayer=\"Op\"/>" + Singer("Op", "juno", -3) + "</object>"},
         {"maps/yard.xml", R"(<object name="yard"><MapData myPlayer="Bf" girlFriendPlayer="Gf"
                    textScoreBonusEffect="Words" listTick="Lamp"/><object name="Lamp"><AnimationTick/></object>
                    <object template="combotexts/prefabs/default-combo-text" name="Words" position="1 2"/>)" +
                               Singer("Bf", "fizz", 3) + Singer("Gf", "fizz", 0) + "</object>"}},
        World::Assets::OfTheGameButScenes};
    LevelController& level = Object::Create("Level").Add<LevelController>();

    Trip() { level.PrepareListSong(Resources::Load<SongData>("catalogue/SongData")); }

    void Play(const std::string& song = "trip") {
        GameConstants::MAP_ANIMATIONS_OUTSIDE_STORY = 0;
        level.StartGame(GameMode::FreePlay, song, false);
        game.Open("Game");
        ASSERT_TRUE(
            game.StepUntil([&] { return play().isPlaying() && play().musicController->GetCurrentTimePlay() > 0; }));
        Health::notDie = true;
    }
    void GoTo(float time) {
        play().musicController->SetTimePlayMusic(time);
        const auto load = [&] { return !stages().isSwitchingMap && stages().isLoadMapDone; };
        game.Step(5);
        ASSERT_TRUE(game.StepUntil(load));
        game.Step();
    }
    static GameController& play() { return *GameController::THIS; }
    static MapData& stage() { return *play().mapData; }
    static AllModLoader& stages() { return *stage().allModLoader; }
    static std::string Face(const Ref<Character>& singer) {
        for (const char* name : {"mika", "juno", "sol", "rook", "fizz"}) {
            if (singer && singer->icon == Resources::Load<Sprite>(Format("characters/{0}/icon", name))) return name;
        }
        return "";
    }
    static std::string Faces() {
        return Face(stage().myPlayer) + " " + Face(stage().opPlayer) + " " + Face(stage().girlFriendPlayer);
    }
    // While nobody is in the middle of the picture.
    static float Place(const Ref<Character>& singer) {
        return singer->object().WorldPosition().x - play().background->WorldPosition().x;
    }
    static std::string Shown() { return stages().GetCurrentMap().map->name; }
    static std::string Loaded() {
        std::string all;
        for (const TimingMap& each : stages().listMapId) all += each.map ? 'x' : '.';
        return all;
    }
};

TEST_F(Trip, FollowsTheMusicAndKeepsTheNextStageReady) {
    Play();
    EXPECT_EQ(Loaded(), "xx...");
    EXPECT_EQ(Faces(), "mika rook sol");
    const Ref<Character> opponent = stage().opPlayer;
    const Ref<Object> hall = stages().GetCurrentMap().map;

    GoTo(10.5f);
    EXPECT_EQ(Shown(), "yard(Clone)");
    EXPECT_FALSE(hall);
    EXPECT_EQ(Faces(), "fizz rook fizz");
    EXPECT_EQ(play().healthBar->myIcon->sprite, stage().myPlayer->icon);
    ASSERT_EQ(stage().opPlayer, opponent) << "whom the yard has no other for goes on";
    EXPECT_TRUE(opponent->object().IsActiveInHierarchy());
    EXPECT_NEAR(Place(opponent), -2, 0.01f);
    EXPECT_THAT(play().musicController->listTick, Contains(Ref(stages().GetCurrentMap().map->Find("Lamp"))));
    EXPECT_NEAR(play().hitEffects.textTouchEffPool.cachedObjects.at(0)->WorldPosition().x, 1, 0.01f);

    GoTo(20.5f);
    EXPECT_EQ(Shown(), "yard(Clone)") << "the next one can't be loaded";
    EXPECT_EQ(stages().currentMapIndex, 2);
    EXPECT_EQ(Faces(), "fizz rook fizz");

    GoTo(30.5f);
    EXPECT_EQ(Shown(), "roof(Clone)");
    EXPECT_EQ(Faces(), "fizz juno ") << "a partner is only there when the stage has one";
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Trip, MayBeginWithAStageThatCantBeLoadedOrWithNone) {
    for (const char* first : {"<item mapId=\"nowhere\"/><item time=\"10\" mapId=\"yard\"/>", ""}) {
        game.Write("maps/trip.xml", Format(R"(<object name="trip"><MapData allModLoader="." {0}/>
            <AllModLoader><listMapId>{1}</listMapId></AllModLoader></object>)",
                                           R"(musicInst="Level/tutorial_Inst" noteDatas="Level/tutorial")", first));
        Play();
        GoTo(10.5f);
        EXPECT_EQ(Face(stage().myPlayer), *first ? "fizz" : "");
    }
}

TEST_F(Trip, CatchesUpOneByOne) {
    Play();
    GoTo(35);
    ASSERT_TRUE(game.StepUntil([&] { return stages().currentMapIndex == 3; }));
    EXPECT_EQ(Shown(), "roof(Clone)");
}

// Game time stands still meanwhile, and below the cover no button could be touched.
TEST_F(Trip, ArrivesInAPause) {
    Play();
    play().musicController->SetTimePlayMusic(10.5f);
    game.Step(2);
    ASSERT_TRUE(stages().isSwitchingMap);
    play().PauseGame();
    Time::SetScale(0);
    EXPECT_TRUE(game.StepUntil([&] { return !stages().isSwitchingMap; }));
    EXPECT_EQ(Shown(), "yard(Clone)");
}

TEST_F(Trip, ThePlayersSingersComeAlong) {
    auto& selected = SelectedCharacterResource::Instance();
    selected.SetBoyfriend(SelectedCharacter::ForBoyfriend(selected.girlfriends->characterResources.front()));
    Preferences::SetText("InUseCharacter", "another");
    Play();
    EXPECT_EQ(Faces(), "sol rook sol");
    GoTo(10.5f);
    EXPECT_EQ(Faces(), "sol rook fizz");
    EXPECT_NEAR(Place(stage().myPlayer), 3, 0.01f) << "at the place of the next stage's singer";
}

TEST_F(Trip, WhoSingsTheOtherPartGoesOnWithIt) {
    level.isSwapCharacter = true;
    Play();
    EXPECT_EQ(Faces(), "rook mika sol");
    GoTo(10.5f);
    EXPECT_EQ(Faces(), "rook fizz fizz");
}

// On the stage of another song, all happens at the same share of the song, with a phrase of it.
TEST_F(Trip, CanBeChosenForAnotherSong) {
    Preferences::SetText("MAP-InUseCharacter", "trip");
    Play("plain");
    EXPECT_EQ(Faces(), "juno juno juno") << "with the singers of that";
    const double longer = Resources::Load<AudioClip>("Level/tumble-dry_Inst")->Length() /
                          Resources::Load<AudioClip>("Level/tutorial_Inst")->Length();
    const float phrase = 8 * 60 / 132.0f;
    for (const TimingMap& each : stages().listMapId) {
        EXPECT_NEAR(std::remainder(each.time, phrase), 0, 0.001f);
    }
    EXPECT_NEAR(stages().listMapId[3].time, 30 * longer, phrase / 2);
    GoTo(stages().listMapId[1].time + 0.5f);
    EXPECT_EQ(Faces(), "juno juno juno");
}

}  // namespace
