#include "battle/events/EventScriptReader.h"

#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Every event as "step or beat: tag | name | value 1 | value 2 | value 3".
std::vector<std::string> Told(const std::vector<NoteEventData>& events) {
    std::vector<std::string> told;
    for (const NoteEventData& event : events) {
        EXPECT_EQ(std::tuple(event.id, event.startTime, event.mustHitSection), std::tuple(-1, -1.0f, true));
        const bool isStep = event.curStep >= 0;
        EXPECT_EQ(isStep ? event.curBeat : event.curStep, -1);
        told.push_back((isStep ? "step " : "beat ") + std::to_string(isStep ? event.curStep : event.curBeat) + ": " +
                       event.tag + " | " + event.eventName + " | " + event.eventData1 + " | " + event.eventData2 +
                       " | " + event.eventData3);
    }
    return told;
}

TEST(EventScript, TellsWhatHappensAtStepsAndBeats) {
    const Game game;
    const struct {
        const char *about, *script;
        std::vector<std::string> steps, beats;
    } cases[] = {
        {"a line of the song, twice",
         "function onStepHit()\n  if curStep == 64 or curStep == 128 then\n    setTextString('sung', 'Round we go')\n"
         "  end\nend",
         {"step 64: makeLuaText- Round we go | Lyric | sung |  Round we go | ",
          "step 128: makeLuaText- Round we go | Lyric | sung |  Round we go | "},
         {}},
        {"a text in another place has none",
         "if curStep == 4 then\r\nmakeLuaText(\"top\",Hey,FF0000)\r\nend",
         {"step 4: makeLuaText-Hey | Lyric |  | Hey | FF0000"},
         {}},
        {"a lyric as an event, with a colour",
         "if curBeat==8 then\ntriggerEvent('Lyric','top','Hey','FF0000')\nend",
         {},
         {"beat 8: makeLuaText-top-Hey | Lyric | top | Hey | FF0000"}},
        {"a change of characters; tabs and blanks are one blank",
         "if curBeat == 8 then\n\ttriggerEvent('Change Character',\t  'bf', 'twin')\nend",
         {},
         {"beat 8: Change Character- bf- twin | Change Character | bf | twin | "}},
        {"any other call; a number that stands there twice counts once, and blocks can share one",
         "if curStep == 16 or curStep == 16 then\n  doTweenZoom('in', 1.2) \nend\nif curStep == 16 then\n flash()\nend",
         {"step 16: doTweenZoom('in', 1.2) | doTweenZoom('in', 1.2) |  |  | ", "step 16: flash() | flash() |  |  | "},
         {}},
        {"what stands below the condition of the other kind belongs to both",
         "if curStep == 1 then\nif curBeat == 2 then\nflash()\nend\nend",
         {"step 1: flash() | flash() |  |  | "},
         {"beat 2: flash() | flash() |  |  | "}},
        {"no moments", "setTextString('sung', 'Now')\nend", {}, {}},
        {"nothing", "", {}, {}},
    };
    for (const auto& [about, script, steps, beats] : cases) {
        EXPECT_EQ(Told(EventScriptReader::ReadStepEvents(script)), steps) << about;
        EXPECT_EQ(Told(EventScriptReader::ReadBeatEvents(script)), beats) << about;
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST(EventScript, LeavesOutWhatItCannotRead) {
    const char* brokenConditions[] = {"if curStep",           "if curStep == 4",           "if curStep > 4 then",
                                      "if curStep == x then", "if curStep == 4 or 5 then", "if curStep == 4.5 then"};
    for (const std::string condition : brokenConditions) {
        const Game game;
        const auto events = EventScriptReader::ReadStepEvents(condition + "\nlost()\nif curStep == 8 then\nkept()");
        EXPECT_THAT(Told(events), ElementsAre("step 8: kept() | kept() |  |  | ")) << condition;
        EXPECT_EQ(game.problems.size(), 1u) << condition;
    }
    const char* brokenCalls[] = {"setTextString('sung')",
                                 "setTextString",
                                 "makeLuaText)a,b(",
                                 "triggerEvent('Lyric', 'x')",
                                 "triggerEvent('Change Character', 'x')",
                                 "triggerEvent 'x'",
                                 "flash)("};
    for (const std::string call : brokenCalls) {
        const Game game;
        const auto events = EventScriptReader::ReadStepEvents("if curStep == 8 then\n" + call + "\nkept()\nend");
        EXPECT_THAT(Told(events), ElementsAre("step 8: kept() | kept() |  |  | ")) << call;
        EXPECT_EQ(game.problems.size(), 1u) << call;
    }
}

}  // namespace
