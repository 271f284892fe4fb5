#include "tests/battle/Play.h"

#include "battle/events/NoteEvents.h"
#include "content/LevelController.h"
#include "engine/objects/Describe.h"

using namespace game;

namespace {

// Counts the health, but has no parts to show it with.
class PlainBar : public HealthBar {
    void UpdateBar(bool) override {}
    void OnCreate() override {}
    void OnStart() override {}
};
DESCRIBE(PlainBar, BASE(Component))

}  // namespace

Play& Play::OnStage() {
    Object::Create("level").Add<LevelController>();
    Play& play = Object::Create("play").Add<Play>();
    play.gameState = GameState::PLAYING;
    play.perfectArea = Object::Create("line");
    play.boxsContainer = Object::Create("notes");
    play.healthBar = Object::Create("health bar").Add<PlainBar>();
    play.mapData = Object::Create("stage").Add<MapData>();
    play.mapData->myPlayer = play.player = Object::Create("player").Add<Singer>();
    play.mapData->opPlayer = play.opponent = Object::Create("opponent").Add<Singer>();
    return play;
}

void Play::HandleEvent(ZRB::NoteEventItem& item) { events.push_back(item.eventName); }

void Play::MissNote(int lane, int damage, const std::string&) {
    seen.push_back("miss " + std::to_string(lane) + " for " + std::to_string(damage));
}

bool Play::isTriggerPerfect(BoxBase& note) {
    if (Height(note) > 0) return false;
    if (!note.isTriggerPerfect) note.OnTriggerPerfect();
    return true;
}

DESCRIBE(Singer, BASE(Character))
DESCRIBE(Play, BASE(Component))
