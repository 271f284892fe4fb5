#include <algorithm>

#include "battle/charts/LevelData.h"
#include "debug/VUDGenerateDataController.h"
#include "engine/storage/Files.h"
#include "engine/storage/Json.h"
#include "tests/Game.h"

using namespace game;

// What is sung is what the chart has: a recording of the voices must find it again.
TEST(BeatRecorder, HearsTheNotesOfASong) {
    Game game({}, World::Assets::OfTheGame);
    game.Open("RecordBeats");
    auto& recorder = *Scenes::Find<VUDGenerateDataController>();
    recorder.StartGenerateData();
    game.Step(600);
    recorder.StartGenerateData();
    EXPECT_TRUE(recorder.listNotes.empty()) << "a recording begins anew";
    game.Step();
    while (recorder.audioSource->IsPlaying()) game.Step();
    recorder.FinishGenerateData();
    EXPECT_FALSE(recorder.isPlaying);

    std::vector<float> beats;
    Json file = Json::Parse(Files::ReadText(Files::DownloadFolder() + "/spin-cycle.dat"));
    for (Json& beat : file["listNotes"]) beats.push_back(beat.Float());
    LevelData chart;
    chart.Init("spin-cycle", "spin-cycle-hard", nullptr);
    const auto isHeard = [&](const BoxBaseData& note) {
        return std::ranges::any_of(beats, [&](float beat) { return std::abs(beat - 0.03f - note.start_time) < 0.03f; });
    };
    const auto heard = std::ranges::count_if(chart.boxes, isHeard);
    EXPECT_GT(heard, std::ssize(chart.boxes) * 98 / 100);
    EXPECT_LT(std::ssize(beats), std::ssize(chart.boxes));
}
