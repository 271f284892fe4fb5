/*
 * Turns the text of a song into notes for each track, timed in beats. Score::Read hands the file
 * line by line to a Reader, where the first word of a line decides whether it is a setting, a
 * section header, an order to play or notes. Notes collect in sections, counted from the section's
 * start, and playing a section copies them into the tracks, shifted to their place in the song. So
 * order matters: duel needs its tracks, and play its complete sections, on earlier lines.
 * SecondsAt applies swing and tempo later and leaves the stored beats as written.
 */
#include "tools/compose/Score.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <optional>
#include <sstream>
#include <stdexcept>

#include "tools/compose/Instruments.h"

namespace compose {
namespace {

// Blanks hold the places of the black keys, so that an index is a distance: e is 4, f is 5, g is
// 7.
constexpr std::string_view letters = "c d ef g a b";  // by half steps from C

int NoteOf(char letter) { return static_cast<int>(letters.find(letter)); }

// "c#5", "eb4"
std::optional<int> ReadKey(std::string_view text) {
    // A blank is found in letters, too, so it has to be turned away separately.
    if (text.size() < 2 || letters.find(text[0]) == std::string_view::npos || text[0] == ' ') return {};
    int key = NoteOf(text[0]);
    std::size_t next = 1;
    if (text[next] == '#' || text[next] == 'b') key += text[next++] == '#' ? 1 : -1;
    // Just one digit may be left. Testing the length first keeps "c#" from being read past its
    // end.
    if (next + 1 != text.size() || text[next] < '0' || text[next] > '8') return {};
    // "c4" gives 0 + 12 * 5 = 60, "eb4" gives 3 + 60 = 63 and "c#5" gives 1 + 72 = 73.
    return key + 12 * (text[next] - '0' + 1);
}

// "Am", "F#", "Gsus", "C7", "Dm7": three or four keys around the middle C
std::vector<int> ReadChord(std::string_view text) {
    if (text.empty() || text[0] < 'A' || text[0] > 'G') return {};
    int root = NoteOf(static_cast<char>(text[0] - 'A' + 'a'));
    text.remove_prefix(1);
    if (!text.empty() && (text[0] == '#' || text[0] == 'b')) {
        root += text[0] == '#' ? 1 : -1;
        text.remove_prefix(1);
    }
    // The rest of the name must match as a whole. In m9, maj9 and 9 the root itself is left out;
    // 14 is a step of 2, an octave up.
    static const std::map<std::string_view, std::vector<int>> shapes = {
        {"", {0, 4, 7}},       {"m", {0, 3, 7}},        {"sus", {0, 5, 7}},       {"7", {0, 4, 7, 10}},
        {"m7", {0, 3, 7, 10}}, {"maj7", {0, 4, 7, 11}}, {"add9", {0, 4, 7, 14}},  {"dim", {0, 3, 6}},
        {"6", {0, 4, 7, 9}},   {"m9", {3, 7, 10, 14}},  {"maj9", {4, 7, 11, 14}}, {"9", {4, 10, 14}},
    };
    const auto shape = shapes.find(text);
    if (shape == shapes.end()) return {};
    std::vector<int> keys;
    for (const int step : shape->second) {
        // C has 48, 52 and 55, which become 60, 64 and 55, while Am stays at 57, 60 and 64. No key
        // ends up below 55, and they needn't rise in order.
        const int key = 48 + root + step;
        keys.push_back(key < 55 ? key + 12 : key);  // close together, so that chords follow each other smoothly
    }
    return keys;
}

// Notes count their beats from the start of the line; the length also includes silence after the
// last of them.
struct Line {
    std::vector<Note> notes;
    double beats = 0;
};

Line ReadDrums(std::string_view text) {
    Line line;
    for (const char step : text) {
        if (step == ' ' || step == '|') continue;
        const float strength = step == 'X' ? 1.0f : step == 'x' ? 0.8f : step == 'o' ? 0.45f : 0;
        // Without keys, as Note has it for drums. A dot adds no note but still takes its quarter
        // of a beat.
        if (strength > 0) line.notes.push_back({line.beats, 0.25, {}, strength});
        line.beats += 0.25;
    }
    return line;
}

Line ReadKeys(std::string_view text) {
    std::string spaced;
    // Brackets and bars become words of their own, so that "(c5" is read as "(" and "c5".
    for (const char c : text) spaced += c == '(' || c == ')' || c == '|' ? std::string{' ', c, ' '} : std::string{c};
    std::istringstream words(spaced);
    Line line;
    double step = 0.5;
    for (std::string word; words >> word;) {
        if (word == "|") {
            // Steps of 0.5 and 0.25 add up exactly in a double, so the remainder can be compared
            // with 0. Bars count from the start of this text.
            if (std::fmod(line.beats, beatsPerBar) != 0) throw std::runtime_error("a bar of another length before a |");
            continue;
        }
        if (word == "(" || word == ")") {
            step = word == "(" ? 0.25 : 0.5;
            continue;
        }
        // In "e5 - d5", e5 grows to a whole beat and d5 starts at beat 1. Before the first note,
        // "-" is just silence.
        if (word == "-" && !line.notes.empty()) {
            line.notes.back().length += step;
        } else if (word != "." && word != "-") {
            std::vector<int> keys = ReadChord(word);
            // Chords start with a capital and keys with a small letter, so at most one of the two
            // readers finds something.
            if (const auto key = ReadKey(word)) keys = {*key};
            if (keys.empty()) throw std::runtime_error("no note or chord: " + word);
            line.notes.push_back({line.beats, step, keys, 1});
        }
        line.beats += step;
    }
    return line;
}

struct Section {
    std::map<std::string, Line> lines;
    double beats = 0;
};

// Reads a score line by line.
class Reader {
public:
    Score score;

    void Read(const std::string& text) {
        std::istringstream words(text);
        std::string first;
        words >> first;
        if (first.empty() || first[0] == '#') return;
        if (first[0] == '[') {
            // A header that comes again continues its section. The pointer stays valid as sections
            // are added, because a std::map doesn't move its elements.
            section_ = &sections_[first.substr(1, first.size() - 2)];
        } else if (first == "tempo") {
            if (!(words >> score.tempo) || score.tempo <= 0) throw std::runtime_error("the tempo is no number above 0");
        } else if (first == "swing") {
            if (!(words >> score.swing) || score.swing <= 0 || score.swing >= 1) {
                throw std::runtime_error("the swing is no number between 0 and 1");
            }
        } else if (first == "loudness") {
            if (!(words >> score.loudness)) throw std::runtime_error("the loudness is no number");
        } else if (first == "track") {
            ReadTrack(words);
        } else if (first == "duel") {
            words >> score.opponent >> score.player;
            if (!score.tracks.contains(score.opponent) || !score.tracks.contains(score.player)) {
                throw std::runtime_error("a duel needs two tracks");
            }
        } else if (first == "play" || first == "loop") {
            // Several of these lines play one after the other, and the last one decides whether
            // the song loops.
            score.loops = first == "loop";
            for (std::string name; words >> name;) Play(name);
        } else if (section_ && score.tracks.contains(first)) {
            std::string rest;
            std::getline(words, rest);
            AddToSection(first, IsDrums(rest) ? ReadDrums(rest) : ReadKeys(rest));
        } else {
            throw std::runtime_error("no track: " + first);
        }
    }

private:
    void ReadTrack(std::istream& words) {
        std::string name;
        words >> name;
        Track& track = score.tracks[name];
        words >> track.instrument;
        CheckInstrument(track.instrument);
        const std::map<std::string, float*> settings = {{"volume", &track.volume},
                                                        {"pan", &track.pan},
                                                        {"width", &track.width},
                                                        {"echo", &track.echo},
                                                        {"room", &track.room}};
        for (std::string setting; words >> setting;) {
            const std::size_t equals = setting.find('=');
            const auto known = settings.find(setting.substr(0, equals));
            if (known == settings.end() || equals == std::string::npos) {
                throw std::runtime_error("no setting: " + setting);
            }
            std::istringstream number(setting.substr(equals + 1));
            // The number must reach the end of the text: "0.8" passes, "0.8x" doesn't.
            if (!(number >> *known->second) || !number.eof()) throw std::runtime_error("no number: " + setting);
        }
    }

    // Spacing decides for silent lines: "...." is four drum steps, or 1 beat, and ". . . ." is
    // four steps of keys, or 2 beats.
    static bool IsDrums(std::string_view text) {
        const bool hasStrokes = text.find_first_of("xXo") != std::string_view::npos;
        const bool isSilent = text.find("..") != std::string_view::npos;  // keys have blanks between their steps
        return text.find_first_not_of(" .xXo|") == std::string_view::npos && (hasStrokes || isSilent);
    }

    // A long line may go on in the next one of its track.
    void AddToSection(const std::string& track, const Line& line) {
        // Play moves on by the length of a line and would go round forever with a length of 0.
        if (line.beats <= 0) throw std::runtime_error("an empty line");
        Line& whole = section_->lines[track];
        for (Note note : line.notes) {
            note.beat += whole.beats;
            whole.notes.push_back(note);
        }
        whole.beats += line.beats;
        section_->beats = std::max(section_->beats, whole.beats);
    }

    // Puts the notes of a section behind those that are there already.
    void Play(const std::string& name) {
        const auto found = sections_.find(name);
        if (found == sections_.end()) throw std::runtime_error("no section: " + name);
        const Section& section = found->second;
        for (const auto& [track, line] : section.lines) {
            // Takes effect only when the duel line was read before this play line.
            if (score.IsDuel() && std::fmod(line.beats, beatsPerBar) != 0) {
                throw std::runtime_error("in [" + name + "], " + track + " ends within a bar");
            }
            // In a section of 8 beats, a line of 3 starts at 0, 3 and 6; its note at beat 2 is
            // left out the third time, as it would fall on 8.
            for (double start = 0; start < section.beats; start += line.beats) {
                for (Note note : line.notes) {
                    if (start + note.beat >= section.beats) continue;
                    note.beat += score.beats + start;
                    score.tracks[track].notes.push_back(note);
                }
            }
        }
        score.beats += section.beats;
    }

    std::map<std::string, Section> sections_;
    Section* section_ = nullptr;  // the one whose lines are being read
};

}  // namespace

// Each half beat holds two sixteenths and keeps its own place; only what lies inside is stretched.
// With a swing of 0.56, beat 0.25 moves to 0.28, which is 0.14 instead of 0.125 seconds at tempo
// 120, while beat 0.5 stays.
double Score::SecondsAt(double beat) const {
    const double pairs = std::floor(2 * beat), inside = 2 * beat - pairs;
    const double swung = inside < 0.5 ? 2 * inside * swing : swing + (2 * inside - 1) * (1 - swing);
    return (pairs + swung) / 2 * 60 / tempo;
}

Score Score::Read(const std::string& file) {
    std::ifstream input(file);
    if (!input) throw std::runtime_error(file + ": can't be opened");
    Reader reader;
    int number = 0;
    for (std::string line; std::getline(input, line);) {
        ++number;
        try {
            reader.Read(line);
        } catch (const std::exception& error) {
            throw std::runtime_error(file + ":" + std::to_string(number) + ": " + error.what());
        }
    }
    if (reader.score.beats == 0) throw std::runtime_error(file + ": no line says what to play");
    // A member isn't moved out by a plain return, which would copy all the notes.
    return std::move(reader.score);
}

}  // namespace compose
