// Makes the game's music and sounds from their scores. Score.h says how they are written.
#include <sndfile.h>

#include <algorithm>
#include <iostream>
#include <string>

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
}

int main(int count, char** arguments) try {
    const std::vector<std::string> given(arguments + 1, arguments + count);
    bool loops = false, isUnderstood = given.size() >= 2;
    std::string only;  // ",TRACK,TRACK,"
    for (std::size_t i = 2; i < given.size(); ++i) {
        if (given[i] == "--loop") {
            loops = true;
        } else if (given[i] == "--only" && i + 1 < given.size()) {
            only = "," + given[++i] + ",";
        } else {
            isUnderstood = false;
        }
    }
    if (!isUnderstood) {
        std::cerr << "compose SONG.score SONG.ogg [--loop] [--only TRACK,TRACK]\n";
        return 2;
    }
    Score score = Score::Read(given[0]);
    if (!only.empty()) {
        std::erase_if(score.tracks, [&](const auto& t) { return only.find("," + t.first + ",") == std::string::npos; });
    }
    const Sound sound = Render(score, loops);
    WriteOgg(given[1], sound);
    std::cout << given[1] << ": " << static_cast<double>(sound.size()) / sampleRate << " s\n";
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
