#include <benchmark/benchmark.h>

#include "benchmarks/Allocations.h"
#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/Engine.h"
#include "engine/draw/Picture.h"
#include "engine/storage/Resources.h"
#include "menus/songs/FreePlayController.h"

using namespace game;

namespace {

// The screen to choose a song, with 2,000 of them in 600 weeks; every other one is open.
struct FreePlay {
    FreePlay() {
        const auto face = Resources::Load<Sprite>("characters/juno/icon");
        auto catalogue = std::make_shared<SongData>();
        for (int i = 0; i < 2000; ++i) {
            catalogue->listSong.push_back({.id = Format("song{0}", i),
                                           .songName = Format("Bài hát {0}", i),
                                           .singer = Format("Ca sĩ {0}", i / 3),
                                           .week = i / 3,
                                           .weekId = Format("week{0}", i / 3),
                                           .myCharacterIcon = face,
                                           .opCharacterIcon = face});
            if (i % 2 == 0) PlayerSaveData::SetSongUnlocked(GameMode::FreePlay, Format("song{0}", i), 1);
        }
        GameConstants::ADS_TO_UNLOCK_SONG = 3;
        Object::Create("Level").Add<LevelController>().PrepareListSong(catalogue);
        panel = Instantiate(Resources::Load<Template>("menus/songs/FreePlay")->Root());
        engine.Step();
        Picture::Draw();
        list = Scenes::Find<ListSongController>();
    }

    Engine engine{{.headless = true}};
    Ref<Object> panel;
    Ref<ListSongController> list;
};

void OpenFreePlay(benchmark::State& state) {
    FreePlay game;
    for (auto _ : state) {
        game.panel->DestroyNow();
        game.panel = Instantiate(Resources::Load<Template>("menus/songs/FreePlay")->Root());
        game.engine.Step();
    }
}
BENCHMARK(OpenFreePlay)->Unit(benchmark::kMillisecond);

void ReopenFreePlay(benchmark::State& state) {
    FreePlay game;
    for (auto _ : state) {
        game.panel->SetActive(false);
        game.panel->SetActive(true);
    }
}
BENCHMARK(ReopenFreePlay)->Unit(benchmark::kMillisecond);

void LoadSongs(benchmark::State& state) {
    FreePlay game;
    for (auto _ : state) game.list->loadListSong(static_cast<int>(state.range(0)), true);
}
BENCHMARK(LoadSongs)
    ->Unit(benchmark::kMillisecond)
    ->Arg(ListSongController::ALL_SONGS)
    ->Arg(ListSongController::FAVOURITE_SONGS);

void SearchSongs(benchmark::State& state) {
    FreePlay game;
    const std::string typed[] = {"s", "si", "si ", "si 6"};
    std::size_t letter = 0;
    for (auto _ : state) {
        game.list->searchInputField->text = typed[letter++ % 4];
        game.list->searchSongValueChange();
    }
}
BENCHMARK(SearchSongs)->Unit(benchmark::kMillisecond);

// So fast that every frame fills a row. It has to leave most of 8 ms for drawing, also on a phone.
void FlingThroughSongs(benchmark::State& state) {
    FreePlay game;
    ScrollList& rows = *game.list->scroller;
    int row = 0;
    const std::size_t before = AllocationCount();
    for (auto _ : state) {
        row = (row + 1) % 1990;
        rows.position.y = 1 - static_cast<float>(row) / 1997;
        game.engine.Step();
    }
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(AllocationCount() - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(FlingThroughSongs)->Unit(benchmark::kMicrosecond);

}  // namespace
