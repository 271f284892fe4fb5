#include <algorithm>
#include <cmath>

#include "battle/GameController.h"
#include "battle/effects/TouchEffect.h"
#include "battle/events/DataEventHandler.h"
#include "battle/events/TimeMusicTrigger.h"
#include "battle/hud/TextScoreBonusEffect.h"
#include "battle/rules/NoteTiming.h"
#include "content/ActiveBoosts.h"
#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "core/routines/DelayedAction.h"
#include "core/settings/SettingController.h"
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
Object* GameController::GetBoxsContainer(bool) const { return boxsContainer.Get(); }
Object* GameController::GetPerfectArea(bool isNoteDownToUp) const {
    return (isNoteDownToUp && tTapArea2 ? tTapArea2 : tTapArea).Get();
}

// --- Pools

void GameController::FillPools() {
    FillScoreTexts();
    FillNotePools();
}

void GameController::FillScoreTexts() {
    FillPool(textTouchEffPool, mapData->textScoreBonusEffect->object(), object(), "", MusicController::NoteLength::Any,
             1);
}

void GameController::FillPool(ObjectCache& pool, Object& model, Object& parent, std::string_view tag,
                              MusicController::NoteLength length, float seconds) {
    StartRoutine(pool.PreCachedCor(model, parent, musicController->GetMaxNoteByTag(tag, length, seconds)));
}

void GameController::FillNotePools() {
    using enum MusicController::NoteLength;
    const auto fillSplashes = [&](const Shared<Template>& effect, std::string_view tag) {
        const auto splash = effect ? effect->Root().Get<TouchEffect>() : nullptr;
        if (!splash || !SettingController::IsShowNoteSplash()) return;
        FillPool(touchEffectPoolHash[splash->id], effect->Root(), object(), tag, Any, splash->time);
    };
    // Until they are out with their whole length; that of the song's long ones comes on top.
    const float way =
        std::abs(defaulBoxPos[0]->position.y - bottom1Transform->position.y) + DEFAULT_BOX_SIZE_OF_NOTE_SINGLE;
    const auto fillNotes = [&](const Shared<Template>& note, const std::string& tag, bool isLong) {
        if (!note) return;
        FillPool(notes.PoolOf(tag, isLong), note->Root(), *boxsContainer, tag, isLong ? Long : Short, way / boxSpeed);
        if (!tag.empty()) fillSplashes(note->Root().Get<BoxBase>()->touchEffPrefab, tag);
    };

    fillSplashes(mapData->tapEffect ? mapData->tapEffect : touchEffectPrefab, "");
    fillNotes(boxSquarePrefab, "", false);
    fillNotes(boxSquareLongPrefab, "", true);
    if (!mapData->noteMappingData) return;
    const std::vector<NoteMappingPrefab>& looks = mapData->noteMappingData->listNotePrefab;
    for (auto look = looks.begin(); look != looks.end(); ++look) {
        const bool isFirstOfTag = std::ranges::find(looks, look->tag, &NoteMappingPrefab::tag) == look;
        if (!isFirstOfTag || look->tag.empty()) continue;
        fillNotes(look->prefab, look->tag, false);
        if (!look->isShortNoteOnly) fillNotes(look->prefabLong, look->tag, true);
    }
}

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
    const LevelController& level = *LevelController::ins;
    if (level.IsIgnoreHealthChangeFromTool() || HasPlayerNoteOnScreen()) return false;
    const int side = level.isSwapCharacter == isDataSwap ? player : opponent;
    const BoxBaseData* next = musicController->GetNoteByTime(scrollTime, side);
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

// --- Where notes are

float GameController::DistanceTo(const Object& line, const BoxBase& note) const {
    const float above = note.object().WorldPosition().y - line.WorldPosition().y;
    return (note.isNoteDownToUp ? -above : above) + touches.Delay() * boxSpeed;
}

float GameController::DistanceToLine(const BoxBase& note) const {
    return DistanceTo(*GetPerfectArea(note.isNoteDownToUp), note);
}

void GameController::OnBoxTriggerPrefectLine(BoxBase& note) {
    if (note.isTriggerPerfect) return;
    const bool hasLeftOut = !note.isTouched && note.previousBox && !note.previousBox->isTouched;
    if (hasLeftOut) musicController->musicPlayer->SetVolume(true, 0);
    mainCamera->CheckFocusCharacterChange(note);
    note.OnTriggerPerfect();
}

bool GameController::isTriggerPerfect(BoxBase& note) {
    if (DistanceToLine(note) > 0) return false;
    OnBoxTriggerPrefectLine(note);
    return true;
}

bool GameController::IsBoxPassTouchArea(const BoxBase& note) const {
    return NoteTiming::IsMissed(DistanceToLine(note), note.sizeY, GetJudgeUnit());
}
const Object& GameController::GetBottom(bool) const { return *bottom1Transform; }
bool GameController::isTriggerExitBottom1(const BoxBase& note) const {
    return DistanceTo(GetBottom(note.isNoteDownToUp), note) + note.sizeY <= 0;
}
bool GameController::isTriggerEnterTop(const BoxBase& note) const { return DistanceTo(*topTransform, note) <= 0; }
bool GameController::isTriggerEnterBottom1(const BoxBase& note) const {
    return DistanceTo(GetBottom(note.isNoteDownToUp), note) <= 0;
}
bool GameController::IsBoxTouchLine(const BoxBase& note) const {
    return std::abs(DistanceToLine(note)) <= GameConstants::NOTE_TOUCH_RANGE;
}
bool GameController::IsBoxOverLine(const BoxBase& note, float distance) const {
    return DistanceToLine(note) <= -distance;
}

}  // namespace game
