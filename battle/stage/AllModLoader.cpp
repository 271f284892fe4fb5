#include "battle/stage/AllModLoader.h"

#include <algorithm>

#include "battle/GameController.h"
#include "core/text/TextTranslator.h"
#include "engine/draw/Picture.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"
#include "ui/AlphaLoading.h"

namespace game {
namespace {

constexpr float fadeTime = 0.1f;
constexpr float secondsToPrepare = 5;  // the pictures of the next stage

// With those who stand there and still sing.
void Leave(Object& last, Object& next) {
    GameController& play = *GameController::THIS;
    for (const Ref<Character>& singer : {play.mapData->myPlayer, play.mapData->opPlayer}) {
        if (singer && singer->object().IsBelow(last)) singer->object().SetParent(&next);
    }
    if (auto stage = last.Get<MapData>()) play.musicController->RemoveTick(*stage);
    last.Destroy();
}

}  // namespace

TimingMap* AllModLoader::GetNextMap() {
    const auto next = static_cast<std::size_t>(currentMapIndex) + 1;
    return next < listMapId.size() ? &listMapId[next] : nullptr;
}

void AllModLoader::OnStart() {
    if (!GameController::THIS) return;
    AlphaLoading::Instance().StartLoading(fadeTime);
    isCovered_ = true;
    StartLoad(true);
}

void AllModLoader::OnFrame() {
    const GameController* play = GameController::THIS.Get();
    const TimingMap* next = GetNextMap();
    if (!play || !play->isPlaying() || !next) return;
    const float time = play->musicController->GetCurrentTimePlay();
    if (next->map && time > next->time - secondsToPrepare) Picture::Expect(next->map);
    const bool isSettled = settled_ > currentMapIndex + 1;
    if (time > next->time && isSettled && !isSwitchingMap) {
        change_ = GameController::THIS->StartRoutine(SwitchToNextMap());
    }
}

// --- What has to be ready

// One load at a time: the running one sees what has come into the pool meanwhile.
void AllModLoader::StartLoad(bool showLoading) {
    if (load_.IsDone()) load_ = GameController::THIS->StartRoutine(LoadMapPool(showLoading));
}

Routine AllModLoader::LoadMapPool(bool showLoading) {
    isLoadMapDone = false;
    const auto count = static_cast<int>(listMapId.size());
    for (; settled_ < std::min(currentMapIndex + mapPoolSize, count); ++settled_) {
        TimingMap& entry = listMapId[static_cast<std::size_t>(settled_)];
        if (entry.map) continue;
        const auto load = Resources::LoadInBackground<Template>("maps/" + entry.mapId, object());
        while (!load->IsDone()) {
            if (showLoading && isCovered_) {
                AlphaLoading::Instance().ShowCustomLoadingText(Format(Translated("Loading map {0} - progress {1}"),
                                                                      entry.mapId,
                                                                      static_cast<int>(load->Progress() * 100)));
            }
            co_yield NextFrame{};
        }
        if (!load->Result()) continue;
        entry.map = Instantiate(load->Result()->Root(), &object());
        entry.map->SetActive(false);
    }
    Resources::ReleaseUnused();
    isLoadMapDone = true;
    if (showLoading) Uncover();
}

// --- From one to the next

Routine AllModLoader::SwitchToNextMap() {
    isSwitchingMap = isCovered_ = true;
    AlphaLoading::Instance().StartChange(fadeTime);
    co_yield RealSeconds(fadeTime);  // also in a pause, which can't be ended below the cover

    GameController& play = *GameController::THIS;
    play.musicController->RemoveTick(*play.mapData);
    const Ref<Object> last = GetCurrentMap().map;
    ++currentMapIndex;
    if (const Ref<Object> next = GetCurrentMap().map) {
        SetCurrentMap();
        if (last) Leave(*last, *next);
    } else {
        GetCurrentMap().map = last;  // it can't be loaded, and the show goes on
    }
    play.musicController->AddTick(*play.mapData);
    StartLoad(false);
    Uncover();
    isSwitchingMap = false;
}

void AllModLoader::SetCurrentMap() {
    const Ref<Object> map = listMapId.empty() ? nullptr : GetCurrentMap().map;
    if (!map || !GameController::THIS) return;
    Log::Info("All mod load map {0}", GetCurrentMap().mapId);
    map->SetActive(true);
    auto stage = map->Get<MapData>();
    if (!stage) return;
    GameController::THIS->TakeOver(*stage);
    GameController::THIS->musicController->AddTick(*stage);
}

void AllModLoader::Uncover() {
    if (std::exchange(isCovered_, false)) AlphaLoading::Instance().EndLoading(fadeTime);
}

void AllModLoader::OnDestroy() {
    load_.Stop();
    change_.Stop();
}

DESCRIBE(AllModLoader, BASE(Component) FIELDS(listMapId, mapPoolSize))

}  // namespace game
