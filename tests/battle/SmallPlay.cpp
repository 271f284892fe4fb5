#include "tests/battle/SmallPlay.h"

#include "battle/hud/GameUI.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"

using namespace game;

namespace {

// Writes no texts.
class SilentUI : public GameUI {
public:
    void UpdateScoreInfo() override {}
};
DESCRIBE(SilentUI, BASE(GameUI))

constexpr const char* scene = R"xml(<scene>
  <object name="Camera" tag="MainCamera" position="0 0 -10"><BattleCamera canFocusCharacter="false" orthographicSize="6.4"/></object>
  <object name="Level"><LevelController/><AdsManager/></object>
  <object name="Stage"><MapData/></object>
  <object name="Play">
    <MusicPlayer/>
    <MusicController musicPlayer="."/>
    <SilentUI textInfo="Info"/>
    <HealthBar/>
    <SmallPlay boxsContainer="Notes" defaulBoxPos="Lane0, Lane1, Lane2, Lane3" topTransform="Top" bottom1Transform="Bottom"
        mainCamera="Camera" musicController="." gameUI="." healthBar="." mapData="Stage" tTapArea="Line" tTapArea2="Line2"
        boxSquarePrefab="notes/short" boxSquareLongPrefab="notes/long"/>
    <object name="Info"><Text/></object>
    <object name="Notes"/>
    <object name="Lane0" position="-2.4 8"/><object name="Lane1" position="-0.8 8"/>
    <object name="Lane2" position="0.8 8"/><object name="Lane3" position="2.4 8"/>
    <object name="Top" position="0 6.4"/><object name="Bottom" position="0 -6.4"/>
    <object name="Line" position="0 -3"/><object name="Line2" position="0 3"/>
  </object>
</scene>)xml";

constexpr const char* longNote = R"xml(<object name="Long">
  <BoxBase line="Body" lineEnd="Body/End" lineObj="Body"/>
  <object name="Body" size="1 1"><SpriteRenderer/><object name="End" size="1 1"><SpriteRenderer/></object></object>
</object>)xml";

}  // namespace

DESCRIBE(SmallPlay, BASE(GameController))

SmallPlay& SmallPlay::Open(World& world, const std::vector<Written>& chart, bool isNoteDownToUp) {
    world.Write("scenes/Play.xml", scene);
    world.Write("notes/short.xml", "<object name=\"Short\"><BoxBase/></object>");
    world.Write("notes/long.xml", longNote);
    world.Open("Play");

    auto& play = *Scenes::Find<SmallPlay>();
    play.matchRecorder = std::make_shared<SongPlayRecord>();
    play.isNoteDownToUp = isNoteDownToUp;
    if (isNoteDownToUp) {
        for (const auto& lane : play.defaulBoxPos) lane->position.y *= -1;
        std::swap(play.topTransform, play.bottom1Transform);
    }
    MusicController& music = play.Music();
    music.gameController = play;
    music.currentSong = std::make_shared<Song>();
    music.levelData = play.object().Add<LevelData>();
    for (const Written& written : chart) {
        BoxBaseData note;
        note.note_id = written.lane;
        note.start_time = written.start;
        note.length = written.length;
        note.mustHitSection = !written.isOpponent;
        music.levelData->boxes.push_back(note);
    }
    music.levelData->numNote = static_cast<int>(chart.size());
    music.SetCanGenerateNextNote(true);
    constexpr int rate = 8000, seconds = 60;
    music.musicPlayer->LoadSongAudio(music.currentSong,
                                     std::make_shared<AudioClip>(std::vector<std::int16_t>(rate * seconds), 1, rate));

    play.isLevelLoaded = true;
    play.tapAreaPositionY = play.tTapArea->position.y;
    play.tapArea2PositionY = play.tTapArea2->position.y;
    play.baseSpeed = GameConstants::DEFAULT_NOTE_SPEED;
    play.MeasureDistanceMoving();
    play.resetSpeed();
    play.ResetPools(true);
    return play;
}

void SmallPlay::Begin(bool isPause) {
    gameState = GameState::PREPARING;
    StartRoutine(CountdownToMusic(0, isPause));
}

BoxBase* SmallPlay::FindNote(float start) const {
    BoxBase* found = nullptr;
    notes.ForEach([&](BoxBase& note) {
        if (note.noteStartTime == start) found = &note;
    });
    return found;
}

void SmallPlay::OnBoxTriggerPrefectLine(BoxBase& note) {
    if (!note.isTriggerPerfect) crossings.push_back({note.noteStartTime, MusicTime()});
    note.OnTriggerPerfect();
}

BonusTextState SmallPlay::PlayBoxTouchedEffectText(BoxBase& note) {
    return hits.emplace_back(GameController::PlayBoxTouchedEffectText(note));
}
