#include "modes/singertest/CharacterTestSimulatorGameController.h"

#include "battle/music/PianoSoundController.h"
#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "engine/base/Log.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"

namespace game {

void CharacterTestSimulatorGameController::OnStart() {
    LevelController& level = *LevelController::ins;
    level.isSwapCharacter = false;
    level.gameDifficultMode = DifficultMode::normal;  // tunes have only one chart
    currentCharacter = CharacterConfig::Chosen();
    WaitingController::OnStart();
}

Routine CharacterTestSimulatorGameController::LoadPlayerCharacterRoutine(Ref<MapData>) {
    const Ref<Character>& place = mapData->myPlayer;
    const auto model = Resources::Load<Template>("chars_test_sim/" + currentCharacter.characterID);
    if (const auto singer = model ? model->Root().Get<Character>() : nullptr) {
        Character& copy = Instantiate(*singer);
        mapData->ChangeCharacterInfo(*place, copy, CharacterType::Boyfriend);
        copy.object().DestroyNow();
    } else {
        Log::Error("There is no singer chars_test_sim/{0}", currentCharacter.characterID);
    }
    place->object().SetActive(true);
    co_return;
}

// Each singer has either a whole voice, or a tone for each lane.
void CharacterTestSimulatorGameController::OnLevelLoaded() {
    auto& piano = PianoSoundController::Instance();
    LevelData& tune = *musicController->levelData;
    piano.Init();
    piano.minLength = tune.TimePerBeat();
    if (mapData->myPlayer->HasVoiceData()) {
        tune.CaculateMidi();
        for (std::size_t i = 0; i < tune.boxes.size(); ++i) {  // the arrows still follow the melody
            tune.boxes[i].note_id = tune.boxesOriginal[i].note_id;
        }
        mapData->myPlayer->InitSoundFont(tune, true);
    }
    piano.customInstruments = currentCharacter.voices;
    piano.SetInstOffsets(currentCharacter.GetInstOffsets(songID));
}

void CharacterTestSimulatorGameController::TouchNoteOnLine(BoxBase& note, int finger, Vector2 point) {
    const int lane = GetLanePress(point.x), way = lane - note.lane;
    const int written = note.midi;
    note.midi = note.boxBaseData.midi = written + way * GameConstants::CHARACTER_TEST_LANE_PITCH_STEP;
    WaitingController::TouchNoteOnLine(note, finger, point);
    if (!note.isTouched) note.midi = note.boxBaseData.midi = written;
    Shine(lane);
}

void CharacterTestSimulatorGameController::OnTouchedBox(BoxBase& note) {
    WaitingController::OnTouchedBox(note);
    if (note.isOpponent) return;
    PianoSoundController::Instance().PlaySound(note.boxBaseData, mapData->myPlayer.Get(), note.lane);
}

void CharacterTestSimulatorGameController::HandleEmptyTap(Vector2 point, std::span<const Ref<BoxBase>> touched) {
    if (!touched.empty()) return;
    constexpr int tones[] = {67, 69, 72, 74};  // fit together in any order
    const int lane = GetLanePress(point.x);
    BoxBaseData tone;
    tone.midi = tones[lane];
    mapData->myPlayer->Sing(lane);
    PlayTouchAnim(lane, false);
    Shine(lane);
    PianoSoundController::Instance().PlaySound(tone, mapData->myPlayer.Get(), lane);
}

void CharacterTestSimulatorGameController::Shine(int lane) {
    if (!SettingController::isFlashLightEnable()) return;
    const Ref<SpriteRenderer>& light = lights[static_cast<std::size_t>(lane)];
    Tweens::Kill(*light);
    light->color.a = 0.7f;
    Fade(light, 0, 0.4f).Id(*light);
}

void CharacterTestSimulatorGameController::MissNote(int, int, const std::string&) {
    combo = 0;
    PauseTutorial();
}

void CharacterTestSimulatorGameController::PauseGame() {
    WaitingController::PauseGame();
    PianoSoundController::Instance().StopSound();
}

// Every singer has its own best scores.
void CharacterTestSimulatorGameController::KeepWin() {
    PlayerSaveData::SetHighScore(GameMode::CharacterTest, currentCharacter.ScoreKey(songID), score);
    WaitingController::KeepWin();
}

void CharacterTestSimulatorGameController::NextLevel() { GoToHome(); }

void CharacterTestSimulatorGameController::OnDestroy() {
    PianoSoundController::Instance().StopSound();
    WaitingController::OnDestroy();
}

DESCRIBE(CharacterTestSimulatorGameController, BASE(WaitingController) FIELDS(bars, lights))

}  // namespace game
