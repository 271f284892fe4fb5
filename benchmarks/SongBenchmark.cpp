#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "benchmarks/BusyTime.h"
#include "benchmarks/PerfectPlayer.h"
#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/Engine.h"
#include "engine/draw/Picture.h"
#include "engine/storage/Resources.h"

using namespace game;

namespace {

// What a play took on the screen of a phone: milliseconds that the main thread worked for a single picture, and memory.
struct Cost {
    double slowestBefore = 0, slowest = 0;  // until the music starts, and from then on
    double textures = 0;                    // MB on the graphics card, after half a minute
};

Cost Play(Engine& engine, const std::string& song) {
    LevelController::ins->StartGame(GameMode::FreePlay, song, false);
    const std::string scene = LevelController::GetSceneGameName();
    Scenes::Load(scene);
    engine.Step();
    Cost cost;
    while (Scenes::ActiveName() == scene) {
        GameController& play = *GameController::THIS;
        const bool isPlaying = play.isPlaying();
        if (isPlaying) HitDueNotes(play);
        const double start = BusyTime();
        engine.Step();
        if (Scenes::ActiveName() != scene) break;
        Picture::Draw();
        double& slowest = isPlaying ? cost.slowest : cost.slowestBefore;
        slowest = std::max(slowest, (BusyTime() - start) * 1000);
        if (isPlaying && play.musicController->GetCurrentTimePlay() > 30) {
            cost.textures = std::max(cost.textures, static_cast<double>(Texture::Memory()) / 1e6);
        }
    }
    return cost;
}

// Nothing is rasterised, as a graphics card would do that. Its software replacement also compiles programs for what is
// drawn in a new way: it has done so when the same song is played again, and that play counts.
void PlaySong(benchmark::State& state, const std::string& song) {
    Engine engine({.width = 1080, .height = 2400, .headless = true});
    GameConstants::Reset();
    GameConstants::MAP_ANIMATIONS_OUTSIDE_STORY = 0;  // nobody is there who would skip them
    Object::Create("Level").Add<LevelController>().PrepareListSong(Resources::Load<SongData>("catalogue/SongData"));
    Picture::Draw();
    glEnable(GL_RASTERIZER_DISCARD);
    Play(engine, song);
    Cost cost;
    for (auto _ : state) cost = Play(engine, song);
    state.counters["slowest ms before"] = cost.slowestBefore;
    state.counters["slowest ms"] = cost.slowest;
    state.counters["MB of textures"] = cost.textures;
}
#define SONG(name, id) BENCHMARK_CAPTURE(PlaySong, name, id)->Iterations(1)->Unit(benchmark::kMillisecond)
SONG(tutorial, "tutorial");
SONG(tumble_dry, "tumble-dry");
SONG(last_tram, "last-tram");
SONG(end_of_the_line, "end-of-the-line");
SONG(late_show, "late-show");  // with a film
SONG(going_up, "going-up");    // goes from stage to stage

}  // namespace
