/*
 * Marks voices with the side that sings them, in two passes: first by played notes close in time,
 * then by filling the gaps from the voice before. Both passes write to the same two flags, and a
 * voice can have both.
 */
#include "battle/charts/VoiceMatching.h"

#include <algorithm>

namespace game {
namespace {

void MatchByTime(std::span<BoxBaseData> voices, std::span<BoxBaseData> played, float before, float after,
                 bool isSwapped) {
    auto opEnd = voices.begin(), bfEnd = voices.begin();  // up to there, that side has its voices already
    for (BoxBaseData& note : played) {
        const float until = note.start_time + after;
        // Both ends are excluded: for a note at 2 with 0.5 before and 1 after, voices later than
        // 1.5 and earlier than 3 match.
        const auto first = std::ranges::upper_bound(voices, note.start_time - before, {}, &BoxBaseData::start_time);
        // Without a voice nearby, the flags of the played note stay as they were.
        if (first == voices.end() || first->start_time >= until) continue;

        const bool isBf = note.mustHitSection != isSwapped;
        note.isBfVoice = isBf;
        note.isOpVoice = !isBf;
        auto& voice = isBf ? bfEnd : opEnd;
        // Starts where this side stopped, so overlapping windows do not mark a voice twice.
        for (voice = std::max(voice, first); voice != voices.end() && voice->start_time < until; ++voice) {
            (isBf ? voice->isBfVoice : voice->isOpVoice) = true;
            voice->isMapped = true;
        }
    }
}

}  // namespace

void MatchVoices(std::span<BoxBaseData> voices, std::span<BoxBaseData> played, float before, float after,
                 bool isSwapped) {
    MatchByTime(voices, played, before, after, isSwapped);
    // Voices before the first match go to this side.
    bool isBf = true, isOp = false;
    for (BoxBaseData& voice : voices) {
        if (!voice.isBfVoice && !voice.isOpVoice) {
            voice.isBfVoice = isBf;
            voice.isOpVoice = isOp;
        }
        // A voice with both flags passes both on to the unmatched ones after it.
        isBf = voice.isBfVoice;
        isOp = voice.isOpVoice;
    }
}

}  // namespace game
