#include "tools/compose/Chart.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <iterator>
#include <set>
#include <span>
#include <stdexcept>
#include <utility>

namespace compose {
namespace {

constexpr double beatsPerBar = 4;
constexpr double restBetweenPhrases = 1;
constexpr double leastHeld = 1.5;    // what is sung for so long becomes a long arrow,
constexpr double liftBefore = 0.25;  // which ends a moment earlier, so that the finger is free for the next one

struct Arrow {
    double beat, held;
    int lane, key;
};

// The bar's first beat is the strongest, then whole beats, then halves.
int Strength(double beat) {
    for (const double step : {beatsPerBar, 1.0, 0.5}) {
        if (std::fmod(beat, step) == 0) return static_cast<int>(step * 2);
    }
    return 0;
}

int LaneOf(int key, const std::set<int>& keysOfPhrase) {
    if (keysOfPhrase.size() == 1) return 1;
    const auto rank = std::distance(keysOfPhrase.begin(), keysOfPhrase.find(key));
    return static_cast<int>(
        std::lround(3.0 * static_cast<double>(rank) / static_cast<double>(keysOfPhrase.size() - 1)));
}

// With more than four tones some share an arrow, but never two that follow each other.
void AddPhrase(std::vector<Arrow>& arrows, std::span<const Note> phrase) {
    std::set<int> keys;
    for (const Note& note : phrase) keys.insert(note.keys.front());
    for (const Note& note : phrase) {
        const int key = note.keys.front();
        int lane = LaneOf(key, keys);
        if (&note != phrase.data() && lane == arrows.back().lane && key != arrows.back().key) {
            lane += key > arrows.back().key ? 1 : -1;
            lane = lane < 0 ? 1 : lane > 3 ? 2 : lane;
        }
        arrows.push_back({note.beat, note.length < leastHeld ? 0 : note.length - liftBefore, lane, key});
    }
}

std::vector<Arrow> ArrowsOf(std::span<const Note> notes) {
    std::vector<Arrow> arrows;
    while (!notes.empty()) {
        std::size_t size = 1;
        while (size < notes.size() &&
               notes[size].beat - notes[size - 1].beat - notes[size - 1].length < restBetweenPhrases) {
            ++size;
        }
        AddPhrase(arrows, notes.first(size));
        notes = notes.subspan(size);
    }
    return arrows;
}

// The strongest come first, and keep those that are too close to them away.
std::vector<Arrow> Thinned(std::vector<Arrow> arrows, double leastDistance) {
    std::ranges::sort(arrows, {}, [](const Arrow& arrow) { return std::pair(-Strength(arrow.beat), arrow.beat); });
    std::vector<Arrow> kept;
    for (const Arrow& arrow : arrows) {
        const auto isClose = [&](const Arrow& other) { return std::abs(other.beat - arrow.beat) < leastDistance; };
        if (std::ranges::none_of(kept, isClose)) kept.push_back(arrow);
    }
    std::ranges::sort(kept, {}, &Arrow::beat);
    return kept;
}

void AddDoubles(std::vector<Arrow>& arrows) {
    const std::vector<Arrow> single = arrows;
    arrows.clear();
    for (const Arrow& arrow : single) {
        arrows.push_back(arrow);
        if (std::fmod(arrow.beat, beatsPerBar) == 0) arrows.push_back({arrow.beat, 0, 3 - arrow.lane, arrow.key});
    }
}

// One for each bar in which somebody sings; when both do, each has one.
std::string Section(const Score& score, const std::vector<Arrow>& arrows, double bar, bool isPlayer) {
    std::string notes;
    for (const Arrow& arrow : arrows) {
        if (arrow.beat < bar || arrow.beat >= bar + beatsPerBar) continue;
        const double start = score.SecondsAt(arrow.beat), end = score.SecondsAt(arrow.beat + arrow.held);
        char note[80];
        std::snprintf(note, sizeof note, "%s[%.1f, %d, %.1f, \"\", %d]", notes.empty() ? "" : ", ", 1000 * start,
                      arrow.lane, 1000 * (end - start), arrow.key);
        notes += note;
    }
    if (notes.empty()) return "";
    return std::string(R"({"sectionBeats": 4, "mustHitSection": )") + (isPlayer ? "true" : "false") +
           R"(, "sectionNotes": [)" + notes + "]}";
}

}  // namespace

std::string MakeChart(const Score& score, const std::string& song, const Difficulty& difficulty) {
    if (score.tempo != std::round(score.tempo)) throw std::runtime_error("the tempo of a duel must be a whole number");
    const auto sungBy = [&](const std::string& track) {
        const std::vector<Note>& notes = score.tracks.at(track).notes;
        if (std::ranges::any_of(notes, [](const Note& note) { return note.keys.empty(); })) {
            throw std::runtime_error(track + " plays drums, and can't sing a duel");
        }
        return Thinned(ArrowsOf(notes), difficulty.leastDistance);
    };
    const std::vector<Arrow> opponent = sungBy(score.opponent);
    std::vector<Arrow> player = sungBy(score.player);
    if (difficulty.hasDoubles) AddDoubles(player);

    std::string chart = R"({"song": {"song": ")" + song + R"(", "bpm": )" + std::to_string(std::lround(score.tempo)) +
                        R"(, "speed": 1, "needsVoices": true, "notes": [)";
    const char* separator = "\n";
    for (double bar = 0; bar < score.beats; bar += beatsPerBar) {
        for (const bool isPlayer : {false, true}) {
            const std::string section = Section(score, isPlayer ? player : opponent, bar, isPlayer);
            if (section.empty()) continue;
            chart += separator + section;
            separator = ",\n";
        }
    }
    return chart + "\n]}}\n";
}

}  // namespace compose
