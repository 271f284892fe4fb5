// Makes the game's music, sounds and charts from their scores. Score.h says how they are written.
#include <sndfile.h>

#include <filesystem>
#include <fstream>
#include <iostream>
#include <span>
#include <string>

#include "tools/compose/Chart.h"
#include "tools/compose/Font.h"
#include "tools/compose/Instruments.h"
#include "tools/compose/Synth.h"

using namespace compose;

static void WriteOgg(const std::string& path, const Sound& sound) {
    SF_INFO info{.samplerate = sampleRate, .channels = 2, .format = SF_FORMAT_OGG | SF_FORMAT_VORBIS};
    SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
    if (!file) throw std::runtime_error(path + ": " + sf_strerror(nullptr));
    double quality = 0.5;
    sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    // In pieces: the encoder keeps what it is given at once on its stack.
    bool isWritten = true;
    for (std::size_t i = 0; i < sound.size(); i += 4096) {
        const auto frames = static_cast<sf_count_t>(std::min<std::size_t>(4096, sound.size() - i));
        isWritten &= sf_writef_float(file, &sound[i].left, frames) == frames;
    }
    isWritten &= sf_close(file) == 0;
    if (!isWritten) throw std::runtime_error(path + ": can't be written");
    std::cout << path << ": " << static_cast<double>(sound.size()) / sampleRate << " s\n";
}

static void WriteText(const std::string& path, const std::string& text) {
    std::ofstream file(path);
    file << text;
    if (!file.flush()) throw std::runtime_error(path + ": can't be written");
}

static void WriteCharts(const std::string& file, const Score& score) {
    if (!score.IsDuel()) throw std::runtime_error(file + ": only a duel has charts");
    const std::string song = std::filesystem::path(file).replace_extension();
    for (const Difficulty& difficulty : difficulties) {
        WriteText(song + difficulty.ending + ".json",
                  MakeChart(score, std::filesystem::path(song).filename(), difficulty));
    }
}

static void WriteFont(const std::string& instrument, const std::string& path) {
    const Font font = MakeFont(instrument);
    WriteOgg(path + ".ogg", font.sound);
    WriteText(path + ".json", font.regions);
}

int main(int count, char** arguments) try {
    std::vector<std::string> files(arguments + 1, arguments + count);
    if (files.size() == 3 && files[0] == "--font") {
        WriteFont(files[1], files[2]);
        return 0;
    }
    if (files.size() == 3 && files[0] == "--tune") {
        WriteText(files[2] + ".json", MakeTune(Score::Read(files[1]), std::filesystem::path(files[2]).filename()));
        return 0;
    }
    if (files.size() > 1 && files[0] == "--charts") {
        for (const std::string& file : std::span(files).subspan(1)) WriteCharts(file, Score::Read(file));
        return 0;
    }
    std::string only;  // ",TRACK,TRACK,"
    if (files.size() > 1 && files[0] == "--only") {
        only = "," + files[1] + ",";
        files.erase(files.begin(), files.begin() + 2);
    }
    if (files.empty() || files[0].starts_with("--")) {
        std::cerr << "compose [--only TRACK,TRACK] SONG.score...\nWrites each SONG.ogg beside its score; for a duel, "
                     "its band, its voices and its charts.\n\n"
                     "compose --charts DUEL.score...\nWrites only the charts, in a moment.\n\n"
                     "compose --font INSTRUMENT PATH\nWrites the voice of a singer: PATH.ogg, and PATH.json with its "
                     "keys.\n\n"
                     "compose --tune DUEL.score PATH\nWrites PATH.json, in which one singer sings the beginning of "
                     "both parts.\n";
        return 2;
    }
    for (const std::string& file : files) {
        Score score = Score::Read(file);
        if (!only.empty()) {
            std::erase_if(score.tracks,
                          [&](const auto& t) { return only.find("," + t.first + ",") == std::string::npos; });
        }
        const std::vector<Sound> sounds = Render(score);
        const std::string song = std::filesystem::path(file).replace_extension();
        if (score.IsDuel()) {
            WriteOgg(song + "_Inst.ogg", sounds[0]);
            WriteOgg(song + "_Voices.ogg", sounds[1]);
            if (only.empty()) WriteCharts(file, score);
        } else {
            WriteOgg(song + ".ogg", sounds[0]);
        }
    }
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
