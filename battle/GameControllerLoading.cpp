#include <utility>

#include "battle/GameController.h"
#include "battle/hud/GameUI.h"
#include "battle/hud/HudBars.h"
#include "battle/hud/TextScoreBonusEffect.h"
#include "battle/stage/AllModLoader.h"
#include "battle/stage/StageLoading.h"
#include "battle/stage/StageVideos.h"
#include "content/LevelController.h"
#include "content/characters/SelectedCharacterResource.h"
#include "content/cosmetics/SelectedCosmetics.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/PlayerSaveData.h"
#include "content/profile/ServiceRegistry.h"
#include "core/GameConstants.h"
#include "core/analytics/GameEventTrackers.h"
#include "engine/draw/Picture.h"
#include "ui/CommonPopup.h"
#include "ui/SceneLoading.h"

namespace game {
namespace {

IPlayerDataStore& Choices() { return ServiceRegistry::Instance().UserDataStorage(); }

// Runs a load to its end. What it brings is in `loaded` then.
Routine Load(Routine load, LoadedObjectResult& loaded) {
    return IObjectSource::Report(std::move(load), [&loaded](const LoadedObjectResult& result) { loaded = result; }, {});
}

}  // namespace

// The intro begins as soon as the stage is there, and the rest comes up behind it. The play waits for both.
Routine GameController::LoadMapRoutine(Shared<Song> song) {
    StageLoading stage(*this);
    if (background) co_yield stage.Load(song);  // else it stands in the scene
    if (stage.intro) startAnimations = {stage.intro};
    if (!mapData) co_return OnMapNotFound(*song);
    OnMapReady(*mapData);
    StageLoading::LogTime("mapdata");
    co_yield stage.UseChosenStage();
    isNewOpponent = IsNewOpponentChosen();
    const Ref<AllModLoader> stages = mapData->allModLoader;
    if (stages && stages->object().IsActiveInHierarchy()) {  // else the mode hides the stage, and needs no others
        co_yield Until([stages] { return !stages || stages->isLoadMapDone; });
        if (stages) stages->SetCurrentMap();
    }
    hitEffects.FollowStage();
    co_yield Picture::UntilWhole();
    ShowStage();

    const Shared<Song> played = song->WorkingCopy();
    co_yield stage.UseChosenSong(played);
    co_yield LoadPlayerCharacterRoutine(stage.ofSong);
    co_yield LoadGirlfriendRoutine(stage.ofSong);
    co_yield ApplyCustomOpponent(stage.ofSong);
    StageLoading::LogTime("character");
    stage.AddEvents();  // a song that begins in the middle replays them as soon as it is loaded
    PrepareMusic(played);
    stage.Finish();
    ApplyCharacterSwap(*song);

    co_yield ApplyNoteSkin();
    co_yield LoadCustomTouchEffectRoutine();
    musicController->AddTick(*mapData);
    co_yield LoadCustomHealthBarRoutine(mapData);
    co_yield ApplyCustomComboText(mapData);
    FinishLevel();
}

// --- The stage

void GameController::OnMapNotFound(const Song& song) {
    if (CommonPopup::ins) {
        SceneLoading::Instance().EndLoading();
        DownloadSongFailPopup(song);
    } else {
        GoToHome();
    }
    GameEventTrackers::Instance().customGameEvent.OnCustomEvent("DownloadSongFail:" + song.id);
    Log::Error("Map is not found from downloaded asset {0}", song.id);
}

void GameController::ShowStage() {
    mainCamera->UseStage(*mapData);
    for (const auto& singer : {mapData->myPlayer, mapData->opPlayer, mapData->girlFriendPlayer}) {
        if (singer) singer->object().SetActive(false);  // until it is clear who sings
    }
    // What is used of these gets its place in the play later; the player may have chosen others.
    for (const auto& part :
         {mapData->tapArea, mapData->perfectArea, mapData->healthBarCustom, mapData->timeBarCustom}) {
        if (part && part->Parent()) part->SetActive(false);
    }
    FitStage(*mapData);
    SceneLoading::Instance().EndLoading();
    StartIntroAnimations();
}

// --- The song

void GameController::PrepareMusic(const Shared<Song>& played) {
    musicController->Init(played, *this);
    musicController->LoadMusic(played);
    PrepareChartSorting(*musicController->levelData);
    mainCamera->idleFocusDelay = GameConstants::COUNTDOWN_BEATS * 60.0f / static_cast<float>(musicController->bpm);
}

void GameController::PrepareChartSorting(LevelData& chart) {
    chart.CalculateOffsetSortingOrderForEachNote(GetStartSpeed());
}

// --- The singers

// Not the one who stands there anyway.
bool GameController::IsNewOpponentChosen() const {
    if (!Choices().IsCustomOpponentInUse() || !mapData->isAllowChangeCharacter || !mapData->opPlayer) return false;
    const auto icon = SelectedCharacterResource::Instance().Opponent()->resource->Icon();
    return icon && icon != mapData->opPlayer->icon;
}

Routine GameController::LoadPlayerCharacterRoutine(Ref<MapData> songStage) {
    return LoadSinger(mapData->myPlayer, songStage ? songStage->myPlayer : nullptr, CharacterType::Boyfriend,
                      Choices().IsCustomCharacterInUse() ? SelectedCharacterResource::Instance().Boyfriend() : nullptr);
}

Routine GameController::LoadGirlfriendRoutine(Ref<MapData> songStage) {
    return LoadSinger(
        mapData->girlFriendPlayer, songStage ? songStage->girlFriendPlayer : nullptr, CharacterType::Girlfriend,
        Choices().IsCustomGirlfriendInUse() ? SelectedCharacterResource::Instance().Girlfriend() : nullptr);
}

Routine GameController::ApplyCustomOpponent(Ref<MapData> songStage) {
    co_yield LoadSinger(mapData->opPlayer, songStage ? songStage->opPlayer : nullptr, CharacterType::Opponent,
                        Choices().IsCustomOpponentInUse() ? SelectedCharacterResource::Instance().Opponent() : nullptr);
    const bool isChosen = mapData->opPlayer && mapData->opPlayer->characterResource;
    if (isChosen) Choices().ClearInUseOpponent();  // for one play
}

// Puts the chosen singer, or else that of the song's own stage, into a place of the stage.
Routine GameController::LoadSinger(Ref<Character> place, Ref<Character> ofSong, CharacterType role,
                                   Shared<SelectedCharacter> chosen) {
    if (!place) co_return;
    const bool isReplaceable = MapData::IsValidCharacterFormat(*place);
    const auto replaceBy = [&](Character& singer) {
        mapData->ChangeCharacterInfo(*place, singer, role);
        singer.object().DestroyNow();
    };
    if (isReplaceable && chosen && mapData->isAllowChangeCharacter) {
        LoadedObjectResult loaded;
        co_yield Load(chosen->LoadModel(*this), loaded);
        const auto model = loaded.Get<Character>();
        if (model && MapData::IsValidCharacterFormat(*model)) {
            Character& singer = Instantiate(*model);
            singer.characterResource = chosen;
            replaceBy(singer);
        }
    } else if (isReplaceable && ofSong && MapData::IsValidCharacterFormat(*ofSong)) {
        replaceBy(*ofSong);
    }
    place->object().SetActive(true);
}

void GameController::ApplyCharacterSwap(const Song&) {
    if (LevelController::ins->isSwapCharacter) mapData->SwapCharacter();
}

// --- Notes

Routine GameController::ApplyNoteSkin() {
    const std::string skin = Choices().GetInUseNoteId();
    const bool isChosen = !skin.empty() && skin != Choices().DEFAULT_NOTE;
    LoadedObjectResult loaded;
    if (isChosen) co_yield Load(SelectedNoteResource::Instance().GetInUseNote(), loaded);
    auto theme = loaded.Get<NoteThemeData>();
    if (theme && !theme->IsWhole()) theme = nullptr;
    if (isChosen) notes.color = PlayerSaveData::GetNoteColor(skin);
    if (isChosen && !theme) {
        Log::Error(
            "Character selection khong ton tai trong Resources/notes. Kiem tra lai id cua nhan vat trong "
            "CharacterSelectCell.cs->characterModel");
    }
    const Shared<Template>& shortNote = theme ? theme->shortNote : mapData->shortNote;
    const Shared<Template>& longNote = theme ? theme->longNote : mapData->longNote;
    if (shortNote) boxSquarePrefab = shortNote;
    if (longNote) boxSquareLongPrefab = longNote;
    SetUpTapAreas(theme);
}

// --- What else the player has chosen

Routine GameController::LoadCustomTouchEffectRoutine() {
    LoadedObjectResult chosen;
    co_yield Load(SelectedTouchEffectResource::Instance().GetCustomTouchEffect(), chosen);
    if (chosen.Object) notes.touchEffect = mapData->tapEffect = std::dynamic_pointer_cast<Template>(chosen.Object);
}

Routine GameController::ApplyCustomComboText(Ref<MapData> stage) {
    LoadedObjectResult chosen;
    co_yield Load(SelectedComboTextResource::Instance().GetCustomComboText(), chosen);
    auto text = chosen.Get<TextScoreBonusEffect>();
    if (!text) co_return;
    hitEffects.chosenComboText = chosen.Object;
    stage->textScoreBonusEffect = text;
}

Routine GameController::LoadCustomHealthBarRoutine(Ref<MapData> stage) {
    LoadedObjectResult chosen;
    co_yield Load(SelectedHealthBarResource::Instance().GetCustomHealthBar(), chosen);
    if (auto bar = chosen.Get<HealthBar>()) stage->healthBarCustom = bar->object();
    if (stage->healthBarCustom) ReplaceHealthBar(*this, *stage->healthBarCustom);
}

void GameController::ApplyCustomTimeBar() { ReplaceTimeBar(*this); }

// --- The rest needs no more time.

void GameController::FinishLevel() {
    for (const auto& icon : {healthBar->myIcon, healthBar->opIcon}) {
        if (icon) musicController->Add(&icon->object());
    }
    healthBar->onDie.Add(*this, &GameController::PreGameOver);
    ApplyCustomTimeBar();
    StartRoutine(PreloadVideosOf(*mapData));

    SetUpCameraAndLayout();
    MeasureDistanceMoving();
    resetSpeed();
    hitEffects.FillTexts();
    FillNotePools();
    StageLoading::LogTime("all level");

    LevelController& level = *LevelController::ins;
    level.mapPreload = nullptr;
    level.mapPreloadId.clear();
    ApplyDifficultyConfig(level.gameDifficultMode);
    healthBar->Reset(*mapData);
    gameUI->UpdateScoreInfo();
    FitStage(*mapData);  // singers have come since
    OnLevelLoaded();
    PlaceLostAnimation();
    isLevelLoaded = true;
}

// It doesn't move with the stage.
void GameController::PlaceLostAnimation() {
    if (mapData->animCustomGameOver && background) {
        mapData->animCustomGameOver->object().SetParent(background->Parent());
    }
}

// --- Another stage in the same song

void GameController::TakeOver(MapData& next) {
    MapData& stage = *mapData;
    const bool isSwapped = isLevelLoaded && LevelController::ins->isSwapCharacter;  // else that comes with the singers
    if (isSwapped) next.SwapCharacter();
    const auto mine = isSwapped ? CharacterType::Opponent : CharacterType::Boyfriend;
    const auto others = isSwapped ? CharacterType::Boyfriend : CharacterType::Opponent;
    if (next.myPlayer) ChangeSinger(stage.myPlayer, next.myPlayer, mine);
    if (next.opPlayer) ChangeSinger(stage.opPlayer, next.opPlayer, others);
    ChangeSinger(stage.girlFriendPlayer, next.girlFriendPlayer, CharacterType::Girlfriend);
    stage.currentMyPlayer = stage.currentOpPlayer = stage.currentGirlFriendPlayer = nullptr;
    if (!notes.touchEffect) stage.tapEffect = next.tapEffect;
    stage.animCustomGameOver = next.animCustomGameOver;
    const bool hasNewTexts = next.textScoreBonusEffect && !hitEffects.chosenComboText;
    if (hasNewTexts) stage.textScoreBonusEffect = next.textScoreBonusEffect;
    if (!isLevelLoaded) return;  // the rest is still to be made

    FitStage(next);
    PlaceLostAnimation();
    healthBar->UpdateBar(false);
    if (hasNewTexts) hitEffects.ChangeTexts();
}

// One whom the player has chosen, or who came with the song to another stage, goes on at the place of the next.
void GameController::ChangeSinger(Ref<Character>& place, const Ref<Character>& next, CharacterType side) {
    const Ref<Character> last = std::exchange(place, next);
    if (mainCamera->focusedCharacter == last) mainCamera->focusedCharacter = next;
    const bool goesOn = isLevelLoaded && last && next && (isUseCustomMap || last->characterResource);
    if (!goesOn || !MapData::IsValidCharacterFormat(*last) || !MapData::IsValidCharacterFormat(*next)) return;
    mapData->ChangeCharacterInfo(*next, *last, side);
    last->object().DestroyNow();
}

}  // namespace game
