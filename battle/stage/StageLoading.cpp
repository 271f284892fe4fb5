#include "battle/stage/StageLoading.h"

#include <cmath>

#include "battle/GameController.h"
#include "battle/events/DataEventHandler.h"
#include "battle/events/EventHandler.h"
#include "battle/events/TimeMusicTrigger.h"
#include "battle/stage/AllModLoader.h"
#include "battle/stage/TestMap.h"
#include "content/LevelController.h"
#include "content/delivery/AssetDeliveryDownload.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"
#include "core/DevLog.h"
#include "core/GameConstants.h"
#include "engine/animation/Figure.h"
#include "engine/time/Time.h"
#include "ui/ToastManager.h"

namespace game {
namespace {

IPlayerDataStore& Choices() { return ServiceRegistry::Instance().UserDataStorage(); }

// `only` is the constant that allows just the one of stage and song.
bool MayReplace(int only) {
    const int allowed = GameConstants::CUSTOM_MAP_OR_SONG_ENABLE;
    return allowed == GameConstants::CUSTOM_MAP_AND_SONG || allowed == only;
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

}  // namespace

void StageLoading::LogTime(std::string_view what) {
    DevLog::Log("Load time ", what, " : ", Time::RealNow() - LevelController::ins->timeStartLoadGame);
}

// --- The stage

Routine StageLoading::Load(Shared<Song> song) {
    const LevelController& level = *LevelController::ins;
    const Ref<Object>& background = play_.background;
    Ref<MapData>& stage = play_.mapData;
    if (const auto test = TestMap::Instance ? TestMap::Instance->mapData : nullptr) {
        const bool isInScene = test->object().Parent();
        if (isInScene) test->object().SetParent(background.Get(), false);
        stage = isInScene ? test : Instantiate(*test, background.Get());
    } else if (level.mapPreload && level.mapPreloadId == song->id && level.gameDifficultMode == DifficultMode::normal) {
        stage = PlaceStage(level.mapPreload, *background);
    } else {
        auto& delivery = AssetDeliveryDownload::Instance();
        co_yield play_.WaitForStage(delivery.LoadMapForPlay(song));
        LogTime("CheckAndDownloadMap in game");
        PlaceIntro(*song);
        const auto loaded = delivery.GetMap(*song);
        while (!Figure::AreDrawn()) co_yield NextFrame{};  // its singers
        stage = PlaceStage(loaded, *background);
    }
    if (stage) stage->object().SetActive(true);
}

void StageLoading::PlaceIntro(const Song& song) {
    if (song.isIncludeInBuild || song.StartAnimationPrefabId.empty()) return;
    const auto found = AssetDeliveryDownload::Instance().GetMapAssetFromBunlde(song.StartAnimationPrefabId);
    if (!found) return;
    LogTime("startAnimation - " + song.StartAnimationPrefabId);
    intro = Instantiate(found->Root(), play_.background.Get());
}

Routine StageLoading::UseChosenStage() {
    Ref<MapData>& stage = play_.mapData;
    music_ = stage->musicInst;
    if (!play_.background || !stage->isAllowChangeCharacter || !MayReplace(GameConstants::CUSTOM_MAP_ENABLE)) co_return;
    const std::string customMapId = Choices().GetInUseMapId();
    if (customMapId.empty() || customMapId == Choices().DEFAULT_MAP) co_return;
    if (LevelController::ins->IsHeldBack(customMapId)) co_return;  // the choice waits until its week is out again
    if (customMapId == play_.songID) co_return Choices().ClearInUseMap();  // it is there already
    auto& delivery = AssetDeliveryDownload::Instance();
    MapData* chosen = nullptr;
    if (const auto song = LevelController::ins->GetSongOfAnyMode(customMapId)) {
        co_yield play_.WaitForStage(delivery.LoadMapForPlay(song));
        chosen = PlaceStage(delivery.GetMap(*song), *play_.background);
    }
    Choices().ClearInUseMap();
    if (!chosen) co_return ToastManager::Tell("Download failed");
    music_ = chosen->musicInst;
    TakeSong(*stage, *chosen);
    stage->object().SetActive(false);
    ofSong = stage;
    stage = chosen;
    stage->object().SetActive(true);
    play_.isUseCustomMap = true;
}

// --- The song

Routine StageLoading::UseChosenSong(Shared<Song> played) {
    if (!MayReplace(GameConstants::CUSTOM_SONG_ENABLE) || !LevelController::ins->CanCustomMusicSong()) co_return;
    const std::string customSongId = Choices().GetInUseSongId();
    if (!Choices().IsCustomSongInUse() || LevelController::ins->IsHeldBack(customSongId)) co_return;
    auto& delivery = AssetDeliveryDownload::Instance();
    Shared<Template> stage;
    const auto chosen = LevelController::ins->GetSongOfAnyMode(customSongId);
    if (chosen) {
        co_yield delivery.LoadMapForPlay(chosen);
        stage = delivery.GetMap(*chosen);
    }
    Choices().ClearInUseSong();
    const auto data = stage ? stage->Root().Get<MapData>() : nullptr;
    if (!data) co_return ToastManager::Tell("Download failed");
    TakeSong(*data, *play_.mapData);
    *played = *chosen->WorkingCopy();
    play_.isDataSwap = played->isDataSwap;
}

// What happens on a stage belongs to the music that it was made for.
void StageLoading::AddEvents() {
    const MapData& stage = *play_.mapData;
    if (stage.musicInst != music_) {
        for (auto* events : stage.object().GetAllInChildren<DataEventHandler>()) events->listNoteEvents.clear();
    }
    if (!ZRB::EventHandler::ins) return;
    if (auto events = stage.object().GetInChildren<DataEventHandler>()) DataEventHandler::ins = events;
    if (DataEventHandler::ins) {
        ZRB::EventHandler::ins->AppendNoteEventListener(DataEventHandler::ins->listNoteEvents);
    }
}

void StageLoading::Finish() {
    FitToSong();
    music_ = nullptr;  // it needs much memory
    if (ofSong) ofSong->object().Destroy();
}

// What a stage does at certain moments of its own song, it does at the same share of another one, with a phrase of
// that.
void StageLoading::FitToSong() {
    const auto lengthOf = [](const Shared<AudioClip>& music) {
        return music ? static_cast<float>(music->Length()) : 0;
    };
    const MapData& stage = *play_.mapData;
    const float before = lengthOf(music_), now = lengthOf(stage.musicInst);
    const int bpm = play_.musicController->bpm;
    if (before <= 0 || now <= 0 || before == now || bpm <= 0) return;
    const float phrase = 8 * 60 / static_cast<float>(bpm);
    const auto fit = [&](float& time) { time = std::round(time * now / before / phrase) * phrase; };
    for (auto* trigger : stage.object().GetAllInChildren<TimeMusicTrigger>(Search::IncludeInactive)) {
        fit(trigger->timeTrigger);
    }
    if (!stage.allModLoader) return;
    for (TimingMap& next : stage.allModLoader->listMapId) fit(next.time);
}

}  // namespace game
