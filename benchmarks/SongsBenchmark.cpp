#include <benchmark/benchmark.h>

#include "content/songs/SongData.h"
#include "engine/Engine.h"
#include "engine/base/Format.h"
#include "engine/storage/Bundle.h"
#include "engine/storage/Files.h"

using namespace game;

namespace {

// A catalogue of 2,000 songs in weeks of four, as it is downloaded.
std::string WriteCatalogue() {
    std::string songs = "<SongData>\n<listSong>\n";
    for (int i = 0; i < 2000; ++i) {
        songs += Format(
            R"(<item id="song-{0}" songName="Song {0}" singer="Singer {1}" songNameUnicode="Song {0}" )"
            R"(singerUnicode="Singer {1}" week="{1}" weekId="week-{1}" speedMultiple="1.2" speedMultipleHard="1.5" )"
            R"(numCoinBonusHard="12" isIncludeInBuild="false" opCharacterIcon="title/logo">)"
            R"(<songUrlCollection><songUrls><item assetUrl="https://example.org/{0}"/></songUrls></songUrlCollection></item>)"
            "\n",
            i, i / 4);
    }
    const std::string folder = Files::DataFolder() + "/source", file = folder + ".bundle";
    Files::Write(folder + "/SongData.asset.xml", songs + "</listSong>\n</SongData>\n");
    Bundle::Pack(folder, file);
    return file;
}

void OpenCatalogue(benchmark::State& state) {
    Engine engine({.headless = true});
    const std::string file = WriteCatalogue();
    for (auto _ : state) {
        const Ref<Bundle> bundle = Bundle::Open(file);
        const auto songs = bundle->Load<SongData>("SongData.asset");
        if (!songs || songs->listSong.size() != 2000) state.SkipWithError("the catalogue is not whole");
        bundle->Unload(false);
    }
}
BENCHMARK(OpenCatalogue)->Unit(benchmark::kMillisecond);

}  // namespace
