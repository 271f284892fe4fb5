#include "tools/compose/Chart.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <iterator>
#include <set>
#include <span>
#include <stdexcept>
#include <utility>

namespace compose {
namespace {

constexpr double restBetweenPhrases = 1.5;
constexpr double leastHeld = 1.5;    // what is sung for so long becomes a long arrow,
constexpr double liftBefore = 0.25;  // which ends a moment earlier, so that the finger is free for the next one
constexpr double thumbNeeds = 0.21;  // seconds from one arrow to the next

struct Arrow {
    double beat, held;
    int lane, key;
};

double BarOf(const Note& note) { return std::floor(note.beat / beatsPerBar); }

// The bar's first beat is the strongest, then what is held, then whole beats, then halves.
int Strength(const Note& note) {
    const int held = note.length < leastHeld ? 0 : 2;
    for (const double step : {beatsPerBar, 1.0, 0.5}) {
        if (std::fmod(note.beat, step) == 0) return static_cast<int>(step * 2) + held;
    }
    return held;
}

// The strongest come first, and keep away those that are too close to them, or too many for their bar.
std::vector<Note> Thinned(std::span<const Note> phrase, double leastDistance, int mostInBar) {
    std::vector<Note> notes(phrase.begin(), phrase.end()), kept;
    std::ranges::sort(notes, {}, [](const Note& note) { return std::pair(-Strength(note), note.beat); });
    for (const Note& note : notes) {
        const auto isClose = [&](const Note& other) { return std::abs(other.beat - note.beat) < leastDistance; };
        const auto isInBar = [&](const Note& other) { return BarOf(other) == BarOf(note); };
        if (std::ranges::none_of(kept, isClose) && std::ranges::count_if(kept, isInBar) < mostInBar) {
            kept.push_back(note);
        }
    }
    std::ranges::sort(kept, {}, &Note::beat);
    return kept;
}

// How much a finger's way from one arrow to the next contradicts the melody: up must go to the right, a small step to a
// neighbour, and a tone that is repeated stays.
double Contradiction(int rise, int way) {
    if (rise == 0) return way == 0 ? 0 : 3;
    if (way == 0) return 4;
    if ((rise > 0) != (way > 0)) return 2.5;
    const double wanted = std::abs(rise) < 4 ? 1 : std::abs(rise) < 8 ? 1.6 : 2.5;
    return 0.3 * std::abs(std::abs(way) - wanted);
}

// What speaks against a lane for the next note, after those of the notes before it. When it comes too soon for the same
// thumb, the other one's lanes are better, also for a tone that is repeated.
double CostOf(int lane, std::span<const Note> phrase, std::span<const int> lanes, double tempo) {
    const std::size_t i = lanes.size();
    if (i == 0) return 0;
    const auto key = [&](std::size_t note) { return phrase[note].keys.front(); };
    const int rise = key(i) - key(i - 1), way = lane - lanes[i - 1];
    const double contradiction = Contradiction(rise, way);
    const double forgotten = i > 1 && key(i) == key(i - 2) && lane != lanes[i - 2] ? 1 : 0;
    if ((phrase[i].beat - phrase[i - 1].beat) * 60 / tempo >= thumbNeeds) return contradiction + forgotten;
    const double sameHand = way == 0 ? 4 : lane / 2 == lanes[i - 1] / 2 ? 0.8 : 0;
    return (rise == 0 ? 0 : contradiction) + forgotten + sameHand;
}

// Finds the four arrows for a phrase that contradict its melody least. Its lowest tone tends to the left, its highest
// to the right, so that a tone that returns mostly has the same arrow again.
std::vector<int> LanesOf(std::span<const Note> phrase, double tempo) {
    struct Way {
        double cost = 0;
        std::vector<int> lanes;
    };
    std::set<int> keys;
    for (const Note& note : phrase) keys.insert(note.keys.front());
    std::array<Way, 4> best;  // that end with each of the arrows
    for (const Note& note : phrase) {
        const auto rank = static_cast<double>(std::distance(keys.begin(), keys.find(note.keys.front())));
        const double place = keys.size() == 1 ? 1 : 3 * rank / static_cast<double>(keys.size() - 1);
        std::array<Way, 4> next;
        for (int lane = 0; lane < 4; ++lane) {
            const auto costFrom = [&](const Way& way) { return way.cost + CostOf(lane, phrase, way.lanes, tempo); };
            const Way& before = *std::ranges::min_element(best, {}, costFrom);
            next[lane] = {costFrom(before) + std::abs(lane - place), before.lanes};
            next[lane].lanes.push_back(lane);
        }
        best = std::move(next);
    }
    return std::ranges::min_element(best, {}, &Way::cost)->lanes;
}

std::vector<Arrow> ArrowsOf(std::span<const Note> notes, double tempo, const Difficulty& difficulty) {
    const auto mostInBar = static_cast<int>(std::lround(difficulty.mostASecond * beatsPerBar * 60 / tempo));
    std::vector<Arrow> arrows;
    while (!notes.empty()) {
        std::size_t size = 1;
        while (size < notes.size() &&
               notes[size].beat - notes[size - 1].beat - notes[size - 1].length < restBetweenPhrases) {
            ++size;
        }
        const std::vector<Note> phrase = Thinned(notes.first(size), difficulty.leastDistance, mostInBar);
        const std::vector<int> lanes = LanesOf(phrase, tempo);
        for (std::size_t i = 0; i < phrase.size(); ++i) {
            const Note& note = phrase[i];
            arrows.push_back(
                {note.beat, note.length < leastHeld ? 0 : note.length - liftBefore, lanes[i], note.keys.front()});
        }
        notes = notes.subspan(size);
    }
    return arrows;
}

// Bars begin with two arrows, and quick figures end with them, wherever both hands have time for it.
void AddDoubles(std::vector<Arrow>& arrows) {
    const std::vector<Arrow> single = arrows;
    arrows.clear();
    for (std::size_t i = 0; i < single.size(); ++i) {
        const Arrow& arrow = single[i];
        arrows.push_back(arrow);
        const double before = i > 0 ? arrow.beat - single[i - 1].beat : beatsPerBar;
        const double after = i + 1 < single.size() ? single[i + 1].beat - arrow.beat : beatsPerBar;
        const bool beginsBar = std::fmod(arrow.beat, beatsPerBar) == 0;
        const bool endsFigure = std::fmod(arrow.beat, 1) == 0 && before < 1 && after >= 1;
        if ((beginsBar || endsFigure) && std::min(before, after) >= 0.5) {
            int other = 3 - arrow.lane;
            if (after < 1 && single[i + 1].lane == other) other ^= 1;  // the same hand's other lane
            arrows.push_back({arrow.beat, 0, other, arrow.key});
        }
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

// Whole octaves that bring these notes closest to that key.
int OctavesTo(int key, std::span<const Note> notes) {
    double sum = 0;
    for (const Note& note : notes) sum += note.keys.front();
    return 12 * static_cast<int>(std::lround((key - sum / static_cast<double>(notes.size())) / 12));
}

}  // namespace

std::string MakeChart(const Score& score, const std::string& song, const Difficulty& difficulty) {
    if (score.tempo != std::round(score.tempo)) throw std::runtime_error("the tempo of a duel must be a whole number");
    const auto sungBy = [&](const std::string& track) {
        const std::vector<Note>& notes = score.tracks.at(track).notes;
        if (std::ranges::any_of(notes, [](const Note& note) { return note.keys.empty(); })) {
            throw std::runtime_error(track + " plays drums, and can't sing a duel");
        }
        return ArrowsOf(notes, score.tempo, difficulty);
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

std::string MakeTune(Score duel, const std::string& song) {
    constexpr int middle = 72;          // the key around which all tunes are
    constexpr std::size_t enough = 64;  // notes; the phrase is still sung to its end
    std::vector<Note> tune;
    for (const std::string& track : {duel.player, duel.opponent}) {
        std::vector<Note>& sung = duel.tracks.at(track).notes;
        const int shift = OctavesTo(middle, sung);
        for (Note& note : std::exchange(sung, {})) {
            const auto isSungOver = [&](const Note& other) {
                return note.beat < other.beat + other.length && other.beat < note.beat + note.length;
            };
            if (std::ranges::any_of(tune, isSungOver)) continue;  // both sing: one voice is enough
            for (int& key : note.keys) key += shift;
            tune.push_back(std::move(note));
        }
    }
    std::ranges::sort(tune, {}, &Note::beat);
    for (std::size_t i = enough; i < tune.size(); ++i) {
        if (tune[i].beat - tune[i - 1].beat - tune[i - 1].length >= restBetweenPhrases / 2) tune.resize(i);
    }
    const double silence = (BarOf(tune.front()) - 1) * beatsPerBar;  // one bar is enough to get ready
    for (Note& note : tune) note.beat -= silence;
    duel.tracks.at(duel.player).notes = std::move(tune);
    return MakeChart(duel, song, {.leastDistance = 0.25});
}

}  // namespace compose
