#include "modes/food/FoodGameController.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/events/EventHandler.h"
#include "battle/hud/GameUI.h"
#include "battle/stage/InGameAnimationControl.h"
#include "content/ActiveBoosts.h"
#include "content/LevelController.h"
#include "core/routines/DelayedAction.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"
#include "media/AudioManager2.h"
#include "online/AdsManager.h"
#include "ui/SceneLoading.h"

namespace game {
namespace {

float Distance(Color a, Color b) { return std::hypot(a.r - b.r, a.g - b.g, a.b - b.b); }

void LetPlayAgain(const Ref<Object>& animation) { animation->GetOrAdd<InGameAnimationControl>().isPlayed = false; }

}  // namespace

// --- At the table

void FoodGameController::initGame(Shared<Song>) {
    LevelController& level = *LevelController::ins;
    level.SetGameMode(GameMode::Food);  // its songs are the menu
    level.currentScore = level.weekScore = level.numRevival = 0;
    level.weekScoreWeek = -1;
    level.isSwapCharacter = false;
    level.ResetCustomSong();  // those of a song in free play
    DataTransaction::Instance().totalDisk = 0;
    DataTransaction::Instance().eatenFood.clear();
    LoadConfig();
    FitScreen();
    health_ = ActiveBoosts::GetHealthMultiplier() * static_cast<float>(GameConstants::MAX_HEALTH) / 2;
    healthBar->SetMaxHealth(static_cast<float>(GameConstants::FOOD_MAX_HEALTH));
    healthBar->SetPlayerHealth(health_);

    onMissOrWrongTapBox.Add(*this, [this](const Ref<BoxBase>&) { cook->SetTrigger("Miss"); });

    for (const auto& dish : disks) AssignDish(*dish);
    SceneLoading::Instance().EndLoading();
    stageShow.Begin({videoPlayerEnter}, [this] { LetChoose(); });
}

// Without songs, the dish stays closed.
void FoodGameController::AssignDish(Disk& dish) {
    dish.song = PickSong();
    LevelController::ins->gameDifficultMode = static_cast<DifficultMode>(dishCounter++ % 3);
    dish.onClick = [this](Disk& tapped) { OnDiskClicked(tapped); };
}

Shared<Song> FoodGameController::PickSong() {
    const Shared<SongData>& menu = LevelController::ins->songData;
    if (songPool.empty() && menu) songPool = menu->listSongOffline();  // nobody waits for a dish
    if (songPool.empty()) return nullptr;
    const auto picked = songPool.begin() + Random::Range(0, static_cast<int>(songPool.size()));
    const Shared<Song> song = (*picked)->WorkingCopy();
    songPool.erase(picked);
    return song;
}

void FoodGameController::LetChoose() {
    canChoose_ = true;
    if (timeBar) timeBar->SetActive(false);  // until there is a song
    enoughButton->SetActive(DataTransaction::Instance().totalDisk > 0);
    ShowWhatToTap();
}

// Until the first dish is eaten.
void FoodGameController::ShowWhatToTap() const {
    hand->SetActive(canChoose_ && DataTransaction::Instance().totalDisk == 0);
    const auto served = std::ranges::find_if(disks, [](const auto& dish) { return dish->hasFood(); });
    const Ref<Disk>& next = served == disks.end() ? disks.front() : *served;
    hand->SetParent(&next->object(), false);
}

void FoodGameController::OnDiskClicked(Disk& dish) {
    if (!canChoose_ || !isPreparing()) return;
    if (dish.hasFood()) {
        StartRoutine(EatFood(dish));
    } else if (dish.canOpen() && dish.song) {
        OpenDish(dish);
    }
}

void FoodGameController::EndMeal() {
    if (canChoose_ && isPreparing()) GoToResultScreen(PlayResult::WIN);
}

// --- A dish is sung

// Once its stage is there: until then the player may give it up, and choose another one.
void FoodGameController::OpenDish(Disk& dish) {
    PrepareSong(dish.song, LevelController::ins->gameDifficultMode, [this, &dish](const Shared<WayOut>&) {
        ClearTableFor(dish);
        AdsManager::ShowThen(true, [self = Ref(this)] {
            if (self) self->StartRoutine(self->LoadMapRoutine(self->currentDisk->song));
        });
    });
}

void FoodGameController::ClearTableFor(Disk& dish) {
    LevelController& level = *LevelController::ins;
    level.currentSongId = IndexOfSong(level.listSong, dish.song->id, &Song::id);
    BeginSong(*dish.song);
    currentDisk = dish;
    canChoose_ = false;
    hand->SetActive(false);
    enoughButton->SetActive(false);
    dish.OpenAnim();
    dish.ComeTo(*servingPlace);
    for (const auto& other : disks) {
        if (other != &dish) other->GoAway();
    }
}

Routine FoodGameController::LoadMapRoutine(Shared<Song> song) {
    ClearAway();
    return GameController::LoadMapRoutine(song);
}

// What the last dish has left behind.
void FoodGameController::ClearAway() {
    health_ = healthBar->currentHealth;
    healthBar->onDie.RemoveAllOf(*this);
    if (const auto& events = ZRB::EventHandler::ins) {
        events->StopAllRoutines();  // they point to what is cleared
        events->noteEvents.clear();
    }
    if (mapData) mapData->object().DestroyNow();
    if (tTapArea) tTapArea->DestroyNow();
    std::erase_if(musicController->listTick, [](const auto& each) { return !each; });
    musicController->SetCanStartGame(false);
    boxSquarePrefab = boxSquarePrefabDefault;
    boxSquareLongPrefab = boxSquareLongPrefabDefault;
    isLevelLoaded = isGameStarted = isCountedIn = false;
}

// Only who sings comes to the table.
void FoodGameController::OnMapReady(MapData& stage) {
    ClearMapAnimations();
    stage.isAllowChangeCharacter = false;
    stage.enemyDamage = 0;
    stage.hpReduceWhenPressWrong = 1;
    stage.cameraWidth = -1;
    stage.object().SetActive(false);
    if (!stage.food) stage.food = GetFood(stage);
}

// Of the colour of the opponent, if that has one.
Shared<Food> FoodGameController::GetFood(const MapData& stage) const {
    if (!stage.opPlayer || !stage.opPlayer->isCustomHealthBarColor) {
        return listFoodDefault[static_cast<std::size_t>(Random::Range(0, static_cast<int>(listFoodDefault.size())))];
    }
    return *std::ranges::min_element(listFoodDefault, {}, [&](const Shared<Food>& food) {
        return Distance(food->color, stage.opPlayer->healthBarColor);
    });
}

// It may be one that the player has chosen.
Routine FoodGameController::LoadPlayerCharacterRoutine(Ref<MapData>) {
    mapData->myPlayer = defaultPlayer;
    mapData->isAllowChangeCharacter = true;
    co_yield GameController::LoadPlayerCharacterRoutine(nullptr);
    mapData->isAllowChangeCharacter = false;
}

// Falls on the plate, as large as a meal.
Routine FoodGameController::ApplyCustomOpponent(Ref<MapData>) {
    const Ref<Character>& singer = mapData->opPlayer;
    if (!singer) co_return;
    Object& object = singer->object();
    object.SetParent(defaultPlayer->object().Parent(), false);
    object.scale *= 0.5f;
    singer->SetPosition(servingPlace->WorldPosition());
    singer->SetSortingOrder(21);
    object.SetActive(true);
    const float y = std::exchange(object.position.y, object.position.y + 6);
    MoveY(object, y, 0.35f).Eased(Ease::In);
    co_yield NextFrame{};
}

void FoodGameController::ApplyDifficultyConfig(DifficultMode difficulty) {
    GameController::ApplyDifficultyConfig(difficulty);
    health.bfDamageReceivedRatio = 0;
    health.maxHealth = static_cast<float>(GameConstants::FOOD_MAX_HEALTH);
}

void FoodGameController::OnLevelLoaded() {
    mapData->listLoseAnimation = {videoPlayerEndGame};
    healthBar->SetMaxHealth(health.maxHealth);
    healthBar->SetPlayerHealth(health_);
    const int difficulty = static_cast<int>(LevelController::ins->gameDifficultMode);
    currentDisk->food = mapData->food = std::make_shared<Food>(*mapData->food);  // others are worth what they were
    currentDisk->food->health = difficulty + static_cast<int>(GetSpeedRate()) + GameConstants::FOOD_HEALTH_BASE;
}

void FoodGameController::GoToWinResult() {
    currentDisk->ShowFood();
    if (mapData->opPlayer) mapData->opPlayer->object().Destroy();
    tTapArea->SetActive(false);
    musicController->Dispose();
    musicController->SetCanStartGame(false);
    gameState = GameState::PREPARING;
    AssignDish(*currentDisk);
    currentDisk = nullptr;
    gameUI->UpdateScoreInfo();
    for (const auto& dish : disks) dish->ComeBack();
    constexpr float lastTaps = 1;  // seconds in which taps are still meant for notes
    StartRoutine(DelayedAction::Run(lastTaps, [this] { LetChoose(); }));
}

// --- It is eaten

Routine FoodGameController::EatFood(Ref<Disk> dish) {
    const Shared<Food> food = dish->food;
    canChoose_ = false;
    hand->SetActive(false);
    enoughButton->SetActive(false);
    ++DataTransaction::Instance().totalDisk;
    DataTransaction::Instance().eatenFood.push_back(food->foodImage);
    constexpr float mouthHeight = 0.55f;  // of the singer's picture, from above
    const Vector3 mouth = Lerp(defaultPlayer->GetTopPosition(), defaultPlayer->GetBottomPosition(), mouthHeight);
    co_yield MoveInWorld(dish->sprFood->object(), mouth, 0.5f);

    dish->Close();
    healthBar->SetPlayerHealth(healthBar->currentHealth + static_cast<float>(food->health));
    AudioManager2::Instance().PauseBGM();
    defaultPlayer->object().SetActive(false);
    eatenFood->sprite = food->foodImage;
    cook->SetTrigger("Cheer");
    LetPlayAgain(videoPlayerEat);
    co_yield stageShow.Show(videoPlayerEat);
    defaultPlayer->object().SetActive(true);
    AudioManager2::Instance().PlayBGM();
    LetChoose();
}

// --- Pauses and ends

void FoodGameController::OnFrame() {
    if (!isLevelLoaded && mainCamera->HasNewShape()) FitScreen();  // nothing is sung yet
    GameController::OnFrame();
}

void FoodGameController::PauseGame() {
    GameController::PauseGame();
    if (!currentDisk) pausedSong->text = Translated("Song Kitchen");
}

void FoodGameController::ResumeGame() {
    if (currentDisk) return GameController::ResumeGame();
    gameState = GameState::PREPARING;
    if (timeBar) timeBar->SetActive(false);  // the end of a pause shows all bars
    stageFreeze.End();
    AdsManager::ins->hideBannerView(false);
}

void FoodGameController::Revival(bool half) {
    LetPlayAgain(videoPlayerEndGame);
    GameController::Revival(half);
}

float FoodGameController::GetRevivalHealth(bool half) const {
    const auto whole = static_cast<float>(GameConstants::MAX_HEALTH);
    return half ? whole / 2 : whole;
}

void FoodGameController::ShowGameOver() {
    if (!IsLeaving()) CheckAndShowRevivalPopup();
}

// Nobody loses a meal.
void FoodGameController::GoToResultScreen(PlayResult) { GameController::GoToResultScreen(PlayResult::WIN); }

DESCRIBE(FoodGameController,
         BASE(GameController) FIELDS(disks, servingPlace, defaultPlayer, cook, eatenFood, listFoodDefault,
                                     videoPlayerEnter, videoPlayerEat, videoPlayerEndGame, enoughButton, pausedSong,
                                     hand, boxSquarePrefabDefault, boxSquareLongPrefabDefault) HANDLERS(EndMeal))

}  // namespace game
