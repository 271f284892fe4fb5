#include "modes/two/TwoBopsterGameController.h"

#include <algorithm>

#include "battle/events/EventHandler.h"
#include "battle/hud/TapAreaController.h"
#include "battle/hud/TextScoreBonusEffect.h"
#include "content/LevelController.h"
#include "engine/objects/Describe.h"
#include "engine/objects/Layers.h"
#include "engine/services/Haptics.h"
#include "modes/two/ChartSideStatistics.h"
#include "modes/two/TwoBopsterHealthBar.h"

namespace game {
namespace {

constexpr float slowness = 0.6f;  // notes have a shorter way than elsewhere, but are to be seen as early
constexpr float judgementY = 3;   // to both sides of the middle, on the usual screen

bool IsInUpperHalf(Vector2 point) { return point.y >= 0; }

// A layer holds for a single object.
void PutOnLayer(Object& object, int layer) {
    object.layer = layer;
    for (const auto& child : object.Children()) PutOnLayer(*child, layer);
}

}  // namespace

// --- Start

Shared<SongPlayRecord> TwoBopsterGameController::CreateMatchRecord(const Song& song, DifficultMode difficulty) const {
    const auto record = std::make_shared<TwoBopsterSongPlayRecord>();
    static_cast<SongPlayRecord&>(*record) = *GameController::CreateMatchRecord(song, difficulty);
    return record;
}

// What is said on a stage belongs to the story of one player.
void TwoBopsterGameController::StartIntroAnimations() {
    ClearMapAnimations();
    GameController::StartIntroAnimations();
}

void TwoBopsterGameController::FitStage(MapData& stage) { PutOnLayer(stage.object(), Layers::Index("Stage")); }

Routine TwoBopsterGameController::LoadCustomHealthBarRoutine(Ref<MapData>) { co_yield NextFrame{}; }

void TwoBopsterGameController::OnLevelLoaded() {
    ZRB::EventHandler::ins->ResetNoteEvents();
    const LevelController& level = *LevelController::ins;
    const ChartSideStatistics sides(*musicController->levelData, IsChartSwapped());
    const auto iconOf = [](const Ref<Character>& singer) { return singer ? singer->icon : nullptr; };
    match = std::make_shared<TwoPlayerMatch>();
    match->firstPlayer = {.shortName = level.isSelectPlayer1 ? "P1" : "P2",
                          .icon = iconOf(mapData->myPlayer),
                          .totalNoteUnits = sides.firstSideUnits,
                          .scoreRatio = sides.firstScoreRatio};
    match->secondPlayer = {.shortName = level.isSelectPlayer1 ? "P2" : "P1",
                           .icon = iconOf(mapData->opPlayer),
                           .totalNoteUnits = sides.secondSideUnits,
                           .scoreRatio = sides.secondScoreRatio};
    healthBar->LoadCustomCharacterHealthBar(mapData->myPlayer.Get(), mapData->opPlayer.Get());
    Bar().UpdateScoreRatioText(sides.firstScoreRatio, sides.secondScoreRatio);
    RefreshHealthBar();
}

// --- The halves

const std::vector<Ref<Object>>& TwoBopsterGameController::GetDefaultBoxPos(bool isUpper, int) const {
    return isUpper ? defaulBoxPos2 : defaulBoxPos;
}

void TwoBopsterGameController::LoadTapAreaPositionConfig() {
    tapAreaPositionY = CalculateTapAreaPositionY();
    tapArea2PositionY = -tapAreaPositionY;
}

void TwoBopsterGameController::OnTapAreaChanged() {
    for (const auto& row : {tapAreaController, tapAreaController2}) {
        if (row) row->MoveLayersTo(99, 98);
    }
}

void TwoBopsterGameController::OnScreenSizeChanged(float oldSize, float newSize) {
    const float growth = newSize / oldSize;
    bottom2Transform->position.y *= growth;
    spriteMask->object().scale *= growth;
    spriteMask->object().position *= growth;
    GameController::OnScreenSizeChanged(oldSize, newSize);
}

void TwoBopsterGameController::ScrollNotes() {
    GameController::ScrollNotes();
    boxsContainer2->position.y = -boxsContainer->position.y;
}

float TwoBopsterGameController::GetStartSpeed() const { return GameController::GetStartSpeed() * slowness; }

void TwoBopsterGameController::OnLateFrame() {
    GameController::OnLateFrame();
    for (const auto& view : stageViews) view->orthographicSize = mainCamera->orthographicSize * view->part.height;
}

PlayerPlayRecord& TwoBopsterGameController::PlayerOf(bool isUpper) const {
    return isUpper == LevelController::ins->isSelectPlayer1 ? match->secondPlayer : match->firstPlayer;
}
const Ref<Character>& TwoBopsterGameController::SingerOf(bool isUpper) const {
    return isUpper == LevelController::ins->isSelectPlayer1 ? mapData->opPlayer : mapData->myPlayer;
}

// --- Fingers: each plays in its own half

bool TwoBopsterGameController::IsPointOnBox(Vector2 point, const BoxBase& note, bool includeTouched) const {
    return note.isNoteDownToUp == IsInUpperHalf(point) && GameController::IsPointOnBox(point, note, includeTouched);
}
bool TwoBopsterGameController::IsPointNearBox(Vector2 point, const BoxBase& note, bool includeTouched) const {
    return note.isNoteDownToUp == IsInUpperHalf(point) && GameController::IsPointNearBox(point, note, includeTouched);
}

void TwoBopsterGameController::HandleEmptyTap(Vector2 point, std::span<const Ref<BoxBase>> touched) {
    const bool isUpper = IsInUpperHalf(point);
    const auto isOwn = [&](const Ref<BoxBase>& note) { return note && note->isNoteDownToUp == isUpper; };
    const int lane = GetLanePress(point.x);
    if (lane < 0 || std::ranges::any_of(touched, isOwn) || HasMissedNoteOnSide(isUpper)) return;
    MissPressButton(lane, isUpper);
}

// It counts by itself.
bool TwoBopsterGameController::HasMissedNoteOnSide(bool isUpper) const {
    bool found = false;
    notes.ForEach([&](const BoxBase& note) {
        found |= note.isNoteDownToUp == isUpper && !note.isTouched && note.IsBoxPassTouchArea();
    });
    return found;
}

// --- What they come to

void TwoBopsterGameController::TruePressButton(bool isOpponent) {
    GameController::TruePressButton(isOpponent);
    if (isOpponent) Haptics::Play(Haptic::MediumImpact);  // a person has pressed it, too
}

void TwoBopsterGameController::HandleTouchSuccessNote(BoxBase& note) {
    const bool isUpper = note.isNoteDownToUp;
    const BonusTextState judgement = note.boxState = GetTouchAccuracy(note);
    PlayerPlayRecord& player = PlayerOf(isUpper);
    player.AddHit(note.TotalTouchedNotes(), judgement);
    ShowJudgement(judgement, isUpper, player.combo);
    const float line = GetPerfectArea(isUpper)->WorldPosition().y;
    hitEffects.addTouchEffect(note, {note.object().WorldPosition().x, line, 0}, note.lane, note.touchEffPrefab);
    RefreshHealthBar();
}

// A long note is worth as much as the taps that would fit into it: else who has more of them could never win.
void TwoBopsterGameController::HandleHoldEnd(BoxBase& note) {
    PlayerOf(note.isNoteDownToUp).AddHold(note.TotalTouchedNotes(), note.boxState);
    RefreshHealthBar();
}

void TwoBopsterGameController::ShowJudgement(BonusTextState judgement, bool isUpper, int playerCombo) {
    auto* text = hitEffects.TakeScoreText();
    if (!text) return;
    const float side = isUpper ? 1 : -1;
    text->object().SetWorldPosition({0, side * judgementY * screenScale, 0});
    text->object().scale = {-side, -side, 1};  // turned towards the player
    text->PlayEffectByState(judgement, std::to_string(playerCombo), "", ++hitEffects.textEffectOrder);
}

void TwoBopsterGameController::HandleMissNote(BoxBase& note) {
    musicController->musicPlayer->SetVolume(true, 0);
    CountMiss(note.lane, note.isNoteDownToUp);
}

void TwoBopsterGameController::MissPressButton(int lane, bool isUpper) {
    PlayTouchAnim(lane, isUpper);
    CountMiss(lane, isUpper);
}

void TwoBopsterGameController::CountMiss(int lane, bool isUpper) {
    PlayerOf(isUpper).AddMiss();
    if (const auto& singer = SingerOf(isUpper)) singer->MissNote(lane);
    RefreshHealthBar();
}

TwoBopsterHealthBar& TwoBopsterGameController::Bar() const { return *healthBar->object().Get<TwoBopsterHealthBar>(); }

// What others ask of a play, such as goals, they get of the lower player.
void TwoBopsterGameController::RefreshHealthBar() {
    Bar().UpdateBar(*match);
    const PlayerPlayRecord& lower = match->LowerPlayer();
    perfectCount = lower.perfectCount;
    goodCount = lower.goodCount;
    coolCount = lower.coolCount;
    badCount = lower.badCount;
    missCount = lower.missCount;
    combo = lower.combo;
    GameController::updateScore(lower.score);
}

void TwoBopsterGameController::updateScore(int) {}  // not the points of notes: they are counted in the match

// --- Whom the stage shows

// Turns to who sings next, as soon as there is time for it.
void TwoBopsterGameController::OnBoxTriggerPrefectLine(BoxBase& note) {
    if (note.isTriggerPerfect) return;
    const BoxBase* next = note.nextBox.Get();
    const bool isLastOfSinger =
        next && next->isOpponent != note.isOpponent && IsTimeToTurn() &&
        (next->noteStartTime - note.noteStartTime) * boxSpeed > GameConstants::TWO_PLAYER_MIN_FOCUS_CHANGE_DISTANCE;
    const auto turnTo = [&](bool isOpponent) {
        const auto& singers = isOpponent ? mapData->GetOpPlayer(note.noteTag) : mapData->GetMyPlayer(note.noteTag);
        mainCamera->TurnTo(singers.front().Get(), isOpponent);
    };
    if (!note.previousBox || isLastOfSinger) {
        turnTo(next ? next->isOpponent : note.isOpponent);
    } else if (mainCamera->isFocusOnOpponent != note.isOpponent && IsTimeToTurn()) {
        turnTo(note.isOpponent);
    }
    note.OnTriggerPerfect();
}

bool TwoBopsterGameController::IsTimeToTurn() const {
    return mainCamera->TimeSinceTurn() > GameConstants::TWO_PLAYER_MIN_FOCUS_CHANGE_TIME;
}

// --- The end

void TwoBopsterGameController::RecordFinishedGame() {
    countedPassedBoxCount = perfectCount + goodCount + coolCount + badCount + missCount;  // of the lower player
    GameController::RecordFinishedGame();
}

void TwoBopsterGameController::GoToWinResult() {
    DataTransaction::Instance().twoBopsterGamePlay = match;
    GameController::GoToWinResult();
}

DESCRIBE(TwoBopsterGameController,
         BASE(GameController) FIELDS(defaulBoxPos2, boxsContainer2, bottom2Transform, spriteMask, stageViews))

}  // namespace game
