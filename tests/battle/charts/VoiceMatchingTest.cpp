#include "battle/charts/VoiceMatching.h"

#include <gmock/gmock.h>

#include <vector>

using namespace game;

namespace {

std::vector<BoxBaseData> Notes(std::initializer_list<std::pair<float, bool>> timesAndSides) {
    std::vector<BoxBaseData> notes;
    for (const auto& [time, isPlayer] : timesAndSides) {
        notes.emplace_back().start_time = time;
        notes.back().mustHitSection = isPlayer;
    }
    return notes;
}

// Who sings each voice: "b" the player, "o" the opponent, "B" both; behind a "-" if no played note is close.
std::string Singers(std::vector<BoxBaseData> voices, std::vector<BoxBaseData> played, bool isSwapped = false) {
    MatchVoices(voices, played, 0.5f, 1, isSwapped);
    std::string singers;
    for (const BoxBaseData& voice : voices) {
        if (!voice.isMapped) singers += '-';
        singers += voice.isBfVoice && voice.isOpVoice ? 'B' : voice.isBfVoice ? 'b' : voice.isOpVoice ? 'o' : '?';
    }
    return singers;
}

TEST(VoiceMatching, VoicesBelongToTheNotesAroundThem) {
    const auto voices = Notes({{9.5f, false}, {9.6f, false}, {10.9f, false}, {11, false}});
    EXPECT_EQ(Singers(voices, Notes({{10, true}})), "-bbb-b") << "the edges are outside";
    EXPECT_EQ(Singers(voices, Notes({{10, false}})), "-boo-o") << "the first one is the player's, others go on";
    EXPECT_EQ(Singers(voices, Notes({{10, true}}), true), "-boo-o");
    EXPECT_EQ(Singers(voices, Notes({{10, true}, {10.5f, false}})), "-bbBo");
    EXPECT_EQ(Singers(voices, {}), "-b-b-b-b");
}

TEST(VoiceMatching, ANoteKnowsWhetherItIsSung) {
    auto voices = Notes({{10, false}});
    auto played = Notes({{10, false}, {20, false}});
    MatchVoices(voices, played, 0.5f, 1, false);
    EXPECT_TRUE(played[0].isOpVoice);
    EXPECT_FALSE(played[0].isBfVoice);
    EXPECT_FALSE(played[1].isOpVoice);
}

TEST(VoiceMatching, ManyNotesAtOneMomentDoNotHoldTheGameUp) {
    std::vector<BoxBaseData> voices(200000), played(200000);
    MatchVoices(voices, played, 0.5f, 1, false);
    EXPECT_TRUE(voices.back().isOpVoice);
}

}  // namespace
