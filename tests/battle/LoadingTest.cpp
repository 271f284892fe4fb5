// What a play is put together from: the stage and the song, and what the player has chosen in their place.
#include <future>

#include "battle/GameController.h"
#include "battle/hud/GameUI.h"
#include "battle/hud/TapAreaController.h"
#include "battle/hud/TextScoreBonusEffect.h"
#include "battle/stage/TestMap.h"
#include "content/LevelController.h"
#include "content/characters/SelectedCharacterResource.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/input/Input.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/video/VideoPlayer.h"
#include "engine/window/Screen.h"
#include "tests/Game.h"
#include "tests/content/Catalogues.h"
#include "tests/engine/storage/Packed.h"
#include "tests/engine/video/MakeVideo.h"
#include "tests/engine/web/WebServer.h"
#include "ui/ToastManager.h"

using namespace game;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// A small stage with the music of the game's first song. Its singers differ from stage to stage by their icon.
std::string Stage(const std::string& fields, const std::string& singer) {
    const std::string singers[] = {"Player", "Opponent", "Partner"};
    std::string objects;
    for (const std::string& name : singers) {
        objects += Format(R"(<object name="{0}"><Animator/><Character icon="characters/{1}/icon"/>
                                 <object name="Picture"><SpriteRenderer/></object></object>)",
                          name, singer);
    }
    return Format(
        R"(<object name="stage"><MapData myPlayer="Player" opPlayer="Opponent" girlFriendPlayer="Partner" {0}/>
                         {1}<object name="Lanes" position="0 1"/></object>)",
        fields, objects);
}

constexpr const char* songs = R"(<SongData><listSong>
    <item id="one" fileId="tutorial"/><item id="two" fileId="tutorial"/><item id="lost"/>
</listSong></SongData>)";
const std::string follow = R"(musicInst="Level/tutorial_Inst" noteDatas="Level/tutorial-easy, Level/tutorial")";

struct Loading : testing::Test {
    Loading() { level.PrepareListSong(Resources::Load<SongData>("catalogue/SongData")); }
    void Play(const std::string& song = "one") {
        level.StartGame(GameMode::FreePlay, song, false);
        game.Open("Game");
        // The count-in waits for the music, which other threads decode.
        game.StepUntil(
            [&] { return play().healthBar->PlayerShare() == 0.5f && play().musicController->CanStartGame(); });
        game.Step(60);
    }
    void PutOnline(const std::string& id, const std::string& url) {
        const auto song = level.GetSong(id);
        song->isIncludeInBuild = false;
        song->fileId = "tutorial";
        song->StartAnimationPrefabId = "opening";
        song->songUrlCollection.songUrls = {{DifficultMode::normal, url}};
    }
    GameController& play() { return *GameController::THIS; }
    MapData& stage() { return *play().mapData; }
    static std::string Face(const Ref<Character>& singer) {
        for (const char* name : {"mika", "juno", "sol"}) {
            if (singer->icon == Resources::Load<Sprite>(Format("characters/{0}/icon", name))) return name;
        }
        return "";
    }

    Game game{{{"scenes/Game.xml", Files::ReadText("assets/scenes/Game.xml")},
               {"catalogue/SongData.xml", songs},
               {"maps/one.xml", Stage(follow, "mika")},
               {"maps/two.xml", Stage(R"(musicInst="Level/tutorial_Voices" noteDatas="Level/tutorial-hard")", "juno")}},
              World::Assets::OfTheGameButScenes};
    LevelController& level = Object::Create("Level").Add<LevelController>();
    const std::string download =
        Packed({{"maps/lost.xml", Stage(follow, "juno")},
                {"opening.xml",
                 R"(<object name="opening" active="false"><Animator controller="characters/mika/moves"/></object>)"}});
};

TEST_F(Loading, SongsAreShownOnTheirOwnStage) {
    Play("two");
    EXPECT_EQ(stage().object().Parent(), play().background.Get());
    EXPECT_EQ(Face(stage().myPlayer), "juno");
    for (const auto& singer : {stage().myPlayer, stage().opPlayer, stage().girlFriendPlayer}) {
        EXPECT_TRUE(singer->object().IsActiveInHierarchy());
    }
    EXPECT_EQ(play().MatchRecorder()->songId, "two");
    EXPECT_EQ(PlayerSaveData::GetNumberTimePlaySong(), 1);
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Loading, AStageMayStandInTheScene) {
    game.Write("scenes/Game.xml", R"(<scene template="battle/Battle"><object name="GameController">
        <GameController background="" mapData="Own"/><object template="maps/two" name="Own"/>
    </object></scene>)");
    Play();
    EXPECT_TRUE(game.StepUntil([&] { return play().isPlaying(); }));
    EXPECT_EQ(Face(stage().myPlayer), "juno");
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Loading, AStageLoadedAheadServesItsSongOnce) {
    struct Case {
        const char* id;
        DifficultMode difficulty;
        bool isUsed;
    };
    const Case cases[] = {{"one", DifficultMode::normal, true},
                          {"one", DifficultMode::easy, false},
                          {"not-one", DifficultMode::normal, false}};  // though it ends like that
    for (const auto& [id, difficulty, isUsed] : cases) {
        SCOPED_TRACE(id);
        level.mapPreload = Resources::Load<Template>("maps/two");
        level.mapPreloadId = id;
        level.gameDifficultMode = difficulty;
        Play();
        EXPECT_EQ(Face(stage().myPlayer) == "juno", isUsed);
        EXPECT_FALSE(level.mapPreload);
    }
}

TEST_F(Loading, AStageUnderTestServesAllSongs) {
    const auto two = Resources::Load<Template>("maps/two");
    Object::Create("Test").Add<TestMap>().mapData = two->Root().Get<MapData>();
    for (int i = 0; i < 2; ++i) {
        Play();
        EXPECT_EQ(Face(stage().myPlayer), "juno");
    }
}

TEST_F(Loading, AMissingStageLeadsBack) {
    level.StartGame(GameMode::FreePlay, "lost", false);
    game.Open("Game");
    game.Step(30);
    EXPECT_FALSE(play().mapData);
    EXPECT_THAT(game.problems, Contains(HasSubstr("Map is not found from downloaded asset lost")));
}

TEST_F(Loading, AReplayHasItsWholeChartAgain) {
    game.Write("maps/mapping.xml", "<NoteMappingData/>");
    game.Write("maps/one.xml", Stage(follow + R"( noteMappingData="maps/mapping")", "mika"));
    for (int i = 0; i < 2; ++i) {
        Play();
        EXPECT_EQ(std::ranges::count(play().musicController->levelData->boxes, true, &BoxBaseData::isSkip), 0);
        stage().noteMappingData->AddRuntime({{.mappingNoteType = -1}});  // an event of the stage silences all notes
    }
}

TEST_F(Loading, AChosenStageComesWithTheSongAndItsSingers) {
    Preferences::SetText("MAP-InUseCharacter", "two");
    Play();
    EXPECT_TRUE(play().isUseCustomMap);
    EXPECT_EQ(stage().musicInst->name, "tutorial_Inst");
    EXPECT_EQ(Face(stage().opPlayer), "mika");
    EXPECT_EQ(play().background->Children().size(), 1) << "the song's own stage is still there";
    Play();
    EXPECT_FALSE(play().isUseCustomMap) << "chosen for one play";
}

TEST_F(Loading, AChosenSongIsPlayedOnTheStageOfTheOther) {
    Preferences::SetText("SONG-InUseCharacter", "two");
    Play();
    EXPECT_EQ(play().musicController->currentSong->id, "two");
    EXPECT_EQ(stage().musicInst->name, "tutorial_Voices");
    EXPECT_EQ(Face(stage().myPlayer), "mika");
    EXPECT_EQ(play().songID, "one") << "under which it counts";
}

TEST_F(Loading, AChosenSongKeepsItsSides) {
    for (const char* exchanged : {"one", "two"}) {
        for (const auto& song : level.allSongs) song->isDataSwap = song->id == exchanged;
        Preferences::SetText("SONG-InUseCharacter", "two");
        Play();
        const std::vector<BoxBaseData>& chart = play().musicController->levelData->boxes;
        const auto own = std::ranges::find_if(
            chart, [&](const auto& note) { return note.mustHitSection != (exchanged == std::string("two")); });
        ASSERT_NE(own, chart.end());
        bool isFound = false;
        ASSERT_TRUE(game.StepUntil([&] {
            play().notes.ForEach([&](const BoxBase& note) {
                if (note.noteStartTime != own->start_time || note.boxBaseData.note_id != own->note_id) return;
                isFound = true;
                EXPECT_FALSE(note.isOpponent) << exchanged;
            });
            return isFound;
        }));
    }
}

TEST_F(Loading, WhatASongDoesToItsStageHappensAlsoWhenItBeginsLaterButToNoOtherSong) {
    std::string lit = Stage(follow, "mika");
    lit.insert(lit.rfind("</object>"), R"xml(
        <DataEventHandler><listNoteEvents>
            <item eventType="DATA_MUSIC_TRIGGER" noteTag="light" startTimes="2" onTrigger="Lamp/SetActive(true)"/>
        </listNoteEvents></DataEventHandler>
        <object name="Lamp" active="false"/>)xml");
    game.Write("maps/one.xml", lit);
    // A chosen singer takes some frames to load, and the music none.
    auto& selected = SelectedCharacterResource::Instance();
    selected.SetBoyfriend(SelectedCharacter::ForBoyfriend(selected.opponents->characterResources.front()));
    Preferences::SetText("InUseCharacter", "another");
    const struct {
        const char *song, *stage, *music;  // the last two are chosen, or not
        bool isOwnSong;
    } cases[] = {{"one", "", "", true},      {"one", "", "two", false},   {"one", "one", "", true},
                 {"one", "", "one", true},   {"one", "one", "one", true}, {"two", "one", "", false},
                 {"two", "one", "one", true}};
    for (const auto& [song, chosenStage, chosenMusic, isOwnSong] : cases) {
        SCOPED_TRACE(Format("{0} on \"{1}\" to \"{2}\"", song, chosenStage, chosenMusic));
        if (*chosenStage) Preferences::SetText("MAP-InUseCharacter", chosenStage);
        if (*chosenMusic) Preferences::SetText("SONG-InUseCharacter", chosenMusic);
        level.StartGame(GameMode::FreePlay, song, false);
        level.startTimeCustom = 5;
        level.customAudioClip = std::make_shared<AudioClip>(std::vector<std::int16_t>(80000), 1, 8000);
        game.Open("Game");
        EXPECT_TRUE(game.StepUntil([&] { return play().isPlaying(); }));
        EXPECT_EQ(stage().object().Find("Lamp")->IsActive(), isOwnSong);
        EXPECT_FALSE(Preferences::Has("MAP-InUseCharacter") || Preferences::Has("SONG-InUseCharacter"));
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Loading, ChoicesThatCantBeHadAreForgotten) {
    for (const char* id : {"lost", "unheard-of"}) {
        for (const char* key : {"MAP-InUseCharacter", "SONG-InUseCharacter"}) {
            SCOPED_TRACE(Format("{0} {1}", key, id));
            Preferences::SetText(key, id);
            Play();
            EXPECT_EQ(Face(stage().myPlayer), "mika");
            EXPECT_EQ(play().musicController->currentSong->id, "one");
            EXPECT_FALSE(Preferences::Has(key));
        }
    }
}

TEST_F(Loading, SwitchesKeepChoicesForLater) {
    GameConstants::CUSTOM_MAP_OR_SONG_ENABLE = GameConstants::CUSTOM_SONG_ENABLE;
    Preferences::SetText("MAP-InUseCharacter", "two");
    Play();
    EXPECT_FALSE(play().isUseCustomMap);
    EXPECT_TRUE(Preferences::Has("MAP-InUseCharacter"));
}

TEST_F(Loading, ChoicesOfAWeekThatIsHeldBackWaitForIt) {
    const auto catalogue = Catalogue({{"one", 0}, {"two", 1}});
    GameConstants::MAX_WEEKS_IN_GAME = 0;
    level.PrepareListSong(catalogue);
    for (const char* key : {"MAP-InUseCharacter", "SONG-InUseCharacter"}) Preferences::SetText(key, "two");
    Play();
    EXPECT_EQ(Face(stage().myPlayer), "mika");
    EXPECT_FALSE(Scenes::Find<Toast>()) << "nothing has failed";
    GameConstants::MAX_WEEKS_IN_GAME = 1;
    level.PrepareListSong();
    Play();
    EXPECT_EQ(play().musicController->currentSong->id, "two");
    EXPECT_TRUE(play().isUseCustomMap);
}

TEST_F(Loading, ChosenSingersTakeTheirPlaces) {
    auto& selected = SelectedCharacterResource::Instance();
    const auto juno = std::make_shared<CharacterResource>();
    juno->id = "juno";
    selected.SetBoyfriend(SelectedCharacter::ForBoyfriend(juno));
    selected.SetOpponent(SelectedCharacter::ForOpponent(selected.girlfriends->characterResources.front()));
    for (const char* key : {"InUseCharacter", "OP-InUseCharacter"}) Preferences::SetText(key, "another");
    Play();
    EXPECT_EQ(Face(stage().myPlayer), "juno");
    EXPECT_EQ(Face(stage().opPlayer), "sol");
    EXPECT_EQ(Face(stage().girlFriendPlayer), "mika");
    Play();
    EXPECT_EQ(Face(stage().myPlayer), "juno");
    EXPECT_EQ(Face(stage().opPlayer), "mika") << "chosen for one play";
}

TEST_F(Loading, ChosenLooksReplaceTheUsualOnes) {
    // Another spelling counts as another choice, and finds the same things.
    Preferences::SetText("NOTE-InUseCharacter", "Default-note");
    Preferences::SetText("healthbar-InUseCharacter", "Default-health-bar");
    Preferences::SetText("toucheffect-InUseCharacter", "Default-touch-effect");
    Preferences::SetText("combotext-InUseCharacter", "Default-combo-text");
    PlayerSaveData::SetNoteColor("Default-note", {1, 0.5f, 0, 1});
    Play();
    game.Step(120);
    EXPECT_EQ(stage().tapEffect, Resources::Load<Template>("toucheffects/prefabs/default-touch-effect"));
    EXPECT_FALSE(stage().textScoreBonusEffect->object().Parent());

    Object& bar = play().healthBar->object();
    EXPECT_THAT(bar.name, HasSubstr("(Clone)"));
    EXPECT_TRUE(bar.IsActiveInHierarchy());
    EXPECT_THAT(play().gameUI->listStartGame, Contains(Ref<Object>(bar)));

    ASSERT_TRUE(play().tapAreaController);
    EXPECT_EQ(play().tapAreaController->sNotesLayer1[0]->color.g, 0.5f);
    EXPECT_EQ(play().notes.PoolOf("", false).cachedObjects.at(0)->Get<BoxBase>()->customColor.g, 0.5f);
    EXPECT_EQ(play().boxSquarePrefab->Root().Get<BoxBase>()->customColor.g, 1) << "the template belongs to all";
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Loading, ChosenColoursAreAlsoThoseOfNotesWithATagThatTheStageDoesNotKnow) {
    Preferences::SetText("NOTE-InUseCharacter", "Default-note");
    PlayerSaveData::SetNoteColor("Default-note", {1, 0.5f, 0, 1});
    Play();
    for (BoxBaseData& note : play().musicController->levelData->boxes) note.note_tag = "fire";
    game.Step(600);
    const auto notes = Scenes::FindAll<BoxBase>();
    ASSERT_FALSE(notes.empty());
    for (const BoxBase* note : notes) EXPECT_EQ(note->customColor.g, 0.5f) << note->noteTag;
}

TEST_F(Loading, ATapAreaOfTheStageIsUsedItself) {
    game.Write("maps/one.xml", Stage(follow + R"( tapArea="Lanes")", "mika"));
    Play();
    EXPECT_EQ(play().tTapArea->name, "Lanes");
    EXPECT_EQ(play().tTapArea->Parent(), &play().object());
    EXPECT_NEAR(play().tTapArea->WorldPosition().y, GameConstants::TAP_LINE_Y, 0.01f);
}

TEST_F(Loading, OtherTargetsTakeThePlaceOfTheOldOnesButNotOfWhatStandsAmongThem) {
    Play();
    Object::Create("Lamp", play().tTapArea.Get());
    play().ChangeTapArea(&Resources::Load<Template>("notes/default-note/TapArea")->Root());
    std::vector<std::string> names;
    for (const auto& child : play().tTapArea->Children()) names.push_back(child->name);
    EXPECT_THAT(names, testing::ElementsAre("Lane0", "Lane1", "Lane2", "Lane3", "Lamp"));
}

TEST_F(Loading, AllLanesAreInViewAlsoWithoutATempo) {
    for (const char* chart : {R"({"song": {"bpm": 120, "notes": []}})", R"({"track_1": [{"notes": [[{}]]}]})"}) {
        game.Write("maps/still.json", chart);
        game.Write("maps/one.xml", Stage(R"(musicInst="Level/tutorial_Inst" noteDatas="maps/still")", "mika"));
        Play();
        game.Step(300);
        const Rect screen(0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()));
        for (const auto& lane : play().defaulBoxPos) {
            const Vector3 target{lane->WorldPosition().x, play().tTapArea->WorldPosition().y, 0};
            EXPECT_TRUE(screen.Contains(play().mainCamera->WorldToScreen(target))) << chart;
        }
    }
}

TEST_F(Loading, AStageCanChangeTheSpeedOfTheNotesBeforeItsSongIsLoaded) {
    level.StartGame(GameMode::FreePlay, "one", false);
    game.Open("Game");
    ASSERT_FALSE(play().musicController->currentSong);
    play().ChangeScrollSpeed(2, 0);
    EXPECT_TRUE(game.StepUntil([&] { return play().isPlaying(); }));
    EXPECT_EQ(play().boxSpeed, 2 * play().GetStartSpeed());
}

// The player's bar takes the place of that of the stage, which would otherwise stand among the singers.
TEST_F(Loading, AStageMayBringItsOwnBarsAndTexts) {
    game.Write("maps/one.xml", R"(<object name="stage">
        <MapData musicInst="Level/tutorial_Inst" noteDatas="Level/tutorial-easy, Level/tutorial"
                 healthBarCustom="Health" timeBarCustom="Time" textScoreBonusEffect="Words"/>
        <object template="healthbars/prefabs/default-health-bar" name="Health"/>
        <object name="Time"><MusicTimeBar sliderTime="." txtTimeLeft="."/><Slider/><Text/></object>
        <object template="combotexts/prefabs/default-combo-text" name="Words" position="1 2"/>
    </object>)");
    for (const char* chosen : {"default-health-bar", "Default-health-bar"}) {
        SCOPED_TRACE(chosen);
        Preferences::SetText("healthbar-InUseCharacter", chosen);
        Play();
        game.Step(120);
        EXPECT_EQ(play().hitEffects.textTouchEffPool.cachedObjects.at(0)->WorldPosition(), (Vector3{1, 2, 0}));
        EXPECT_THAT(play().gameUI->listStartGame, Contains(testing::Truly([](const Ref<Object>& part) {
                        return part->name == "Time" && part->IsActiveInHierarchy();
                    })));
        EXPECT_TRUE(play().healthBar->object().IsActiveInHierarchy());
        EXPECT_EQ(Scenes::FindAll<HealthBar>().size(), 1);
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Loading, AStageWithoutSingersCanBeLost) {
    game.Write("maps/one.xml", "<object name=\"stage\"><MapData " + follow + "/></object>");
    Play();
    play().PreGameOver();
    game.Step(300);
    EXPECT_TRUE(play().gameUI->gGameOver->IsActiveInHierarchy());
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Loading, TheVideoOfAStageIsBackAfterItsIntro) {
    GameConstants::MAP_ANIMATIONS_OUTSIDE_STORY = 1;
    game.Write("maps/one.xml", R"(<object name="stage">
        <MapData musicInst="Level/tutorial_Inst" noteDatas="Level/tutorial" videoPlayer="Screen" listStartAnimation="Opening"/>
        <object name="Screen" position="0 2"><VideoPlayer playOnEnable="false"/></object>
        <object name="Opening" active="false"><Animator controller="characters/mika/moves"/></object>
    </object>)");
    level.StartGame(GameMode::FreePlay, "one", false);
    game.Open("Game");
    game.Step(10);
    const Object& screen = stage().videoPlayer->object();
    EXPECT_GT(screen.WorldPosition().x, 100);
    play().SkipAnimation();
    game.Step();
    EXPECT_EQ(screen.position, (Vector3{0, 2, 0}));
}

TEST_F(Loading, AStageCanShowFilmsBeforeAndInTheSong) {
    GameConstants::MAP_ANIMATIONS_OUTSIDE_STORY = 1;
    game.Write("maps/late-show/film.txt", "");
    MakeVideo(Resources::Folder() + "/maps/late-show/film.mkv", 75, false);
    game.Write("maps/one.xml", R"xml(<object name="stage">
        <MapData musicInst="Level/tutorial_Inst" noteDatas="Level/tutorial" listStartAnimation="Missing, Opening"/>
        <object name="Missing" active="false"><VideoPlayer link="https://missing"/><YoutubeVideoPlayer/></object>
        <object name="Opening" active="false"><VideoPlayer link="https://videos.example/late-show"/><YoutubeVideoPlayer endTime="1"/></object>
        <object name="Later" active="false" scale="2 2"><YoutubeVideoPlayer/><VideoPlayer link="https://videos.example/late-show"/></object>
        <object><TimeMusicTrigger timeTrigger="1" listTrigger="."/><LogicTrigger onTrigger="Later/Play"/></object>
    </object>)xml");
    level.StartGame(GameMode::FreePlay, "one", false);
    game.Open("Game");
    const auto isShown = [&](const char* film) {
        const Object& screen = *stage().object().Find(film);
        return screen.IsActive() && screen.Get<VideoPlayer>()->IsPlaying();
    };
    ASSERT_TRUE(game.StepUntil([&] { return play().mapData && isShown("Opening"); }));
    EXPECT_THAT(game.problems, ElementsAre(HasSubstr("no file is known"))) << "that one is left out";
    play().PauseGame();
    EXPECT_FALSE(isShown("Opening"));
    play().ResumeGame();
    EXPECT_TRUE(isShown("Opening"));
    ASSERT_TRUE(game.StepUntil([&] { return play().isPlaying(); }));
    EXPECT_FALSE(stage().object().Find("Opening"));
    EXPECT_FALSE(stage().object().Find("Later")->IsActive()) << "it is only preloaded";
    ASSERT_TRUE(game.StepUntil([&] { return isShown("Later"); }));
    EXPECT_GT(play().musicController->GetCurrentTimePlay(), 1);
    EXPECT_EQ(stage().object().Find("Later")->scale.x, 2);
}

// It is downloaded behind the intro.
TEST_F(Loading, AChosenSongStillComesWhenTheBackKeyPausesThePlay) {
    std::promise<void> paused;
    WebServer server({{"/lost", [&](WebServer::Caller& caller) {
                           paused.get_future().wait();
                           caller.Send(AnswerWith(download));
                       }}});
    PutOnline("lost", server.Url("/lost"));
    Preferences::SetText("SONG-InUseCharacter", "lost");
    level.StartGame(GameMode::FreePlay, "one", false);
    game.Open("Game");
    ASSERT_TRUE(game.StepUntil([&] { return bool(play().mapData); }));
    Input::FeedKey("Escape", true);
    game.Step(10);
    paused.set_value();
    ASSERT_TRUE(game.StepUntil([&] { return bool(play().musicController->currentSong); }));
    EXPECT_EQ(play().musicController->currentSong->id, "lost");
}

TEST_F(Loading, ADownloadBringsAnIntroThatAPauseHolds) {
    GameConstants::MAP_ANIMATIONS_OUTSIDE_STORY = 1;
    const WebServer server({{"/lost", Gives(download)}});
    PutOnline("lost", server.Url("/lost"));
    level.StartGame(GameMode::FreePlay, "lost", false);
    game.Open("Game");
    ASSERT_TRUE(game.StepUntil([&] { return bool(play().mapData); }));

    const Ref<Animator> intro = play().background->GetInChildren<Animator>();
    ASSERT_THAT(intro->object().name, HasSubstr("opening"));
    play().PauseGame();
    EXPECT_EQ(intro->speed, 0);
    play().ResumeGame();
    EXPECT_EQ(intro->speed, 1);
    play().SkipAnimation();
    EXPECT_TRUE(game.StepUntil([&] { return play().isPlaying(); }));
    EXPECT_FALSE(intro);
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Loading, APlayCanBeLeftAtEveryStepForAnother) {
    const WebServer server({{"/lost", Gives(download)}});
    PutOnline("lost", server.Url("/lost"));
    for (const char* kind : {"", "OP-", "GF-", "NOTE-", "healthbar-", "toucheffect-", "combotext-"}) {
        Preferences::SetText(std::string(kind) + "InUseCharacter", "another");
    }
    for (int frames = 0; frames < 50; ++frames) {
        level.StartGame(GameMode::FreePlay, frames % 2 == 0 ? "one" : "lost", false);
        Scenes::Load("Game");
        game.Step(1 + frames);
    }
    Play();
    EXPECT_TRUE(game.StepUntil([&] { return play().isPlaying(); }));
    EXPECT_EQ(play().background->Children().size(), 1);
    EXPECT_EQ(Scenes::FindAll<GameController>().size(), 1);
}

}  // namespace
