#include <algorithm>
#include <cmath>

#include "battle/GameController.h"
#include "battle/events/DataEventHandler.h"
#include "battle/events/TimeMusicTrigger.h"
#include "battle/rules/NoteTiming.h"
#include "content/ActiveBoosts.h"
#include "content/LevelController.h"
#include "core/routines/DelayedAction.h"
#include "engine/time/Time.h"
#include "engine/tween/Tweens.h"

namespace game {

// --- Every frame

void GameController::MoveNotes() {
    FollowMusic();
    notes.SpawnDue();
    ScrollNotes();
}

void GameController::FollowMusic() {
    scrollTime = NoteTiming::TimeAtStart(musicController->GetCurrentTimePlay(), preRollRemaining, timeMoving);
}

void GameController::ScrollNotes() { boxsContainer->position.y = (isNoteDownToUp ? 1 : -1) * scrollTime * boxSpeed; }

void GameController::RepositionNotes() {
    FollowMusic();
    ScrollNotes();
    notes.PlaceAll();
}

void GameController::MeasureDistanceMoving() {
    const float line = GetPerfectArea(isNoteDownToUp)->WorldPosition().y;
    distanceMoving = std::abs(GetDefaultBoxPos(isNoteDownToUp, 0)[0]->position.y - line);
}

float GameController::GetNoteTimeOffset() const {
    return NoteTiming::Delay(noteTimeDelay + (mapData ? mapData->DataOffsetTime() : 0));
}

const std::vector<Ref<Object>>& GameController::GetDefaultBoxPos(bool, int) const { return defaulBoxPos; }
const Object& GameController::GetBottom(bool) const { return *bottom1Transform; }
Object* GameController::GetBoxsContainer(bool) const { return boxsContainer.Get(); }
Object* GameController::GetPerfectArea(bool isNoteDownToUp) const {
    return (isNoteDownToUp && tTapArea2 ? tTapArea2 : tTapArea).Get();
}

bool GameController::IsChartSwapped() const { return LevelController::ins->isSwapCharacter != isDataSwap; }

// --- Pools

void GameController::FillNotePools() { notes.FillPools(); }

void GameController::ResetPools(bool isHard) {
    ReturnNotes();
    if (isHard) notes.DestroyAll();
    scrollTime = 0;
    boxsContainer->position = {};
}

void GameController::ReturnNotes() {
    notes.ReturnAll();
    touches.Forget();
}

// Where stages may not interfere with the health, they leave the screen alone, too.
bool GameController::HasRest(float seconds) const {
    constexpr int opponent = 1, player = 2;
    if (LevelController::ins->IsIgnoreHealthChangeFromTool() || HasPlayerNoteOnScreen()) return false;
    const BoxBaseData* next = musicController->GetNoteByTime(scrollTime, IsChartSwapped() ? opponent : player);
    return !next || next->start_time - scrollTime >= seconds;
}

// --- Jumps in the song

void GameController::SkipTime(float seconds) {
    ResumeTutorial();  // the note that all waited for goes
    const float time = musicController->GetCurrentTimePlay() + seconds;
    musicController->SetTimePlayMusic(time);
    ReturnNotes();
    musicController->SkipNoteToTime(time);
    RepositionNotes();
    ReplayStage(time);
}

void GameController::DebugSkipTimeStatic(float seconds) {
    if (THIS) THIS->SkipTime(seconds);
}

void GameController::SeekToTime(float time) {
    ResumeTutorial();
    musicController->SetTimePlayMusic(time);
    musicController->SetCanGenerateNextNote(true);
    ReturnNotes();
    musicController->DebugSeekNoteToTime(time);
    RepositionNotes();
    for (TimeMusicTrigger* trigger : Scenes::FindAll<TimeMusicTrigger>()) trigger->DebugCheckAndTrigger(0);
    ReplayStage(time);
}

// What has happened on the stage by then, in its order.
void GameController::ReplayStage(float time) const {
    const std::vector<TimeMusicTrigger*> triggers = Scenes::FindAll<TimeMusicTrigger>();
    constexpr float step = 1.0f / 60;  // not that of the last frame, which may be too short to get anywhere
    for (float past = 0; past < time; past += step) {
        for (TimeMusicTrigger* trigger : triggers) trigger->CheckAndTrigger(past);
        if (DataEventHandler::ins) DataEventHandler::ins->TriggerEvent(past);
    }
}

// --- Speed

float GameController::GetStartSpeed() const {
    const Song& song = *musicController->currentSong;
    const float factors[] = {song.speedMultipleEasy, song.speedMultiple, song.speedMultipleHard,
                             song.speedMultipleHell};
    const float ofSong = (baseSpeed + musicController->levelData->offsetSpeed) *
                         factors[static_cast<int>(LevelController::ins->gameDifficultMode)];
    const float atLeast = mapData->mapDataConfigV2.GetCurrentConfig().minSpeed * baseSpeed;
    const float speed = std::max(ofSong, atLeast);
    return (speed > 0 ? speed : baseSpeed) * ActiveBoosts::GetSpeedMultiplier();
}

void GameController::resetSpeed() { ChangeSpeed(GetStartSpeed()); }

void GameController::ChangeSpeed(float speed) {
    if (speed <= 0) return;
    boxSpeed = speed;
    timeMoving = distanceMoving / speed;
    RepositionNotes();
}

void GameController::AddScrollSpeed(float delta, float seconds) {
    StartRoutine(OnceLoaded([=, this] { ChangeSpeedOver(boxSpeed + delta, seconds); }));
}
void GameController::ChangeScrollSpeed(float factor, float seconds) {
    StartRoutine(OnceLoaded([=, this] { ChangeSpeedOver(GetStartSpeed() * factor, seconds); }));
}

// A stage may ask for a speed in its intro, while the song is still being loaded.
Routine GameController::OnceLoaded(Action change) {
    if (!isLevelLoaded) co_yield Until([this] { return isLevelLoaded; });
    change();
}

void GameController::ChangeSpeedOver(float speed, float seconds) {
    constexpr const char* id = "ScrollSpeed";
    Tweens::Kill(id);
    Tween(*this, boxSpeed, speed, std::max(seconds, 0.0f), [this](float now) { ChangeSpeed(now); })
        .Eased(Ease::Linear)
        .Id(id);
}

bool GameController::changeGameSpeed(float speed) {
    if (speed <= 0 || speed == gameSpeed) return false;
    gameSpeed = speed;
    Time::SetScale(speed);
    musicController->musicPlayer->ChangePlaybackSpeed(speed);
    return true;
}

void GameController::StartSlowMotion() { Time::SetScale(0.5f); }
void GameController::FinishSlowMotion() { ResetTimeScale(); }
void GameController::ResetTimeScale() { Time::SetScale(gameSpeed); }

void GameController::SetSlowMotionInTime(int seconds) {
    StartSlowMotion();
    StartRoutine(DelayedAction::Run(static_cast<float>(seconds), [this] { ResetTimeScale(); }));
}

// --- On the line

void GameController::OnBoxTriggerPrefectLine(BoxBase& note) {
    if (note.isTriggerPerfect) return;
    const bool hasLeftOut = !note.isTouched && note.previousBox && !note.previousBox->isTouched;
    if (hasLeftOut) musicController->musicPlayer->SetVolume(true, 0);
    mainCamera->CheckFocusCharacterChange(note);
    note.OnTriggerPerfect();
}

bool GameController::isTriggerPerfect(BoxBase& note) {
    if (note.DistanceToLine() > 0) return false;
    OnBoxTriggerPrefectLine(note);
    return true;
}

}  // namespace game
