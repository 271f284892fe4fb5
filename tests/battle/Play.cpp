#include "tests/battle/Play.h"

#include "content/LevelController.h"
#include "engine/objects/Describe.h"

using namespace game;

Play& Play::OnStage() {
    Object::Create("level").Add<LevelController>();
    Play& play = Object::Create("play").Add<Play>();
    play.gameState = GameState::PLAYING;
    play.baseSpeed = play.boxSpeed = 6;
    play.mainCamera = Object::Create("camera").Add<BattleCamera>();
    play.tTapArea = Object::Create("line");
    play.bottom1Transform = Object::Create("bottom");
    play.bottom1Transform->position.y = -5;
    play.boxsContainer = Object::Create("notes");
    play.healthBar = Object::Create("health bar").Add<HealthBar>();
    play.mapData = Object::Create("stage").Add<MapData>();
    play.mapData->myPlayer = play.player = Object::Create("player").Add<Singer>();
    play.mapData->opPlayer = play.opponent = Object::Create("opponent").Add<Singer>();
    return play;
}

void Play::MissNote(int lane, int damage, const std::string&) {
    seen.push_back("miss " + std::to_string(lane) + " for " + std::to_string(damage));
}

void Play::OnBoxTriggerPrefectLine(BoxBase& note) {
    if (!note.isTriggerPerfect) note.OnTriggerPerfect();
}

DESCRIBE(Singer, BASE(Character))
DESCRIBE(Play, BASE(GameController))
