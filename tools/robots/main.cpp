// Plays songs as well or as badly as people do, and shows how their plays end: for whoever makes songs and stages.
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <iostream>
#include <map>
#include <random>

#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scenes/Scenes.h"
#include "engine/storage/Resources.h"
#include "tests/Fingers.h"

using namespace game;

namespace {

struct Player {
    const char* name;
    float offBy = 0;          // seconds; in two of three notes it is less
    float missed = 0;         // share of the notes; every third of these is tapped in the next lane
    float needs = 0;          // seconds between two notes; of those that come faster, more are missed, up to a half
    bool isDrumming = false;  // on all lanes, whatever comes
};
constexpr Player players[] = {
    {.name = "perfect"},
    {.name = "good", .offBy = 0.03f, .missed = 0.02f, .needs = 0.12f},
    {.name = "average", .offBy = 0.05f, .missed = 0.06f, .needs = 0.25f},
    {.name = "beginner", .offBy = 0.07f, .missed = 0.15f, .needs = 0.5f},
    {.name = "drummer", .isDrumming = true},
};
constexpr DifficultMode difficulties[] = {DifficultMode::easy, DifficultMode::normal, DifficultMode::hard};

using Plan = std::map<std::pair<float, int>, Fingers::Hit>;  // for each note, by its time and lane

Plan MakePlan(const Player& player, const std::vector<BoxBaseData>& chart) {
    std::mt19937 random(1);  // every run is the same
    std::uniform_real_distribution<float> chance;
    std::normal_distribution<float> late(0, player.offBy);
    Plan plan;
    float last = -1, rest = 1;
    for (const BoxBaseData& note : chart) {
        if (!note.mustHitSection) continue;
        if (note.start_time > last) rest = note.start_time - std::exchange(last, note.start_time);
        const float hurry = rest < player.needs ? 1 - rest / player.needs : 0;
        Fingers::Hit hit{.late = late(random)};
        if (chance(random) < player.missed + hurry / 2) (chance(random) < 1 / 3.0f ? hit.beside : hit.never) = true;
        plan[{note.start_time, note.note_id}] = hit;
    }
    return plan;
}

void Drum(int frame) {
    constexpr int stroke = 8;  // frames
    if (frame % (stroke / 2) != 0) return;
    for (const char* key : {"D", "F", "J", "K"}) Input::FeedKey(key, frame % stroke == 0);
}

// How a play ends, as a column of the table.
std::string Play(Engine& engine, const std::string& song, DifficultMode difficulty, const Player& player) {
    LevelController& level = *LevelController::ins;
    level.gameDifficultMode = difficulty;
    level.StartGame(GameMode::FreePlay, song, false);
    Scenes::Load(LevelController::GetSceneGameName());
    do engine.Step();
    while (!GameController::THIS->isPlaying());

    const Ref play = GameController::THIS;
    const Plan plan = MakePlan(player, play->musicController->levelData->boxes);
    Fingers fingers;
    fingers.plan = [&](const BoxBase& note) { return plan.at({note.noteStartTime, note.noteId}); };
    float health = 1, lowest = 1, accuracy = 0, done = 0;
    int score = 0;
    for (int frame = 0; play && !play->HasEnded(); ++frame) {  // the scene of a play that is won is gone at once
        health = play->healthBar->PlayerShare();
        lowest = std::min(lowest, health);
        accuracy = play->GetAccuracy();
        score = play->score;
        done = play->musicController->GetCurrentTimePlay() / play->musicController->musicPlayer->GetLength();
        player.isDrumming ? Drum(frame) : fingers.Move(*play);
        engine.Step();
    }
    Input::CancelAll();

    const auto percent = [](float share) { return static_cast<int>(std::ceil(share * 100)); };
    char text[60];
    if (play) {
        std::snprintf(text, sizeof text, "  lost at %3d %%  %5.1f %% %5d", percent(done), accuracy, score);
    } else {
        std::snprintf(text, sizeof text, "  %3d > %3d %%    %5.1f %% %5d", percent(lowest), percent(health), accuracy,
                      score);
    }
    return text;
}

void PlayAll(std::vector<std::string> songs) {
    const std::filesystem::path data = std::filesystem::temp_directory_path() / Format("robots-{0}", getpid());
    Engine engine({.headless = true, .dataFolder = data});
    GameConstants::Reset();
    auto& level = Object::Create("LevelController").Add<LevelController>();
    level.PrepareListSong(Resources::Load<SongData>("songs/SongData"));
    if (songs.empty()) {
        for (const auto& song : level.listSong) songs.push_back(song->id);
    }
    for (const std::string& song : songs) {
        std::printf("%s\n", song.c_str());
        for (const Player& player : players) {
            std::printf("  %-9s", player.name);
            for (const DifficultMode difficulty : difficulties) {
                std::printf("%s", Play(engine, song, difficulty, player).c_str());
                std::fflush(stdout);
            }
            std::printf("\n");
        }
    }
    std::filesystem::remove_all(data);
}

}  // namespace

int main(int count, char** arguments) { PlayAll({arguments + 1, arguments + count}); }
