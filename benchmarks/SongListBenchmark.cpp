#include <benchmark/benchmark.h>

#include "content/LevelController.h"
#include "engine/Engine.h"

using namespace game;

namespace {

// What screens ask for, in a catalogue of 2,000 songs: each has to be there within a frame, which is 16 ms.
template <class Ask>
void AskFor(benchmark::State& state, Ask ask) {
    Engine engine({.headless = true});
    auto catalogue = std::make_shared<SongData>();
    for (int i = 0; i < 2000; ++i) {
        catalogue->listSong.push_back({.id = Format("song{0}", i), .week = i / 3, .weekId = Format("week{0}", i / 3)});
        if (i % 4 == 0) catalogue->listNewSongsID.push_back(catalogue->listSong.back().id);
    }
    for (int i = 0; i < 600; ++i) {
        const std::vector<std::string> next = {Format("week{0}", i + 2), Format("week{0}", i + 1)};
        catalogue->weeksRelationships.push_back({Format("week{0}", i), next, {}, next});
    }
    LevelController& level = Object::Create("Level").Add<LevelController>();
    level.PrepareListSong(catalogue);
    level.SetGameMode(GameMode::StoryModeNoteUp);
    for (auto _ : state) ask(level);
}

#define LIST(name, ...)                                             \
    void name(benchmark::State& state) {                            \
        AskFor(state, [](LevelController& level) { __VA_ARGS__; }); \
    }                                                               \
    BENCHMARK(name)->Unit(benchmark::kMillisecond)

LIST(PrepareSongs, level.PrepareListSong());
LIST(ListSongsOfMode, level.UpdateListSong());
LIST(ListSongsOfWeek, benchmark::DoNotOptimize(level.GetWeekSong(500)));
LIST(ListWeeks, benchmark::DoNotOptimize(level.GetWeekInfos()));
LIST(NameWeeks, benchmark::DoNotOptimize(level.GetListWeekName()));
LIST(RecommendSongs, benchmark::DoNotOptimize(level.GetListSongRecommend(*level.GetCurrentSong())));
LIST(RelateWeeks, level.BuildWeekRelationships());

}  // namespace
