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
constexpr double thumbNeeds = 0.21;  // seconds from the end of an arrow to the next one of the same thumb;
constexpr double thumbCan = 0.17;    // it can do with this, but not with less

struct Arrow {
    double beat, start, end;  // the last two in seconds; what isn't held ends at once
    int key, lane = 0;
};

Arrow ArrowOf(const Note& note, const Score& score) {
    const double end = note.length < leastHeld ? note.beat : note.beat + note.length - liftBefore;
    return {note.beat, score.SecondsAt(note.beat), score.SecondsAt(end), note.keys.front()};
}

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

// Lanes for the first arrows of a phrase, and what speaks against them.
struct Way {
    double cost = 0;
    std::vector<int> lanes;
    std::array<int, 2> last = {-1, -1};  // arrow of the left and the right thumb
};

// What speaks against a lane for the next arrow: the melody, and a thumb that must hurry. In quick runs, where the
// thumbs take turns, each of them follows the melody by itself.
double CostOf(int lane, std::span<const Arrow> phrase, const Way& way) {
    const int next = static_cast<int>(way.lanes.size()), own = way.last[lane / 2];
    if (next == 0) return 0;
    const auto isQuick = [&](int arrow) {
        return arrow > 0 && phrase[arrow].start - phrase[arrow - 1].start < thumbCan;
    };
    const int before = isQuick(next) && isQuick(next - 1) ? next - 2 : next - 1;
    double cost = Contradiction(phrase[next].key - phrase[before].key, lane - way.lanes[before]);
    const bool isForgotten = next > 1 && phrase[next].key == phrase[next - 2].key && lane != way.lanes[next - 2];
    if (isForgotten) cost += 1;

    const double time = own < 0 ? thumbNeeds : phrase[next].start - phrase[own].end;
    if (time < thumbCan) return cost + 10;
    if (time < thumbNeeds) return cost + (lane == way.lanes[own] ? 5 : 2.5);
    return cost;
}

// Finds the four arrows for a phrase that contradict its melody least, and that two thumbs can play. Its lowest tone
// tends to the left, its highest to the right, so that a tone that returns mostly has the same arrow again.
void ChooseLanes(std::span<Arrow> phrase) {
    constexpr std::size_t enough = 200;  // ways that are followed on: the best ones
    std::set<int> keys;
    for (const Arrow& arrow : phrase) keys.insert(arrow.key);
    std::vector<Way> ways(1);
    for (const Arrow& arrow : phrase) {
        const auto rank = static_cast<double>(std::distance(keys.begin(), keys.find(arrow.key)));
        const double place = keys.size() == 1 ? 1 : 3 * rank / static_cast<double>(keys.size() - 1);
        std::vector<Way> longer;
        for (const Way& way : ways) {
            for (int lane = 0; lane < 4; ++lane) {
                Way& next = longer.emplace_back(way);
                next.cost += CostOf(lane, phrase, way) + std::abs(lane - place);
                next.last[lane / 2] = static_cast<int>(way.lanes.size());
                next.lanes.push_back(lane);
            }
        }
        std::ranges::sort(longer, {}, &Way::cost);
        longer.resize(std::min(longer.size(), enough));
        ways = std::move(longer);
    }
    for (std::size_t i = 0; i < phrase.size(); ++i) phrase[i].lane = ways.front().lanes[i];
}

std::vector<Arrow> ArrowsOf(std::span<const Note> notes, const Score& score, const Difficulty& difficulty) {
    const auto mostInBar = static_cast<int>(std::lround(difficulty.mostASecond * beatsPerBar * 60 / score.tempo));
    std::vector<Arrow> arrows;
    while (!notes.empty()) {
        std::size_t size = 1;
        while (size < notes.size() &&
               notes[size].beat - notes[size - 1].beat - notes[size - 1].length < restBetweenPhrases) {
            ++size;
        }
        const std::size_t before = arrows.size();
        for (const Note& note : Thinned(notes.first(size), difficulty.leastDistance, mostInBar)) {
            arrows.push_back(ArrowOf(note, score));
        }
        ChooseLanes(std::span(arrows).subspan(before));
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
        const bool areThumbsFree = i == 0 || arrow.start - single[i - 1].end >= thumbCan;
        if ((beginsBar || endsFigure) && std::min(before, after) >= 0.5 && areThumbsFree) {
            int other = 3 - arrow.lane;
            if (after < 1 && single[i + 1].lane == other) other ^= 1;  // the same hand's other lane
            arrows.push_back({arrow.beat, arrow.start, arrow.start, arrow.key, other});
        }
    }
}

// One for each bar in which somebody sings; when both do, each has one.
std::string Section(const std::vector<Arrow>& arrows, double bar, bool isPlayer) {
    std::string notes;
    for (const Arrow& arrow : arrows) {
        if (arrow.beat < bar || arrow.beat >= bar + beatsPerBar) continue;
        char note[80];
        std::snprintf(note, sizeof note, "%s[%.1f, %d, %.1f, \"\", %d]", notes.empty() ? "" : ", ", 1000 * arrow.start,
                      arrow.lane, 1000 * (arrow.end - arrow.start), arrow.key);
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
        return ArrowsOf(notes, score, difficulty);
    };
    const std::vector<Arrow> opponent = sungBy(score.opponent);
    std::vector<Arrow> player = sungBy(score.player);
    if (difficulty.hasDoubles) AddDoubles(player);

    std::string chart = R"({"song": {"song": ")" + song + R"(", "bpm": )" + std::to_string(std::lround(score.tempo)) +
                        R"(, "speed": 1, "needsVoices": true, "notes": [)";
    const char* separator = "\n";
    for (double bar = 0; bar < score.beats; bar += beatsPerBar) {
        for (const bool isPlayer : {false, true}) {
            const std::string section = Section(isPlayer ? player : opponent, bar, isPlayer);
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
