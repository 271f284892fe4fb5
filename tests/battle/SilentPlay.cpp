#include "tests/battle/SilentPlay.h"

#include "engine/objects/Describe.h"
#include "online/AdsManager.h"
#include "tests/content/Catalogues.h"

using namespace game;

void SilentPlay::OnCreate() {
    THIS = this;
    gameState = GameState::PLAYING;
    isReadyToStart = true;
    matchRecorder = std::make_shared<SongPlayRecord>();
    score = 100;
    mainCamera->UseStage(*mapData);
}

DESCRIBE(SilentClock, BASE(Component))
DESCRIBE(SilentPlay, BASE(GameController))

namespace {

World::Files WithPlay(World::Files files) {
    const World::Files own{{"scenes/Game.xml", R"(<scene>
        <object name="Camera" tag="MainCamera"><BattleCamera scenery="Background" orthographicSize="5"/></object>
        <object name="Clock"><SilentClock/></object>
        <object name="Hud"><GameUI textInfo="Info" gReplayScreen="Offer" gStartGameCountDown="Count" gButtonSkip="Skip"/>
            <object name="Info"><Text/></object><object name="Skip" active="false"/><object name="Offer" active="false"/><object name="Count" active="false"/></object>
        <object name="Bar"><HealthBar/></object>
        <object name="Background">
            <object name="Stage">
                <MapData myPlayer="Bf" opPlayer="Dad"/>
                <object name="Bf" position="3 0"><SpriteRenderer sprite="ui/star"/><Character/></object>
                <object name="Dad" position="-2 0"><SpriteRenderer sprite="ui/star"/><Character/></object>
            </object>
        </object>
        <object name="Notes"/><object name="Line" position="0 -3"/>
        <object name="Left" position="-1.5 5"/><object name="Right" position="1.5 5"/>
        <object name="Play"><SilentPlay background="Background" mapData="Stage" mainCamera="Camera" gameUI="Hud"
                                        musicController="Clock" healthBar="Bar" boxsContainer="Notes" tTapArea="Line"
                                        defaulBoxPos="Left, Right"/></object>
    </scene>)"},
                           {"scenes/GameResult1.xml", "<scene/>"},
                           {"scenes/ModeSelect4.xml", "<scene/>"},
                           {"scenes/Home.xml", "<scene/>"}};
    files.insert(files.end(), own.begin(), own.end());
    return files;
}

}  // namespace

SilentPlayTest::SilentPlayTest(const World::Files& files)
    : game(WithPlay(files), World::Assets::OfTheGameButScenes),
      level(Object::Create("Selection").Add<LevelController>()) {
    level.object().KeepAcrossScenes();
    Object::Create("Ads").Add<AdsManager>();
    level.PrepareListSong(Catalogue({{"a", 0}, {"b", 0}, {"c", 0}, {"d", 0}}));
    Open();
}

void SilentPlayTest::Open() {
    level.StartGame(GameMode::FreePlay, "b", false);
    game.Open("Game");
    play = Scenes::Find<SilentPlay>();
    clock = Scenes::Find<SilentClock>();
    clock->currentSong = std::make_shared<Song>();
    stage = Scenes::Find<MapData>();
}
