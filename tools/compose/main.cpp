// Makes the game's music and sounds from their scores: compose SONG.score SONG.ogg [--loop] [--only TRACK,TRACK]
#include <sndfile.h>

#include <iostream>
#include <string>

#include "tools/compose/Synth.h"

int main(int count, char** arguments) try {
    const std::vector<std::string> given(arguments + 1, arguments + count);
    if (given.size() < 2) {
        std::cerr << "compose SONG.score SONG.ogg [--loop] [--only TRACK,TRACK]\n";
        return 2;
    }
    compose::Score score = compose::Score::Read(given[0]);
    bool loops = false;
    for (std::size_t i = 2; i < given.size(); ++i) {
        if (given[i] == "--loop") loops = true;
        if (given[i] == "--only" && i + 1 < given.size()) {
            const std::string wanted = "," + given[i + 1] + ",";
            std::erase_if(score.tracks,
                          [&](const auto& t) { return wanted.find("," + t.first + ",") == std::string::npos; });
        }
    }
    const compose::Sound sound = Render(score, loops);
    SF_INFO info{};
    info.samplerate = compose::sampleRate;
    info.channels = 2;
    info.format = SF_FORMAT_OGG | SF_FORMAT_VORBIS;
    SNDFILE* file = sf_open(given[1].c_str(), SFM_WRITE, &info);
    if (!file) throw std::runtime_error(given[1] + ": " + sf_strerror(nullptr));
    double quality = 0.5;
    sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    // In pieces: the encoder keeps what it is given at once on its stack.
    for (std::size_t i = 0; i < sound.size(); i += 4096) {
        const std::size_t frames = std::min<std::size_t>(4096, sound.size() - i);
        sf_writef_float(file, &sound[i].left, static_cast<sf_count_t>(frames));
    }
    sf_close(file);
    std::cout << given[1] << ": " << static_cast<double>(sound.size()) / compose::sampleRate << " s\n";
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
