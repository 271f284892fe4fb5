#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/GameController.h"
#include "battle/events/DataEventHandler.h"
#include "battle/events/EventHandler.h"
#include "battle/events/TimeMusicTrigger.h"
#include "battle/hud/GameUI.h"
#include "battle/hud/MusicTimeBar.h"
#include "battle/hud/TapAreaController.h"
#include "battle/hud/TextScoreBonusEffect.h"
#include "battle/stage/AllModLoader.h"
#include "battle/stage/StageVideos.h"
#include "battle/stage/TestMap.h"
#include "content/LevelController.h"
#include "content/characters/SelectedCharacterResource.h"
#include "content/cosmetics/SelectedCosmetics.h"
#include "content/delivery/AssetDeliveryDownload.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/PlayerSaveData.h"
#include "content/profile/ServiceRegistry.h"
#include "core/DevLog.h"
#include "core/GameConstants.h"
#include "core/analytics/GameEventTrackers.h"
#include "engine/animation/Figure.h"
#include "engine/draw/Picture.h"
#include "engine/time/Time.h"
#include "ui/CommonPopup.h"
#include "ui/SceneLoading.h"
#include "ui/ShowAnimation.h"
#include "ui/ToastManager.h"

namespace game {
namespace {

IPlayerDataStore& Choices() { return ServiceRegistry::Instance().UserDataStorage(); }

// `only` is the constant that allows just the one of stage and song.
bool MayReplace(int only) {
    const int allowed = GameConstants::CUSTOM_MAP_OR_SONG_ENABLE;
    return allowed == GameConstants::CUSTOM_MAP_AND_SONG || allowed == only;
}

void LogLoadTime(std::string_view what) {
    DevLog::Log("Load time ", what, " : ", Time::RealNow() - LevelController::ins->timeStartLoadGame);
}

MapData* PlaceStage(const Shared<Template>& stage, Object& background) {
    const auto data = stage ? stage->Root().Get<MapData>() : nullptr;
    return data ? &Instantiate(*data, &background) : nullptr;
}

void TakeSong(const MapData& from, MapData& to) {
    to.musicInst = from.musicInst;
    to.musicVoice = from.musicVoice;
    to.noteDatas = from.noteDatas;
    to.voiceData = from.voiceData;
    to.noteMappingData = from.noteMappingData;
    if (to.noteMappingData) to.noteMappingData->listRuntime.clear();  // of an earlier play
}

// Runs a load to its end. What it brings is in `loaded` then.
Routine Load(Routine load, LoadedObjectResult& loaded) {
    return IObjectSource::Report(std::move(load), [&loaded](const LoadedObjectResult& result) { loaded = result; }, {});
}

std::vector<Object*> MovedByBeat(const MapData& stage) {
    std::vector<Object*> all{&stage.object()};
    const auto add = [&](const auto& thing) {
        if (thing) all.push_back(&thing->object());
    };
    for (const auto& main : {stage.myPlayer, stage.opPlayer, stage.girlFriendPlayer}) add(main);
    for (const auto* others : {&stage.myPlayers, &stage.opPlayers, &stage.girlFriendPlayers}) {
        std::ranges::for_each(*others, add);
    }
    for (const auto& each : stage.listTick) all.push_back(each.Get());
    return all;
}

// Where the HUD keeps the object with this bar, to show it when the song begins.
template <class Bar>
Ref<Object>* FindInHud(GameUI& hud) {
    const auto found =
        std::ranges::find_if(hud.listStartGame, [](const Ref<Object>& part) { return part && part->Get<Bar>(); });
    return found == hud.listStartGame.end() ? nullptr : &*found;
}

// Where it stands when it is shown.
Vector3 PlaceInHud(const Object& part) {
    const auto entrance = part.Get<ShowAnimation>();
    return entrance ? Vector3(entrance->defaultPosition, 0) : part.position;
}
void SetPlaceInHud(Object& part, Vector3 place) {
    part.position = place;
    if (auto entrance = part.Get<ShowAnimation>()) entrance->defaultPosition = place;
}

// Puts a part of the stage (itself, or a copy of a template) where one of the HUD is. It stays hidden until the song
// begins.
template <class Bar>
Object& TakePlaceInHud(GameUI& hud, Object& old, Object& part) {
    old.SetActive(false);
    Object& bar = part.Parent() ? part : Instantiate(part, &old);
    bar.SetParent(&old, false);  // it comes to life when it has its place
    bar.SetActive(true);
    if (bar.layout && old.layout) {
        bar.layout->anchorMin = old.layout->anchorMin;
        bar.layout->anchorMax = old.layout->anchorMax;
    }
    SetPlaceInHud(bar, PlaceInHud(old));
    const auto oldEntrance = old.Get<ShowAnimation>();
    auto entrance = bar.Get<ShowAnimation>();
    if (!oldEntrance) bar.scale = old.scale;  // with one, it may be that of the hidden bar
    if (oldEntrance && entrance) entrance->showAnimType = oldEntrance->showAnimType;
    bar.SetParent(old.Parent(), false);
    bar.SetSiblingIndex(old.SiblingIndex());
    bar.SetActive(false);
    if (auto* listed = FindInHud<Bar>(hud)) *listed = bar;
    return bar;
}

}  // namespace

// The intro begins as soon as the stage is there, and the rest comes up behind it. The play waits for both.
Routine GameController::LoadMapRoutine(Shared<Song> song) {
    customMapId = MayReplace(GameConstants::CUSTOM_MAP_ENABLE) ? Choices().GetInUseMapId() : Choices().DEFAULT_MAP;
    if (background) co_yield LoadStage(song);  // else it stands in the scene
    if (!mapData) co_return OnMapNotFound(*song);
    OnMapReady(*mapData);
    LogLoadTime("mapdata");
    const Ref<MapData> own = mapData;
    stageMusic = mapData->musicInst;
    if (background) co_yield UseChosenStage();
    isNewOpponent = IsNewOpponentChosen();
    const Ref<MapData> songStage = isUseCustomMap ? own : nullptr;  // lends its singers to the chosen one
    const Ref<AllModLoader> stages = mapData->allModLoader;
    if (stages && stages->object().IsActiveInHierarchy()) {  // else the mode hides the stage, and needs no others
        co_yield Until([stages] { return !stages || stages->isLoadMapDone; });
        if (stages) stages->SetCurrentMap();
    }
    RememberScoreText();
    co_yield Picture::UntilWhole();
    ShowStage();

    const Shared<Song> played = song->WorkingCopy();
    co_yield UseChosenSong(played);
    co_yield LoadPlayerCharacterRoutine(songStage);
    co_yield LoadGirlfriendRoutine(songStage);
    co_yield ApplyCustomOpponent(songStage);
    LogLoadTime("character");
    AddEventsOfStage();  // a song that begins in the middle replays them as soon as it is loaded
    PrepareMusic(played);
    FitStageToSong();
    stageMusic = nullptr;  // it needs much memory
    if (songStage) songStage->object().Destroy();
    ApplyCharacterSwap(*song);

    co_yield ApplyNoteSkin();
    co_yield LoadCustomTouchEffectRoutine();
    AddTick(*mapData);
    co_yield LoadCustomHealthBarRoutine(mapData);
    co_yield ApplyCustomComboText(mapData);
    FinishLevel();
}

// --- The stage

Routine GameController::LoadStage(Shared<Song> song) {
    const LevelController& level = *LevelController::ins;
    if (const auto test = TestMap::Instance ? TestMap::Instance->mapData : nullptr) {
        const bool isInScene = test->object().Parent();
        if (isInScene) test->object().SetParent(background.Get(), false);
        mapData = isInScene ? test : Instantiate(*test, background.Get());
    } else if (level.mapPreload && level.mapPreloadId == song->id && level.gameDifficultMode == DifficultMode::normal) {
        mapData = PlaceStage(level.mapPreload, *background);
    } else {
        auto& delivery = AssetDeliveryDownload::Instance();
        co_yield WaitForStage(delivery.LoadMapForPlay(song));
        LogLoadTime("CheckAndDownloadMap in game");
        PlaceIntroOfDownload(*song);
        const auto stage = delivery.GetMap(*song);
        while (!Figure::AreDrawn()) co_yield NextFrame{};  // its singers
        mapData = PlaceStage(stage, *background);
    }
    if (mapData) mapData->object().SetActive(true);
}

// It takes the place of the stage's own.
void GameController::PlaceIntroOfDownload(const Song& song) {
    if (song.isIncludeInBuild || song.StartAnimationPrefabId.empty()) return;
    const auto intro = AssetDeliveryDownload::Instance().GetMapAssetFromBunlde(song.StartAnimationPrefabId);
    if (!intro) return;
    LogLoadTime("startAnimation - " + song.StartAnimationPrefabId);
    startAnimations = {Instantiate(intro->Root(), background.Get())};
}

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

// For one play, whether it can be had or not.
Routine GameController::UseChosenStage() {
    if (customMapId.empty() || customMapId == Choices().DEFAULT_MAP || !mapData->isAllowChangeCharacter) co_return;
    if (customMapId == songID) co_return Choices().ClearInUseMap();  // it is there already
    auto& delivery = AssetDeliveryDownload::Instance();
    MapData* chosen = nullptr;
    if (const auto song = LevelController::ins->GetSongOfAnyMode(customMapId)) {
        co_yield WaitForStage(delivery.LoadMapForPlay(song));
        chosen = PlaceStage(delivery.GetMap(*song), *background);
    }
    Choices().ClearInUseMap();
    if (!chosen) {
        customMapId = Choices().DEFAULT_MAP;
        co_return ToastManager::Tell("Download failed");
    }
    stageMusic = chosen->musicInst;
    TakeSong(*mapData, *chosen);
    mapData->object().SetActive(false);
    mapData = chosen;
    mapData->object().SetActive(true);
    isUseCustomMap = true;
}

// The texts of the play stand where that of the stage does while it rests.
void GameController::RememberScoreText() {
    if (!mapData->textScoreBonusEffect) mapData->textScoreBonusEffect = defaultTextScoreBonusEffect;
    const Object& text = mapData->textScoreBonusEffect->object();
    textEffectPosition = text.WorldPosition();
    if (background && text.IsBelow(*background)) textEffectPosition -= background->WorldPosition();
    textEffectScale = text.scale;
}

void GameController::PlaceScoreBonusText(Object& text) const {
    text.SetWorldPosition(textEffectPosition + scoreTextOffset);
    text.scale = textEffectScale;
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
    SceneLoading::Instance().EndLoading();
    StartIntroAnimations();
}

// --- The song

Routine GameController::UseChosenSong(Shared<Song> played) {
    if (!MayReplace(GameConstants::CUSTOM_SONG_ENABLE) || !LevelController::ins->CanCustomMusicSong()) co_return;
    if (!Choices().IsCustomSongInUse()) co_return;
    auto& delivery = AssetDeliveryDownload::Instance();
    Shared<Template> stage;
    const auto chosen = LevelController::ins->GetSongOfAnyMode(Choices().GetInUseSongId());
    if (chosen) {
        co_yield delivery.LoadMapForPlay(chosen);
        stage = delivery.GetMap(*chosen);
    }
    Choices().ClearInUseSong();
    const auto data = stage ? stage->Root().Get<MapData>() : nullptr;
    if (!data) co_return ToastManager::Tell("Download failed");
    TakeSong(*data, *mapData);
    *played = *chosen->WorkingCopy();
}

void GameController::PrepareMusic(const Shared<Song>& played) {
    musicController->Init(played, *this);
    musicController->LoadMusic(played);
    PrepareChartSorting(*musicController->levelData);
    mainCamera->idleFocusDelay = GameConstants::COUNTDOWN_BEATS * 60.0f / static_cast<float>(musicController->bpm);
}

void GameController::PrepareChartSorting(LevelData& chart) {
    chart.CalculateOffsetSortingOrderForEachNote(GetStartSpeed());
}

// What a stage does at certain moments of its own song, it does at the same share of another one, with a phrase of
// that.
void GameController::FitStageToSong() {
    const auto lengthOf = [](const Shared<AudioClip>& music) {
        return music ? static_cast<float>(music->Length()) : 0;
    };
    const float before = lengthOf(stageMusic), now = lengthOf(mapData->musicInst);
    if (before <= 0 || now <= 0 || before == now || musicController->bpm <= 0) return;
    const float phrase = 8 * 60 / static_cast<float>(musicController->bpm);
    const auto fit = [&](float& time) { time = std::round(time * now / before / phrase) * phrase; };
    for (auto* trigger : mapData->object().GetAllInChildren<TimeMusicTrigger>(Search::IncludeInactive)) {
        fit(trigger->timeTrigger);
    }
    if (!mapData->allModLoader) return;
    for (TimingMap& next : mapData->allModLoader->listMapId) fit(next.time);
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

// --- Notes and their targets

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

void GameController::SetUpTapAreas(const NoteThemeData* theme) {
    theme ? PlaceTapAreasOfTheme(*theme) : PlaceTapAreasOfStage();
    if (notes.color) TintTapAreas(*notes.color);
    UseTapArea(*tTapArea, listTouchEffect, tapAreaController);
    tTapArea->SetActive(false);  // the HUD shows them
    if (tTapArea2) {
        UseTapArea(*tTapArea2, listNoteTargetEffect, tapAreaController2);
        tTapArea2->SetActive(false);
    }
    SetTapAreaTransparent();
    OnTapAreaChanged();
}

void GameController::PlaceTapAreasOfStage() {
    const Ref<Object> first = mapData->tapArea ? mapData->tapArea : gDefaultTapArea;
    const Ref<Object> second = mapData->perfectArea ? mapData->perfectArea : first;
    tTapArea = PlaceTapArea(*first, tapAreaPositionY);
    if (!HasSecondTapArea()) return;
    tTapArea2 = second == first ? CopyTapArea(*first, tapArea2PositionY) : PlaceTapArea(*second, tapArea2PositionY);
}

// A stage whose targets are no row of notes keeps them.
void GameController::PlaceTapAreasOfTheme(const NoteThemeData& theme) {
    if (mapData->tapArea) tTapArea = PlaceTapArea(*mapData->tapArea, tapAreaPositionY);
    const auto row = tTapArea ? tTapArea->Get<TapAreaController>() : nullptr;
    if (row || !tTapArea) {
        Object& themed = CopyTapArea(theme.tapArea->Root(), tapAreaPositionY);
        if (row) {
            MoveDecorations(*tTapArea, themed);
            tTapArea->DestroyNow();
        }
        tTapArea = themed;
    }
    if (HasSecondTapArea()) tTapArea2 = CopyTapArea(*tTapArea, tapArea2PositionY);
}

Object& GameController::PlaceTapArea(Object& area, float y) {
    if (!area.Parent()) return CopyTapArea(area, y);
    area.SetParent(&object());
    area.scale = {1, 1, 1};
    area.position.y = y;
    return area;
}

Object& GameController::CopyTapArea(const Object& area, float y) { return Instantiate(area, &object(), {0, y, 0}); }

void GameController::TintTapAreas(Color color) {
    for (const auto& area : {tTapArea, tTapArea2}) {
        const auto row = area ? area->Get<TapAreaController>() : nullptr;
        if (!row) continue;
        for (const auto& target : row->sNotesLayer1) target->color = {color.r, color.g, color.b, target->color.a};
    }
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
    chosenComboText = chosen.Object;
    stage->textScoreBonusEffect = text;
}

Routine GameController::LoadCustomHealthBarRoutine(Ref<MapData> stage) {
    LoadedObjectResult chosen;
    co_yield Load(SelectedHealthBarResource::Instance().GetCustomHealthBar(), chosen);
    if (auto bar = chosen.Get<HealthBar>()) stage->healthBarCustom = bar->object();
    if (stage->healthBarCustom) ReplaceHealthBar(*stage->healthBarCustom);
}

void GameController::ReplaceHealthBar(Object& part) {
    const Ref<HealthBar> old = healthBar;
    healthBar = TakePlaceInHud<HealthBar>(*gameUI, old->object(), part).Get<HealthBar>();
    healthBar->Copy(*old);
    old->object().DestroyNow();
}

void GameController::ApplyCustomTimeBar() {
    if (mapData->timeBarCustom && timeBar) {
        TakePlaceInHud<MusicTimeBar>(*gameUI, *timeBar, *mapData->timeBarCustom);
        timeBar->DestroyNow();
    }
    const Ref<Object>* bar = FindInHud<MusicTimeBar>(*gameUI);
    if (!bar || !healthBar->timeBarTransformPosition) return;
    (*bar)->SetActive(false);
    SetPlaceInHud(**bar, PlaceInHud(healthBar->object()) + healthBar->timeBarPosition);
}

void GameController::LoadCustomCharacterHealthBar(const Character* player, const Character* opponent) {
    const Ref<Image>& mine = healthBar->myHealthImage;
    const Ref<Image>& theirs = healthBar->opHealthImage;
    const auto color = [](const Character* singer, const Ref<Image>& part) {
        if (singer && singer->isCustomHealthBarColor && part) part->color = singer->healthBarColor;
    };
    color(player, mine);
    color(opponent, theirs);
    if (mine && theirs && mine->color == theirs->color) mine->color = healthBar->myOwnColor;  // both sing as the same
}

// --- What follows the music

void GameController::AddTick(MapData& stage) {
    for (Object* each : MovedByBeat(stage)) musicController->Add(each);
}

void GameController::RemoveTick(MapData& stage) {
    for (Object* each : MovedByBeat(stage)) musicController->Remove(each);
}

// What happens on a stage belongs to the music that it was made for.
void GameController::AddEventsOfStage() {
    if (mapData->musicInst != stageMusic) {
        for (auto* events : mapData->object().GetAllInChildren<DataEventHandler>()) events->listNoteEvents.clear();
    }
    if (!ZRB::EventHandler::ins) return;
    if (auto events = mapData->object().GetInChildren<DataEventHandler>()) DataEventHandler::ins = events;
    if (DataEventHandler::ins) {
        ZRB::EventHandler::ins->AppendNoteEventListener(DataEventHandler::ins->listNoteEvents);
    }
}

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
    FillPools();
    LogLoadTime("all level");

    LevelController& level = *LevelController::ins;
    level.mapPreload = nullptr;
    level.mapPreloadId.clear();
    ApplyDifficultyConfig(level.gameDifficultMode);
    healthBar->Reset(*mapData);
    gameUI->UpdateScoreInfo();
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
    const bool hasNewTexts = next.textScoreBonusEffect && !chosenComboText;
    if (hasNewTexts) stage.textScoreBonusEffect = next.textScoreBonusEffect;
    if (!isLevelLoaded) return;  // the rest is still to be made

    PlaceLostAnimation();
    healthBar->UpdateBar(false);
    if (!hasNewTexts) return;
    RememberScoreText();
    textTouchEffPool.destroyAll();
    FillScoreTexts();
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
