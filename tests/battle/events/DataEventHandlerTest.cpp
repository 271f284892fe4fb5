#include "battle/events/DataEventHandler.h"

#include "battle/events/EventHandler.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"
#include "tests/battle/Play.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

// Knows the time, and has a chart.
class SongClock : public MusicController {
public:
    float time = 0;
    float GetCurrentTimePlay() const override { return time; }

protected:
    void OnStart() override {}
    void OnFrame() override {}
};
DESCRIBE(SongClock, BASE(MusicController))

// A stage whose items have been added to those that the play looks through. Which of them have fired is in `seen`.
class EventsOfASong : public testing::Test {
protected:
    EventsOfASong() {
        play = Play::OnStage();
        SongClock& music = play->object().Add<SongClock>();
        clock = music;
        play->musicController = music;
        music.levelData = play->object().Add<LevelData>();
        music.levelData->bpm = 120;
        Object::Create("events").Add<ZRB::EventHandler>();
    }
    DataEventHandler& Open(const std::string& xml) {
        game.Write("stage.xml", "<object>" + xml + "</object>");
        Resources::ReleaseUnused();
        game.Step();
        ZRB::EventHandler::ins->noteEvents.clear();
        auto& events = *Instantiate(Resources::Load<Template>("stage")->Root()).Get<DataEventHandler>();
        ZRB::EventHandler::ins->AppendNoteEventListener(events.listNoteEvents);
        for (ZRB::NoteEventItem& item : ZRB::EventHandler::ins->noteEvents) {
            item.onTrigger.Add(*play, [&] { seen.push_back(item.eventName); });
        }
        return events;
    }
    std::vector<std::string> SeenAt(float time) {
        clock->time = time;
        seen.clear();
        game.Step();
        return seen;
    }

    Game game;
    Ref<Play> play;
    Ref<SongClock> clock;
    std::vector<std::string> seen;
};

const std::string item = R"(<item eventType="DATA_MUSIC_TRIGGER" noteID="-1" mustHitSection="true" )";

TEST_F(EventsOfASong, HappenOnceAtTheirTimeStepOrBeat) {
    Open("<DataEventHandler><listNoteEvents>" + item + R"(noteTag="t" eventName="time" startTimes="2, 9"/>)" + item +
         R"(noteTag="s" eventName="step" curSteps="16"/>)" + item + R"(noteTag="b" eventName="beat" curBeats="4"/>)" +
         "</listNoteEvents></DataEventHandler>");
    EXPECT_THAT(SeenAt(1.99f), IsEmpty());
    EXPECT_THAT(SeenAt(2), ElementsAre("time", "step", "beat"));
    EXPECT_THAT(SeenAt(1), IsEmpty());
    EXPECT_THAT(SeenAt(3), IsEmpty());
    play->gameState = GameState::PAUSE;
    EXPECT_THAT(SeenAt(10), IsEmpty());
    play->gameState = GameState::PLAYING;
    EXPECT_THAT(SeenAt(10), ElementsAre("time"));
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(EventsOfASong, FollowTheTempoOfTheChart) {
    LevelData& chart = *clock->levelData;
    const auto stepAndBeat = [](float time) {
        return std::pair(DataEventHandler::StepAtTime(time), DataEventHandler::BeatAtTime(time));
    };
    EXPECT_EQ(stepAndBeat(2), std::pair(16, 4));

    // 120 for a minute, 150 from then on, 60 from 70 s on.
    BPMInfo first(0, 60, 120, 150);
    chart.listBPMChanged = {first, first.Next(70, 60)};
    const struct {
        float time;
        int step, beat;
    } cases[] = {{59.99f, 479, 119}, {60, 480, 120}, {62, 500, 125}, {70, 580, 145}, {72, 588, 147}, {130, 820, 205}};
    clock->bpm = 999;  // of wherever the music was last
    for (const auto& [time, step, beat] : cases) EXPECT_EQ(stepAndBeat(time), std::pair(step, beat)) << time;

    clock->levelData = nullptr;
    EXPECT_EQ(stepAndBeat(2), std::pair(-1, -1));
}

TEST_F(EventsOfASong, ComeFromFilesWhereTheStageNamesNoMoments) {
    game.Write("old.json", R"({"song": {"notes": [
        {"sectionNotes": []},
        {"mustHitSection": true, "sectionNotes": [[1500, -1, "Zoom", "1", "2"], [1600, 3, 5]]},
        {"sectionNotes": [[1700, 2, "Zoom"]]}]}})");
    game.Write("new.json", R"({"song": {"events": [[4000, [["Flash", "a", "b"], ["Flash", "a", "b", "c"]]]]}})");
    game.Write("script.lua", "if curBeat == 9 then\nboom()\nend\nif curStep == 8 then\nbang()\nend");
    const auto tagsAndValues = [](const DataEventHandler& events) {
        std::vector<std::string> told;
        for (const NoteEventData& event : events.listNoteEventsDataRuntime) {
            told.push_back(Format("{0} {1} {2} [{3}]", event.id, event.tag, event.mustHitSection ? "player" : "other",
                                  event.eventData3));
        }
        return told;
    };
    const std::string listeners = "<listNoteEvents>" + item + R"(noteTag="Flash-a-b" eventName="flash"/>)" + item +
                                  R"xml(noteTag="boom()" eventName="boom"/></listNoteEvents></DataEventHandler>)xml";
    const std::string files = R"(asset="old" eventJsonV2="new" eventLua="script")";

    const DataEventHandler& events = Open("<DataEventHandler " + files + ">" + listeners);
    EXPECT_THAT(SeenAt(3), IsEmpty());
    EXPECT_THAT(tagsAndValues(events), ElementsAre("-1 Zoom player []", "3 5 player []", "2 Zoom other []",
                                                   "-1 Flash-a-b player []", "-1 Flash-a-b player [\"c\"]",
                                                   "-1 bang() player []", "-1 boom() player []", "-1 bang() player []"))
        << "what stands behind a beat belongs to it, too";
    EXPECT_THAT(SeenAt(4.5f), ElementsAre("flash", "flash", "boom"));

    const DataEventHandler& converted =
        Open("<DataEventHandler isConvertEventV1ToV2=\"true\" asset=\"old\">" + listeners);
    SeenAt(0);
    EXPECT_THAT(tagsAndValues(converted), ElementsAre("-1 Zoom-1-2 player []", "3 5-- player []", "2 Zoom-- other []"));
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(EventsOfASong, LoseOnlyWhatIsBroken) {
    game.Write("old.json", R"({"song": {"notes": [7, {"sectionNotes": "x"},
        {"sectionNotes": [["soon", -1, "a"], [1, "b"], [], 5, [1500, -1, "kept"]]}]}})");
    game.Write("new.json", R"({"song": {"events": [[], [null, [["a"]]], [4000, 3], [4000, ["a", ["kept"]]]]}})");
    game.Write("torn.json", R"({"song": {"events": [[4000, )");
    DataEventHandler& events = Open(R"(<DataEventHandler asset="old" eventJsonV2="new"/>)");
    game.Step();
    ASSERT_THAT(events.listNoteEventsDataRuntime, SizeIs(2));
    for (const NoteEventData& event : events.listNoteEventsDataRuntime) EXPECT_EQ(event.eventName, "kept");
    EXPECT_THAT(game.problems, SizeIs(10));
    events.SetData(Resources::Load<TextAsset>("torn"));
    events.ExportNoteEventDataFromJson();
    EXPECT_THAT(events.listNoteEventsDataRuntime, SizeIs(3)) << "those of the chart again";
}

TEST_F(EventsOfASong, CanBeSkipped) {
    DataEventHandler& events =
        Open("<DataEventHandler><listNoteEvents>" + item +
             R"(noteTag="t" eventName="event" startTimes="5, 30, 30.5"/></listNoteEvents></DataEventHandler>)");
    SeenAt(0);
    events.SkipEventToTime(30);
    EXPECT_THAT(SeenAt(31), ElementsAre("event"));
}

}  // namespace
