#include "tools/compose/Chart.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <iterator>
#include <set>
#include <stdexcept>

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

void AddPhrase(std::vector<Arrow>& arrows, const Note* begin, const Note* end) {
    std::set<int> keys;
    for (const Note* note = begin; note != end; ++note) keys.insert(note->keys.front());
    for (const Note* note = begin; note != end; ++note) {
        const int key = note->keys.front();
        int lane = LaneOf(key, keys);
        if (note != begin && lane == arrows.back().lane && key != arrows.back().key) {
            const int next = lane + (key > arrows.back().key ? 1 : -1);  // another tone, another arrow
            lane = next < 0 ? 1 : next > 3 ? 2 : next;
        }
        arrows.push_back({note->beat, note->length < leastHeld ? 0 : note->length - liftBefore, lane, key});
    }
}

std::vector<Arrow> ArrowsOf(const std::vector<Note>& notes) {
    std::vector<Arrow> arrows;
    for (const Note *begin = notes.data(), *last = begin + notes.size(); begin != last;) {
        const Note* end = begin + 1;
        while (end != last && end->beat - (end[-1].beat + end[-1].length) < restBetweenPhrases) ++end;
        AddPhrase(arrows, begin, end);
        begin = end;
    }
    return arrows;
}

std::vector<Arrow> Thinned(const std::vector<Arrow>& arrows, double leastDistance) {
    std::vector<Arrow> kept;
    std::ranges::copy_if(arrows, std::back_inserter(kept), [&](const Arrow& arrow) {
        return std::ranges::none_of(arrows, [&](const Arrow& other) {
            return std::abs(other.beat - arrow.beat) < leastDistance && Strength(other.beat) > Strength(arrow.beat);
        });
    });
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
        return Thinned(ArrowsOf(score.tracks.at(track).notes), difficulty.leastDistance);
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
