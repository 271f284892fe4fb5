// Plays songs as well or as badly as people do, and shows how it ends: for whoever makes songs, stages and modes.
//
//     build/robots [--mode FreePlayNoteUp] [SONG...]
//     build/robots --challenges [PLACE...]
//     build/robots --pictures FOLDER [--size 1080x2400] [--mode FreePlayNoteUp] [SONG...]
//
// The second shows who reaches the goals on the map of challenges; the third takes pictures of a good play, one every
// three seconds.
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <iostream>
#include <map>
#include <random>

#include "benchmarks/BusyTime.h"
#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/Engine.h"
#include "engine/draw/Picture.h"
#include "engine/input/Input.h"
#include "engine/scenes/Scenes.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"
#include "meta/DataTransaction.h"
#include "meta/challenges/BaseChallenge.h"
#include "tests/Fingers.h"

using namespace game;

namespace {

struct Player {
    const char* name;
    float offBy = 0;          // seconds; two of three notes are hit better than that
    float missed = 0;         // share of the notes. Every third of these is tapped in the next lane.
    float rest = 0;           // seconds wanted between two notes; of those that come faster up to half more are missed
    bool hasThumbs = false;   // only two, each with the two lanes of its side
    bool isDrumming = false;  // on all lanes, whatever comes
};
constexpr Player players[] = {
    {.name = "perfect"},
    {.name = "thumbs", .hasThumbs = true},
    {.name = "good", .offBy = 0.03f, .missed = 0.02f, .rest = 0.12f},
    {.name = "average", .offBy = 0.05f, .missed = 0.06f, .rest = 0.25f},
    {.name = "beginner", .offBy = 0.07f, .missed = 0.15f, .rest = 0.5f},
    {.name = "drummer", .isDrumming = true},
};

constexpr const char* heading =
    "           On easy, normal, hard and hell: the lowest health > that at the end, accuracy, misses, score\n";

std::vector<double> busyTimes;  // seconds that the game has worked for each frame of a play, without drawing

// They can't be on both lanes of their side within a moment.
class Thumbs {
public:
    bool CanHit(const BoxBaseData& note) {
        constexpr float moment = 0.17f;  // seconds
        BoxBaseData& last = last_[note.note_id / 2];
        if (note.note_id != last.note_id && note.start_time < last.end_time() + moment) return false;
        last = note;
        return true;
    }

private:
    std::map<int, BoxBaseData> last_;  // of each thumb
};

using Plan = std::map<std::pair<float, int>, Fingers::Hit>;  // for each note, by its time and number in the chart

// Mistakes are spread evenly, so that every run is the same, and a small change of a stage changes little.
Plan MakePlan(const Player& player, const std::vector<BoxBaseData>& chart) {
    std::mt19937 random;
    std::normal_distribution<float> late(0, player.offBy);
    Thumbs thumbs;
    Plan plan;
    float last = 0, rest = 0, due = 0;
    int misses = 0;
    for (const BoxBaseData& note : chart) {
        if (!note.mustHitSection) {  // of a second player, where there is one: a perfect one
            plan.try_emplace({note.start_time, note.note_id});
            continue;
        }
        if (note.start_time > last) rest = note.start_time - std::exchange(last, note.start_time);
        due += player.missed + (rest < player.rest ? 1 - rest / player.rest : 0) / 2;
        Fingers::Hit& hit = plan[{note.start_time, note.note_id}] = {.late = late(random)};
        if (player.hasThumbs) hit.never = !thumbs.CanHit(note);
        if (due < 1) continue;
        --due;
        (++misses % 3 == 0 ? hit.beside : hit.never) = true;
    }
    return plan;
}

void Drum(int frame) {
    constexpr int stroke = 8;  // frames
    if (frame % (stroke / 2) != 0) return;
    for (const char* key : {"D", "F", "J", "K"}) Input::FeedKey(key, frame % stroke == 0);
}

// A cell of the table, or pictures.
std::string Play(Engine& engine, GameMode mode, const std::string& song, DifficultMode difficulty, const Player& player,
                 const std::string& pictures = "") {
    LevelController& level = *LevelController::ins;
    level.gameDifficultMode = difficulty;
    level.StartGame(mode, song, false);
    Scenes::Load(LevelController::GetSceneGameName());
    const auto fingers = Fingers::For(mode);
    const auto wait = [&](GameController& play) {
        fingers->Wait(play);
        play.SkipAnimation();  // robots don't listen to what is said before and after a song
    };
    do {
        if (GameController::THIS) wait(*GameController::THIS);
        engine.Step();
    } while (!GameController::THIS->isPlaying());

    TakeStarsAway();
    const Ref play = GameController::THIS;
    Plan plan;
    std::string planned;  // a meal has several songs
    fingers->plan = [&](const BoxBase& note) {
        if (const std::string& id = play->songID; std::exchange(planned, id) != id) {
            LevelData chart;  // that of the play may be made of other things than notes
            chart.Init(id, level.GetSong(id)->GetAudioFileName() + level.gameDifficultyText(), play->mapData);
            plan = MakePlan(player, chart.boxes);
        }
        const auto later =
            plan.upper_bound({note.noteStartTime, note.noteId});  // parts of a long one are played as it is
        return later == plan.begin() ? Fingers::Hit() : std::prev(later)->second;
    };
    float lowest = 1, health = 1, accuracy = 0, passed = 0;
    int misses = 0, score = 0;
    for (int frame = 0; play && play->gameState != GameState::GAME_OVER; ++frame) {  // who wins leaves the scene
        health = play->healthBar->PlayerShare();
        lowest = std::min(lowest, health);
        accuracy = play->GetAccuracy();
        passed = play->musicController->GetCurrentTimePlay() / play->musicController->musicPlayer->GetLength();
        misses = play->missCount;
        score = play->score;
        if (!play->isPlaying()) {
            wait(*play);
        } else {
            player.isDrumming ? Drum(frame) : fingers->Move(*play);
        }
        const double start = BusyTime();
        engine.Step();
        if (play) busyTimes.push_back(BusyTime() - start);
        if (pictures.empty() || frame % 180 != 90) continue;
        const std::string name = Format("{0}/{1}-{2}-{3}.png", pictures, EnumName(mode), song, frame / 60);
        Files::Write(name, Picture::Capture().EncodePng());
    }
    Input::CancelAll();

    const auto percent = [](float share) { return static_cast<int>(std::ceil(share * 100)); };
    char end[20], cell[60];
    if (play) {
        std::snprintf(end, sizeof end, "lost at %d %%", percent(passed));
    } else {
        std::snprintf(end, sizeof end, "%3d > %3d %%", percent(lowest), percent(health));
    }
    std::snprintf(cell, sizeof cell, "   %-12s %5.1f %% %3d %5d", end, accuracy, misses, score);
    return cell;
}

void PlayAll(Engine& engine, GameMode mode, const std::vector<std::string>& songs) {
    std::cout << heading;
    for (const std::string& song : songs) {
        std::cout << song << "\n";
        for (const Player& player : players) {
            std::cout << "  " << player.name << std::string(9 - std::string_view(player.name).size(), ' ');
            for (const auto difficulty :
                 {DifficultMode::easy, DifficultMode::normal, DifficultMode::hard, DifficultMode::hell}) {
                std::cout << Play(engine, mode, song, difficulty, player) << std::flush;
            }
            std::cout << "\n";
        }
    }
    if (busyTimes.empty()) return;
    std::ranges::sort(busyTimes);
    const auto longest = [](std::size_t of) { return busyTimes[busyTimes.size() * (of - 1) / of] * 1000; };
    std::printf("Of 100 frames, one takes %.1f ms of work or more; of 1000, one %.1f ms.\n", longest(100),
                longest(1000));
}

void PlaySongs(Engine& engine, GameMode mode, std::vector<std::string> songs, const std::string& pictures) {
    const LevelController& level = *LevelController::ins;
    if (songs.empty()) std::ranges::transform(level.listSong, std::back_inserter(songs), &Song::id);
    std::erase_if(songs, [&](const std::string& song) {
        if (level.GetSong(song)) return false;
        std::cout << "There is no song \"" << song << "\".\n";
        return true;
    });
    if (pictures.empty()) return PlayAll(engine, mode, songs);
    for (const std::string& song : songs) Play(engine, mode, song, DifficultMode::normal, players[2], pictures);
}

// Who reaches the goals of a place on the map, and of those that follow it.
void PlayChallenges(Engine& engine, const BaseChallenge& place, const std::vector<std::string>& wanted) {
    const bool isWanted = wanted.empty() || std::ranges::find(wanted, place.id) != wanted.end();
    for (const auto& goal : isWanted ? place.challengeAchievements : decltype(place.challengeAchievements)()) {
        for (const GameMode mode : goal->GameModes()) {
            std::cout << place.id << ": " << goal->title << ", " << EnumName(mode) << "\n";
            for (const Player& player : players) {
                Shared<SongPlayRecord>& record = DataTransaction::Instance().matchRecorder = nullptr;
                const std::string result = Play(engine, mode, goal->SongId(), goal->difficultMode, player);
                const bool isReached = record && goal->Evaluate(FinishedGameActivity(record));  // none: it was lost
                std::printf("  %-9s%s%s\n", player.name, result.c_str(), isReached ? "   reached" : "");
                std::fflush(stdout);
            }
        }
    }
    for (const auto& next : place.NextChallenges()) PlayChallenges(engine, *next, wanted);
}

// The value that stands behind a name.
std::string TakeOption(std::vector<std::string>& words, std::string_view name) {
    const auto found = std::ranges::find(words, name);
    if (found == words.end() || found + 1 == words.end()) return "";
    const std::string value = found[1];
    words.erase(found, found + 2);
    return value;
}

}  // namespace

int main(int count, char** arguments) {
    // Of what the game logs, only problems may stand in the table.
    std::freopen("/dev/null", "w", stderr);
    Log::Listen([](LogLevel level, std::string_view line) {
        if (level != LogLevel::Info) std::cout << line << "\n";
    });
    std::vector<std::string> songs(arguments + 1, arguments + count);
    const bool isForChallenges = std::erase(songs, "--challenges") > 0;
    const std::string wantedMode = TakeOption(songs, "--mode"), pictures = TakeOption(songs, "--pictures");
    int width = 720, height = 1280;
    std::sscanf(TakeOption(songs, "--size").c_str(), "%dx%d", &width, &height);
    const auto data = std::filesystem::temp_directory_path() / Format("robots-{0}", getpid());
    {
        Engine engine({.width = width, .height = height, .headless = true, .dataFolder = data});
        GameConstants::Reset();
        auto& level = Object::Create("LevelController").Add<LevelController>();
        level.PrepareListSong(Resources::Load<SongData>("catalogue/SongData"));
        const auto mode = ParseEnum<GameMode>(wantedMode).value_or(GameMode::FreePlay);
        if (!wantedMode.empty() && wantedMode != EnumName(mode)) std::cout << "There is no such mode.\n";
        level.SetGameMode(mode);
        if (isForChallenges) {
            std::cout << "The lowest health > that at the end, accuracy, misses, score\n";
            PlayChallenges(engine, *Resources::Load<ChallengeRoadMap>("challenges/Map")->start, songs);
        } else {
            PlaySongs(engine, mode, songs, pictures);
        }
    }
    std::filesystem::remove_all(data);
}
