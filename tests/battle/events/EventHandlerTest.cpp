#include "battle/events/EventHandler.h"

#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"
#include "tests/battle/Play.h"

using namespace game;
using namespace game::ZRB;
using enum NoteEventKind;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

NoteInfo Note(int id, const char* tag = "", bool mustHit = true) { return {id, tag, mustHit}; }

NoteEventItem Item(NoteEventKind kind, int id, std::string name) {
    return {id, "", std::move(name), "", "", "", true, -1, kind, -1, -1};
}

// Stands for the part of a stage that holds the items.
class Stage : public Component {
public:
    std::vector<NoteEventItem> items;
    std::vector<std::string> seen;
    void See(const std::string& what) { seen.push_back(what); }
};
DESCRIBE(Stage, BASE(Component) FIELDS(items) HANDLERS(See))

const World::Files stage = {{"maps/night.xml", R"xml(<object name="Night"><Stage><items>
    <item eventType="TOUCHED_NOTE" noteID="3" mustHitSection="true" onTrigger="See('hurt')" delayTime="0.5"/>
    <item eventType="TOUCHED_NOTE" noteID="-2" mustHitSection="true" onTrigger="See('any')"/>
    <item eventType="GENERATE_NOTE" noteID="1" noteTag="ghost" onTrigger="See('ghost')" ignoreGenerateNote="true"/>
    <item eventType="GENERATE_NOTE" noteID="1" onTrigger="See('shown')"/>
    <item eventType="NONE" noteID="-2" onTrigger="See('never')"/>
    <item noteID="3" mustHitSection="false" noteTag="old" triggerType="Lyric"/>
    <item noteTag="intro" startTimes="4.5, 9" triggerType="Lyric" mappingEventData2="Ready?"/>
</items></Stage></object>)xml"}};

Stage& OpenStage() { return *Instantiate(Resources::Load<Template>("maps/night")->Root()).Get<Stage>(); }

TEST(EventHandler, FiresTheFirstItemThatFits) {
    const struct {
        const char* about;
        NoteEventKind kind;
        NoteInfo note;
        bool isTakenOver;
        std::vector<std::string> seen;
    } cases[] = {
        {"the id counts, and the first item before the second", TOUCHED_NOTE, Note(3), true, {"hurt"}},
        {"an item for all ids", TOUCHED_NOTE, Note(7), true, {"any"}},
        {"another tag", TOUCHED_NOTE, Note(3, "fire"), false, {}},
        {"the other side", TOUCHED_NOTE, Note(3, "", false), false, {}},
        {"another kind", MISS_NOTE, Note(3), false, {}},
        {"a note that is not created", GENERATE_NOTE, Note(1, "ghost", false), true, {"ghost"}},
        {"a note that is created all the same", GENERATE_NOTE, Note(1, "", false), false, {"shown"}},
        {"an item that is switched off", NONE, Note(3, "", false), false, {}},
    };
    for (const auto& [about, kind, note, isTakenOver, seen] : cases) {
        Game game(stage);
        const Stage& copy = OpenStage();
        Object::Create("events").Add<EventHandler>().AppendNoteEventListener(copy.items);
        EXPECT_EQ(EventHandler::ins->HandleEvent(kind, note), isTakenOver) << about;
        game.Step(2, 0.6f);
        EXPECT_EQ(copy.seen, seen) << about;
        EXPECT_THAT(game.problems, IsEmpty());
    }
}

TEST(EventHandler, AStageSaysWhenAnEventOfTheChartIsDue) {
    const Game game(stage);
    const NoteEventItem& event = OpenStage().items.back();
    EXPECT_THAT(event.startTimes, ElementsAre(4.5f, 9));
    EXPECT_EQ(event.triggerType, NoteTriggerType::Lyric);
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST(EventHandler, AnEventOfTheChartNeedsOnlyItsTag) {
    const Game game(stage);
    auto& events = Object::Create("events").Add<EventHandler>();
    events.AppendNoteEventListener(OpenStage().items);
    EXPECT_TRUE(events.HandleEvent(DATA_MUSIC_TRIGGER, Note(-1, "intro")));
    EXPECT_TRUE(events.HandleEvent(DATA_MUSIC_TRIGGER, Note(3, "old", false)))
        << "what is said counts, before or after";
    EXPECT_FALSE(events.HandleEvent(DATA_MUSIC_TRIGGER, Note(-1, "old")));
}

TEST(EventHandler, FiresLaterWhateverIsAddedMeanwhileButNotOnceItIsGone) {
    Game game(stage);
    const Stage& copy = OpenStage();
    auto& events = Object::Create("events").Add<EventHandler>();
    events.AppendNoteEventListener(copy.items);
    events.HandleEvent(TOUCHED_NOTE, Note(3));
    for (int i = 0; i < 100; ++i) events.AppendNoteEventListener(copy.items);
    game.Step(1, 0.4f);
    EXPECT_THAT(copy.seen, IsEmpty());
    game.Step(1, 0.2f);
    EXPECT_THAT(copy.seen, ElementsAre("hurt"));

    events.HandleEvent(TOUCHED_NOTE, Note(3));
    events.object().DestroyNow();
    game.Step(2, 1);
    EXPECT_THAT(copy.seen, ElementsAre("hurt"));
    EXPECT_FALSE(EventHandler::ins);
}

TEST(EventHandler, EventsOfTheChartHappenOnlyInAPlay) {
    Game game;
    auto& events = Object::Create("events").Add<EventHandler>();
    events.AppendNoteEventListener({Item(DATA_MUSIC_TRIGGER, 0, "first"), Item(DATA_MUSIC_TRIGGER, 1, "second")});
    std::vector<std::string> seen;
    for (NoteEventItem& item : events.noteEvents) item.onTrigger.Add(events, [&] { seen.push_back(item.eventName); });
    events.noteEvents.back().delayTime = 0.5f;
    EXPECT_TRUE(events.HandleEvent(DATA_MUSIC_TRIGGER, Note(0)));
    EXPECT_THAT(seen, IsEmpty()) << "nobody plays";

    Object::Create("play").Add<Play>();
    EXPECT_TRUE(events.HandleEvent(DATA_MUSIC_TRIGGER, Note(1)));
    EXPECT_TRUE(events.HandleEvent(DATA_MUSIC_TRIGGER, Note(0)));
    EXPECT_FALSE(events.HandleEvent(DATA_MUSIC_TRIGGER, Note(2)));
    EXPECT_THAT(seen, ElementsAre("first"));
    game.Step(2, 0.5f);
    EXPECT_THAT(seen, ElementsAre("first", "second"));
}

TEST(NoteEventData, IsDueAtATimeOrAtAStepOrABeat) {
    const NoteEventData timed(-1, "intro", "Lyric", "", "", "", 4.5f, true);
    EXPECT_EQ(std::tuple(timed.mustHitSection, timed.startTime, timed.curStep, timed.curBeat),
              std::tuple(true, 4.5f, -1, -1));
    const NoteEventData counted(-1, "intro", "Lyric", "", "", "", false, -1, 16, -1);
    EXPECT_EQ(std::tuple(counted.mustHitSection, counted.startTime, counted.curStep, counted.curBeat),
              std::tuple(false, -1.0f, 16, -1));
}

TEST(NoteEventItem, IsMadeFromAnEventOfAChart) {
    const struct {
        const char* name;
        NoteTriggerType type;
    } cases[] = {{"Screen Shake", NoteTriggerType::Screen_Shake},
                 {"Lyric", NoteTriggerType::Lyric},
                 {"add camera zoom", NoteTriggerType::None},
                 {"8", NoteTriggerType::Set_Cam_Zoom},
                 {"", NoteTriggerType::None}};
    for (const auto& [name, type] : cases) EXPECT_EQ(Item(TOUCHED_NOTE, 0, name).triggerType, type) << name;

    NoteEventItem item(-1, "", "", "a", "b", "c", true, 0, DATA_MUSIC_TRIGGER, 0, 0);
    for (const float time : {2.5f, 1.0f, 2.5f, -1.0f, std::nanf("")}) item.AddStartTime(time);
    for (const int count : {8, 4, 8, 0}) {
        item.AddCurStep(count);
        item.AddCurBeat(count);
    }
    EXPECT_THAT(item.startTimes, ElementsAre(0, 1, 2.5f)) << "the start is a time, but no step or beat";
    EXPECT_THAT(item.curSteps, ElementsAre(4, 8));
    EXPECT_THAT(item.curBeats, ElementsAre(4, 8));
    EXPECT_EQ(item.mappingEventData3, "c");
}

}  // namespace
