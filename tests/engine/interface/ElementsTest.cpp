#include "engine/input/Input.h"
#include "engine/interface/Button.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/DropDown.h"
#include "engine/interface/ScrollList.h"
#include "engine/interface/Slider.h"
#include "engine/interface/TextInput.h"
#include "engine/interface/Toggle.h"
#include "engine/objects/Describe.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> heard;

class Scribe : public Component {
public:
    void Hear(const std::string& text) { heard.push_back(text); }
    void HearInt(int number) { heard.push_back(Format("{0}", number)); }
    void HearFloat(float number) { heard.push_back(Format("{0:0.00}", number)); }
};
DESCRIBE(Scribe, BASE(Component) HANDLERS(Hear, HearInt, HearFloat))

class Fingers : public World {
public:
    explicit Fingers(const std::string& canvas)
        : World(
              {{"scenes/S.xml", "<scene><object name=\"Canvas\"><Canvas/><Scribe/>" + canvas + "</object></scene>"}}) {
        heard.clear();
        Open("S");
        Step(2);
        EXPECT_THAT(problems, IsEmpty());
    }
    void Touch(TouchPhase phase, Vector2 place, int finger = 0) {
        Input::FeedTouch(finger, phase, place);
        Step();
    }
    void Tap(Vector2 place) {
        Touch(TouchPhase::Began, place);
        Touch(TouchPhase::Ended, place);
    }
    void Drag(Vector2 from, Vector2 to, int steps = 10) {
        Touch(TouchPhase::Began, from);
        for (int i = 1; i <= steps; ++i) {
            Touch(TouchPhase::Moved, from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps)));
        }
        Step(10);  // held still, so that nothing rolls on
        Touch(TouchPhase::Ended, to);
    }
};

std::vector<std::string> TakeHeard() { return std::exchange(heard, {}); }

TEST(Pointer, GoesToTheTopMostThing) {
    Fingers world(R"xml(
        <object name="Low" anchor="0 0" position="200 200" size="200 200"><Button onClick="Hear('low')"/>
            <object name="Badge" size="50 50"><Image/></object>
        </object>
        <object name="High" anchor="0 0" position="300 200" size="100 100"><Button onClick="Hear('high')"/></object>
        <object name="Lid" anchor="0 0" position="200 290" size="200 20"><Image/></object>
        <object name="Faded" anchor="0 0" position="200 200" size="400 400"><Image color="#00000000"/></object>
        <object name="Growing" anchor="0 0" position="200 200" size="900 900" scale="0 0"><Button onClick="Hear('growing')"/></object>
        <object name="Window" anchor="0 0" position="600 200" size="100 100"><ClipArea/>
            <object name="Wide" size="300 100"><Button onClick="Hear('wide')"/></object>
        </object>
        <object name="Off" anchor="0 0" position="600 200" size="60 60"><Button interactable="false" onClick="Hear('off')"/></object>)xml");
    for (const auto& [place, expected] :
         {std::tuple{Vector2(200, 200), "low"},  // on the badge, which lies on the button
          {Vector2(280, 200), "high"},
          {Vector2(200, 290), ""},  // the lid keeps it
          {Vector2(480, 200), ""},  // outside of the window
          {Vector2(640, 200), "wide"},
          {Vector2(600, 200), ""}}) {  // a disabled button lets nothing through
        world.Tap(place);
        EXPECT_EQ(testing::PrintToString(TakeHeard()), *expected ? Format("{ \"{0}\" }", expected) : "{}");
    }
    world.Drag({200, 160}, {700, 600});
    EXPECT_THAT(TakeHeard(), IsEmpty()) << "lifted outside of the button";
}

TEST(Pointer, PrefersTheHigherCanvas) {
    Fingers world(R"xml(<object name="A" size="200 200"><Button onClick="Hear('first')"/></object>)xml");
    Object& above = Instantiate(*Scenes::FindObject("Canvas"));
    above.Get<Canvas>()->sortingOrder = -1;
    above.Find("A")->Get<Button>()->onClick.Add(above, [] { heard.emplace_back("copy"); });
    world.Tap({360, 640});
    EXPECT_THAT(TakeHeard(), ElementsAre("first"));
    above.Get<Canvas>()->sortingOrder = 0;  // then the later one lies on top
    world.Step(20);                         // else it is a double tap on the first
    world.Tap({360, 640});
    EXPECT_THAT(TakeHeard(), ElementsAre("first", "copy"));

    Object& eye = Object::Create("Camera");
    above.Get<Canvas>()->camera = eye.Add<Camera>();
    Scenes::FindObject("Canvas")->SetActive(false);
    world.Step();
    world.Tap({360, 640});
    EXPECT_THAT(TakeHeard(), ElementsAre("first", "copy"));
    eye.SetActive(false);
    world.Tap({360, 640});
    EXPECT_THAT(TakeHeard(), IsEmpty()) << "no camera shows it";
}

TEST(Pointer, KeepsADoubleTapFromWhatItBringsUp) {
    Fingers world(R"xml(
        <object name="Next" size="200 200"><Button onClick="Next/SetActive(false); Panel/SetActive(true); Hear('next')"/></object>
        <object name="Panel" size="400 400" active="false"><Button onClick="Hear('pay')"/></object>)xml");
    world.Tap({360, 640});
    world.Step(8);
    world.Tap({370, 650});
    EXPECT_THAT(TakeHeard(), ElementsAre("next"));
    world.Tap({250, 640});  // meant for the panel: it is elsewhere
    world.Tap({360, 640});
    EXPECT_THAT(TakeHeard(), ElementsAre("pay", "pay"));
}

TEST(Pointer, KeepsADoubleTapFromWhatCoversTheTappedThing) {
    Fingers world(R"xml(
        <object name="Open" size="200 200"><Button onClick="Panel/SetActive(true)"/></object>
        <object name="Panel" size="400 400" active="false"><Button onClick="Hear('close')"/></object>)xml");
    world.Tap({360, 640});
    world.Step(8);
    world.Tap({370, 650});
    EXPECT_THAT(TakeHeard(), IsEmpty());
    world.Step(20);
    world.Tap({360, 640});
    EXPECT_THAT(TakeHeard(), ElementsAre("close"));
}

TEST(Pointer, KnowsADoubleTapWhateverAFrameTakes) {
    const struct {
        float apart, frame;  // seconds
        bool isDouble;
    } cases[] = {{0.2f, 0.02f, true}, {0.2f, 0.5f, true}, {0.4f, 0.02f, false}, {0.4f, 0.5f, false}};
    for (const auto& [apart, frame, isDouble] : cases) {
        Fingers world(R"xml(
            <object name="Next" size="200 200"><Button onClick="Next/SetActive(false); Panel/SetActive(true)"/></object>
            <object name="Panel" size="400 400" active="false"><Button onClick="Hear('pay')"/></object>)xml");
        world.Tap({360, 640});
        float passed = 0;
        while (passed + frame < apart) {
            world.Step(1, frame);
            passed += frame;
        }
        Input::FeedTouch(0, TouchPhase::Began, {360, 640}, passed + frame - apart);
        world.Step(1, frame);
        world.Touch(TouchPhase::Ended, {360, 640});
        EXPECT_EQ(TakeHeard().empty(), isDouble) << apart << " s apart, in frames of " << frame;
    }
}

TEST(Pointer, LeavesAPanelThatAnotherFingerCloses) {
    Fingers world(R"xml(
        <object name="Panel" size="400 400">
            <object position="-100 0" size="100 100"><Button onClick="Panel/SetActive(false); Hear('close')"/></object>
            <object position="100 0" size="100 100"><Button onClick="Hear('pay')"/></object>
        </object>)xml");
    for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
        Input::FeedTouch(0, phase, {260, 640});
        Input::FeedTouch(1, phase, {460, 640});
        world.Step();
    }
    EXPECT_THAT(TakeHeard(), ElementsAre("close"));
}

TEST(ScrollArea, TakesTheFingerFromAButton) {
    Fingers world(R"xml(<object name="View" size="400 400"><ScrollArea content="Rows"/>
        <object name="Rows" size="400 1000"><Image/>
            <object name="Row" anchor="0.5 1" position="0 -200" size="400 300"><Button onClick="Hear('click')"/></object>
        </object></object>)xml");
    const auto& area = *Scenes::Find<ScrollArea>();
    const Object& row = *Scenes::FindObject("Canvas/View/Rows/Row");
    world.Tap({360, 640});
    EXPECT_THAT(TakeHeard(), ElementsAre("click"));
    const float before = row.WorldPosition().y;
    world.Drag({360, 600}, {360, 760});
    EXPECT_THAT(TakeHeard(), IsEmpty());
    EXPECT_NEAR(row.WorldPosition().y - before, 160, 20)
        << "it follows the finger, after the short way in which it could still be a tap";
    world.Step(60);
    world.Drag({360, 500}, {360, 900});
    world.Drag({360, 500}, {360, 900});
    world.Step(60);
    EXPECT_EQ(area.position.y, 0) << "back from beyond its end";
    EXPECT_NEAR(row.WorldPosition().y, 640 - 200 + 1000 - 200, 0.5f);

    world.Touch(TouchPhase::Began, {360, 700});
    for (int y = 700; y > 500; y -= 40) world.Touch(TouchPhase::Moved, {360, y});
    world.Touch(TouchPhase::Ended, {360, 500});
    const float left = area.position.y;
    world.Step(5);
    EXPECT_GT(area.position.y, left) << "it rolls on";
    world.Tap({360, 640});
    EXPECT_THAT(TakeHeard(), IsEmpty()) << "a touch on a rolling list only stops it";
    const float stopped = area.position.y;
    world.Step(5);
    EXPECT_EQ(area.position.y, stopped);
}

TEST(ScrollArea, StaysWithTheFingerWhenItGetsNewRows) {
    Fingers world(R"xml(<object name="View" size="400 400"><ScrollArea content="Rows"/>
        <object name="Rows" size="400 1000"><object name="Row" size="400 1000"><Button/></object></object></object>)xml");
    Object& rows = *Scenes::FindObject("Canvas/View/Rows");
    world.Touch(TouchPhase::Began, {360, 600});
    world.Touch(TouchPhase::Moved, {360, 620});
    const float before = rows.WorldPosition().y;
    rows.Children().front()->Destroy();
    world.Touch(TouchPhase::Moved, {360, 650});
    world.Touch(TouchPhase::Moved, {360, 680});
    EXPECT_NEAR(rows.WorldPosition().y - before, 60, 0.5f);
    world.Touch(TouchPhase::Ended, {360, 680});
    world.Step(120);
    const float after = rows.WorldPosition().y;
    world.Touch(TouchPhase::Began, {360, 500}, 1);
    world.Touch(TouchPhase::Moved, {360, 501}, 1);
    EXPECT_NEAR(rows.WorldPosition().y, after, 2) << "it doesn't jump to the next finger";
}

TEST(ScrollArea, FollowsTheMouseWheel) {
    Fingers world(R"xml(<object name="List" size="400 800"><ScrollArea content="Rows"/>
        <object name="Rows" size="400 2000">
            <object name="Strip" anchor="0.5 1" position="0 -100" size="400 200">
                <ScrollArea content="Cards" horizontal="true" vertical="false"/><object name="Cards" size="900 200"/>
            </object>
        </object></object>
        <object name="Tabs" position="0 500" size="400 100">
            <ScrollArea content="Row" horizontal="true" vertical="false"/><object name="Row" size="900 100"/>
        </object>
        <object name="Volume" position="0 -500" size="400 100"><Slider value="0.5"/></object>)xml");
    const auto positionOf = [](const char* name) { return Scenes::FindObject(name)->Get<ScrollArea>()->position; };
    const auto roll = [&](Vector2 place, float notches) {
        Input::FeedWheel(place, notches);
        world.Step();
    };
    roll({360, 940}, -1);
    roll({360, 940}, -1);
    EXPECT_LT(positionOf("Canvas/List").y, 0.9f) << "also over a strip that goes sideways";
    EXPECT_EQ(positionOf("Canvas/List/Rows/Strip").x, 0);
    roll({360, 640}, 50);
    EXPECT_EQ(positionOf("Canvas/List").y, 1) << "no farther than to its beginning";
    roll({360, 1140}, -1);
    EXPECT_GT(positionOf("Canvas/Tabs").x, 0) << "what only goes sideways does so";
    roll({360, 140}, -1);
    EXPECT_EQ(Scenes::Find<Slider>()->value, 0.5f) << "a slider is no list";
}

TEST(ScrollArea, KeepsItsPlaceWhileItsContentGrows) {
    Fingers world(R"xml(<object name="View" size="400 400"><ScrollArea content="Rows" onScroll=""/>
        <object name="Rows" size="400 100"/></object>)xml");
    auto& area = *Scenes::Find<ScrollArea>();
    area.position.y = 0.25f;
    world.Step();
    Object& rows = *Scenes::FindObject("Canvas/View/Rows");
    for (const float height : {800.0f, 1200.0f}) {
        rows.layout->size.y = height;
        world.Step();
        EXPECT_EQ(area.position.y, 0.25f);
        EXPECT_NEAR(rows.WorldPosition().y - rows.Size().y / 2, 640 - 200 - 0.25f * (height - 400), 0.01f);
    }
}

TEST(ScrollArea, AlignsContentThatIsSmallerThanItself) {
    Fingers world(R"xml(<object name="View" size="400 400"><ScrollArea align="0 0.25"/>
        <object name="Rows" size="400 200"/></object>)xml");
    Object& rows = *Scenes::FindObject("Canvas/View/Rows");
    EXPECT_EQ(rows.WorldPosition().y, 640 - 200 + 50 + 100);
    rows.layout->size.y = 1000;
    world.Step();
    EXPECT_EQ(rows.WorldPosition().y, 640 + 200 - 500) << "too large: it begins at the top";
}

TEST(Slider, ReportsRealChangesOnly) {
    Fingers world(R"xml(
        <object name="View" size="400 400"><ScrollArea/><object name="Rows" size="400 1400"/></object>
        <object name="Slider" anchor="0 0" position="360 100" size="200 40">
            <Slider least="10" most="20" value="15" wholeNumbers="true" onChange="HearFloat"/></object>
        <object name="Upright" position="300 0" size="40 400"><Slider value="1" isVertical="true"/></object>)xml");
    auto& slider = *Scenes::FindObject("Canvas/Slider")->Get<Slider>();
    EXPECT_THAT(TakeHeard(), IsEmpty()) << "the value in the scene file is no change";
    slider.value = 15.2f;
    world.Step();
    EXPECT_THAT(TakeHeard(), IsEmpty());
    slider.value = 99;
    world.Step();
    EXPECT_THAT(TakeHeard(), ElementsAre("20.00"));
    world.Drag({360, 100}, {270, 180});
    EXPECT_EQ(slider.value, 11);

    // A slider and a list that follow each other, as beside a list of songs.
    auto& upright = *Scenes::FindObject("Canvas/Upright")->Get<Slider>();
    auto& area = *Scenes::Find<ScrollArea>();
    int changes = 0;
    area.onScroll.Add(area, [&](Vector2 position) { upright.value = position.y; });
    upright.onChange.Add(upright, [&](float value) {
        area.position.y = value;
        ++changes;
    });
    area.position.y = 0.3f;
    world.Step();
    EXPECT_EQ(upright.value, 0.3f);
    world.Tap({660, 640 + 100});
    EXPECT_NEAR(area.position.y, 0.75f, 0.001f);
    world.Step(3);
    EXPECT_EQ(changes, 2);

    for (const float y : {500.0f, 600.0f, 700.0f}) {
        world.Touch(y == 500 ? TouchPhase::Began : TouchPhase::Moved, {360, y});
    }
    world.Touch(TouchPhase::Ended, {360, 700});
    world.Touch(TouchPhase::Began, {660, 640 + 100});
    world.Step(3);
    EXPECT_NEAR(area.position.y, 0.75f, 0.001f) << "a list that rolls on gives way to a finger on the slider";
}

TEST(Toggle, ShowsAndReportsItsState) {
    Fingers world(
        R"xml(<object name="Sound" size="100 100"><Toggle isOn="true" whenOn="On" whenOff="Off" onChange="HearInt"/>
        <object name="On"/><object name="Off"/></object>)xml");
    auto& toggle = *Scenes::Find<Toggle>();
    EXPECT_FALSE(toggle.whenOff->IsActive());
    world.Tap({360, 640});
    EXPECT_TRUE(toggle.whenOff->IsActive());
    EXPECT_FALSE(toggle.whenOn->IsActive());
    toggle.isOn = true;
    world.Step(2);
    EXPECT_THAT(TakeHeard(), ElementsAre("0", "1"));
}

TEST(TextInput, TakesWhatFits) {
    Fingers world(R"xml(<object name="Name" size="300 80"><TextInput label="Text" placeholder="Hint" mostCharacters="6"
            onChange="Hear" onSubmit="Hear"/>
        <object name="Text" size="300 80"><Text/></object><object name="Hint"/></object>
        <object name="Age" anchor="0 0" position="100 100" size="100 80"><TextInput wholeNumbers="true"/></object>)xml");
    auto& name = *Scenes::FindObject("Canvas/Name")->Get<TextInput>();
    const auto type = [&](const char* text) {
        Input::FeedText(text);
        world.Step();
    };
    type("x");
    EXPECT_EQ(name.text, "") << "it has not been touched yet";
    world.Tap({360, 640});
    type("Thuỳ");
    EXPECT_FALSE(name.placeholder->IsActive());
    type("\b");
    type("ý!?+");
    EXPECT_EQ(name.label->text, "Thuý!?");
    EXPECT_THAT(TakeHeard(), ElementsAre("Thuỳ", "Thu", "Thuý!?"));

    name.onChange.Add(name, [&](std::string text) { std::erase(name.text, '!'); });  // a filter, as names have one
    type("\b!\n");
    world.Step(2);
    EXPECT_EQ(name.text, "Thuý");
    EXPECT_THAT(TakeHeard(), ElementsAre("Thuý!!", "Thuý!!")) << "submitted, and then one change reported";
    EXPECT_FALSE(name.IsWriting());

    world.Tap({100, 100});
    type("-1a2-3");
    for (int i = 0; i < 4; ++i) {
        Input::FeedKey("Left", true);
        Input::FeedKey("Left", false);
        world.Step(2);
    }
    type("-9");
    EXPECT_EQ(Scenes::FindObject("Canvas/Age")->Get<TextInput>()->text, "-123") << "nothing stands before a minus";
    world.Tap({600, 1000});
    type("4");
    EXPECT_EQ(Scenes::FindObject("Canvas/Age")->Get<TextInput>()->text, "-123") << "a touch elsewhere ends it";
}

TEST(TextInput, TakesWhatIsPastedAndLeavesWithEscape) {
    Fingers world(R"xml(<object name="Name" size="300 80"><TextInput onSubmit="Hear"/></object>
        <object name="Letter" anchor="0 0" position="100 100" size="100 80"><TextInput severalLines="true"/></object>)xml");
    const struct {
        const char* field;
        Vector2 place;
        const char* text;
    } cases[] = {{"Canvas/Name", {360, 640}, "Zoé12"}, {"Canvas/Letter", {100, 100}, "Zoé\n12"}};
    for (const auto& [field, place, text] : cases) {
        auto& input = *Scenes::FindObject(field)->Get<TextInput>();
        world.Tap(place);
        Input::FeedPaste("Zoé\r\n1\b2\x1b");
        world.Step();
        EXPECT_EQ(input.text, text);
        EXPECT_TRUE(input.IsWriting());
        Input::FeedKey("Escape", true);
        world.Step();
        EXPECT_FALSE(input.IsWriting());
        EXPECT_FALSE(Input::IsKeyDown("Escape")) << "or the screen would be left, too";
        Input::FeedKey("Escape", true);  // it repeats itself while it is held
        world.Step();
        EXPECT_FALSE(Input::IsKeyDown("Escape"));
        Input::FeedKey("Escape", false);
        Input::FeedKey("Escape", true);
        world.Step();
        EXPECT_TRUE(Input::IsKeyDown("Escape"));
        Input::FeedKey("Escape", false);
        world.Step();
    }
    EXPECT_THAT(TakeHeard(), IsEmpty()) << "nothing is submitted";
}

TEST(TextInput, TakesWholeLettersOfABookThatIsPasted) {
    Fingers world(R"xml(<object name="Name" size="300 80"><TextInput/></object>)xml");
    world.Tap({360, 640});
    std::string book = "A", taken = "A";
    for (int letter = 0; letter < 1'000'000; ++letter) book += "é";
    for (int letter = 0; letter < 1999; ++letter) taken += "é";
    Input::FeedPaste(book);
    world.Step();
    EXPECT_EQ(Scenes::FindObject("Canvas/Name")->Get<TextInput>()->text, taken);
}

TEST(DropDown, OpensOverEverythingElse) {
    Fingers world(
        R"xml(<object name="Kind" size="200 60"><DropDown options="Others,Bug,NewFeature" label="Label" list="List"
            item="Item" onChange="HearInt"/>
            <object name="Label"><Text/></object>
            <object name="List" anchor="0.5 0" pivot="0.5 1" size="200 0"><ColumnLayout/><FitContent width="false"/>
                <object name="Item" size="200 60"><Button/><object name="Text"><Text/></object></object>
            </object>
        </object>
        <object name="Below" position="0 -90" size="200 60"><Button onClick="Hear('below')"/></object>)xml");
    auto& kind = *Scenes::Find<DropDown>();
    EXPECT_EQ(kind.label->text, "Others");
    world.Tap({360, 640});
    world.Tap({360, 640 - 30 - 90});  // the second option
    world.Step();
    EXPECT_EQ(kind.label->text, "Bug");
    EXPECT_FALSE(kind.list->IsActive());
    world.Tap({360, 640});
    world.Tap({50, 50});  // beside it
    world.Tap({360, 640 - 90});
    EXPECT_THAT(TakeHeard(), ElementsAre("1", "below"));

    kind.object().scale = Vector3(0.9f);  // a panel may still come in while somebody is that fast
    kind.object().rotation.z = 10;
    world.Tap({360, 640});
    kind.object().scale = Vector3(1);
    kind.object().rotation.z = 0;
    world.Tap({50, 50});
    EXPECT_EQ(kind.list->scale, Vector3(1));
    EXPECT_EQ(kind.list->rotation, Vector3(0));
}

TEST(DropDown, MayGoWhileItIsOpen) {
    World world({{"scenes/S.xml", R"(<scene><object name="Screen"><object name="Canvas"><Canvas/>
        <object name="Panel" stretch="1 1"><object name="Kind" size="200 60">
            <DropDown options="A,B" list="List" item="Item"/>
            <object name="List" size="200 200"><Image/><object name="Item" size="200 60"><Button/></object></object>
        </object></object>
    </object></object></scene>)"}});
    world.Open("S");
    world.Step();
    Object& panel = *Scenes::FindObject("Screen/Canvas/Panel");
    auto& kind = *Scenes::Find<DropDown>();
    for (const bool destroyed : {false, true}) {
        kind.Click();
        world.Step();
        EXPECT_TRUE(kind.list->IsActiveInHierarchy());
        EXPECT_TRUE(kind.list->GetInParents<Canvas>()) << "or it would not be seen";
        destroyed ? panel.Destroy() : panel.SetActive(false);
        world.Step(3);
        EXPECT_EQ(Scenes::FindObject("Screen/Canvas")->Children().size(), destroyed ? 0u : 1u);
        if (!destroyed) panel.SetActive(true);
    }
    EXPECT_THAT(world.problems, IsEmpty());
}

class Row : public CellView {
public:
    int number = -1, refreshed = 0;
    void RefreshCellView() override { ++refreshed; }
};
DESCRIBE(Row, BASE(CellView) FIELDS(number))

// Every tenth row is a heading, from a template of its own.
class Songs : public Component, public CellSource {
public:
    Ref<Row> row, heading;
    int count = 2000;

    int GetNumberOfCells(ScrollList&) override { return count; }
    float GetCellViewSize(ScrollList&, int index) override { return index % 10 == 0 ? 50 : 100; }
    CellView& GetCellView(ScrollList& list, int index, int) override {
        Row& cell = list.Take(index % 10 == 0 ? *heading : *row);
        cell.number = index;
        return cell;
    }
};
DESCRIBE(Songs, BASE(Component) FIELDS(row, heading))

TEST(ScrollList, MakesOnlyTheRowsThatAreSeen) {
    Fingers world(R"xml(<object name="Songs" size="400 500"><ScrollList/><Songs row="Row" heading="Heading"/></object>
        <object name="Row" active="false" size="300 1"><Row/></object>
        <object name="Heading" active="false" stretch="1 0"><Row/></object>)xml");
    auto& list = *Scenes::Find<ScrollList>();
    auto& songs = *Scenes::Find<Songs>();
    const auto visible = [&] {
        std::vector<int> numbers;
        for (const Row* row : list.object().GetAllInChildren<Row>()) numbers.push_back(row->number);
        std::sort(numbers.begin(), numbers.end());
        return numbers;
    };
    list.SetSource(songs);
    list.Reload();
    EXPECT_THAT(visible(), ElementsAre(0, 1, 2, 3, 4, 5)) << "at once, before any frame";
    list.JumpToDataIndex(1005);
    EXPECT_EQ(list.FirstVisible(), 1005);
    EXPECT_THAT(visible(), ElementsAre(1005, 1006, 1007, 1008, 1009));
    world.Step();
    EXPECT_NEAR(list.position.y, 0.4963f, 0.0001f);

    for (int i = 0; i < 50; ++i) world.Drag({360, 500}, {360, 800}, 3);
    EXPECT_GT(list.FirstVisible(), 1050);
    EXPECT_LE(list.object().GetAllInChildren<Row>(Search::IncludeInactive).size(), 12u) << "rows are used again";
    list.JumpToDataIndex(5000);
    EXPECT_EQ(visible().back(), 1999) << "as far as it goes";

    songs.count = 3;
    list.Reload();
    world.Step();
    EXPECT_THAT(visible(), ElementsAre(0, 1, 2));
    const Row& first = *list.object().GetInChildren<Row>();
    list.RefreshVisible();
    EXPECT_EQ(first.refreshed, 1);
    songs.DestroyNow();
    list.Reload();
    EXPECT_EQ(list.FirstVisible(), -1);
    EXPECT_THAT(visible(), IsEmpty());
}

}  // namespace
