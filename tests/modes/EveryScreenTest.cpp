// The player sees all targets whole, whatever the phone, and whatever lies at the edges of its screen.
#include <map>

#include "battle/hud/GameUI.h"
#include "battle/hud/TapAreaController.h"
#include "core/settings/SettingController.h"
#include "engine/base/Format.h"
#include "engine/interface/Button.h"
#include "engine/interface/Canvas.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Resources.h"
#include "engine/window/Screen.h"
#include "meta/challenges/BaseChallenge.h"
#include "online/AdsManager.h"
#include "tests/WholePlay.h"

using namespace game;

namespace {

// Rows are filled by position, and the defaults let them stop early. A new field belongs at the
// end, or the values of the rows would shift to the wrong fields.
struct Row {
    const char* name;
    GameMode mode;
    int width, height;
    int camera = 0, lowerBar = 0;  // pixels that the phone needs for itself above and below
    int line = 1;                  // low, middle or high
    bool hasBanner = false;
    bool isForTwoGoals = false;  // of a challenge
    int left = 0, right = 0;     // pixels beside a camera there
};

using enum GameMode;
const Row rows[] = {
    {"RisingBelowACamera", FreePlayNoteUp, 540, 1170, 76, 40},
    {"RisingBelowACameraWithBanner", FreePlayNoteUp, 540, 1170, 76, 40, 1, true},
    {"RisingOnATablet", FreePlayNoteUp, 810, 1080, 40, 20, 1, true},
    {"RisingInLandscapeOnATablet", FreePlayNoteUpLandscape, 810, 1080, 40, 20},
    {"LandscapeUnfolded", FreePlayLandscape, 900, 1080},
    {"LandscapeAlmostSquare", FreePlayNoteUpLandscape, 1000, 1060},
    {"LandscapeBesideACamera", FreePlayLandscape, 1060, 1280, 0, 0, 1, false, false, 80, 0},
    {"RisingInLandscapeBesideACamera", FreePlayNoteUpLandscape, 1060, 1280, 0, 0, 1, false, false, 0, 80},
    {"Low", FreePlay, 540, 960, 0, 0, 0},
    {"LowAboveABar", FreePlay, 540, 1170, 76, 40, 0},
    {"LowAboveABanner", FreePlay, 540, 1320, 0, 0, 0, true},
    {"LowOnATabletWithBanner", FreePlay, 810, 1080, 0, 0, 0, true},
    {"MiddleWithBanner", FreePlay, 540, 960, 0, 0, 1, true},
    {"High", FreePlay, 540, 960, 0, 0, 2},
    {"HighOnATabletWithBanner", FreePlay, 810, 1080, 0, 0, 2, true},
    {"HighOnANarrowPhone", FreePlay, 540, 1320, 0, 0, 2},
    {"TwoPlayersBelowACamera", TwoBopster, 540, 1170, 76, 40},
    {"TwoGoals", FreePlay, 540, 960, 0, 0, 1, false, true},
    {"TwoGoalsAndLow", FreePlay, 540, 960, 0, 0, 0, false, true},
    {"TwoGoalsWithBanner", FreePlay, 540, 960, 0, 0, 1, true, true},
    {"TwoGoalsRisingWithBanner", FreePlayNoteUp, 540, 960, 0, 0, 1, true, true},
};

// The share of a rectangle that lies in another one.
float ShareInside(const Rect& part, const Rect& whole) {
    // The common part reaches from the greater of the lower corners to the lesser of the upper
    // ones.
    const Vector2 from = glm::max(Vector2(part.x, part.y), Vector2(whole.x, whole.y));
    const Vector2 to = glm::min(Vector2(part.x, part.y) + part.Size(), Vector2(whole.x, whole.y) + whole.Size());
    // Without the limit at zero, rectangles that are apart in both directions would have two
    // negative sides, and their product would look like a real overlap.
    const Vector2 size = glm::max(to - from, 0.0f);
    // The share is of the first rectangle, so the order of the arguments matters: a target of 100
    // by 100 with a strip of 10 by 100 in a bar gives 0.1, however large the bar is. The first
    // rectangle must have an area, as it is the divisor.
    return size.x * size.y / (part.width * part.height);
}

class EveryScreen : public WholePlay, public testing::WithParamInterface<Row> {
protected:
    // The parameter is set before the fixture is built and outlives it, so a reference is enough.
    const Row& row = GetParam();

    void SetUp() override {
        // The screen and the line are set before Start, so the scene opens with them and need not
        // adapt later.
        Screen::SetSize(row.width, row.height);
        // The order here is left, below, right, above, which is not the order of the fields in
        // Row.
        Screen::SimulateDevice(static_cast<float>(row.left), static_cast<float>(row.lowerBar),
                               static_cast<float>(row.right), static_cast<float>(row.camera));
        SettingController::SetTapAreaPositionSetting(row.line);
        Start(row.mode);
        // This opens the mode a second time, now with the goals, so it has to follow Start. The
        // banner comes last, over the play that stays.
        if (row.isForTwoGoals) StartChallenge();
        if (row.hasBanner) ShowBanner();
        game.Step(60);  // until the targets are in their places
        // The tests read bounds straight after this, without another step, so the layout is
        // brought up to date here.
        Canvas::UpdateAll();
    }
    void StartChallenge() {
        const auto place = Resources::Load<BaseChallenge>("challenges/front-row");
        const auto& goal = place->challengeAchievements[0];
        // A failed assertion leaves only this method. SetUp then goes on with the play that Start
        // has opened.
        ASSERT_EQ(goal->filters.size(), 2u);
        // StartGame is told Challenge as the mode, so the mode that is really played has to be
        // handed over separately.
        LevelController::ins->gameModeChallenge = row.mode;
        LevelController::ins->StartGame(Challenge, goal->SongId(), false);
        place->SetPlaying(goal);
        Open(row.mode);
    }
    static void ShowBanner() {
        ServiceSettings::Set("advert.Banner", "true");
        AdsManager::ins->Init(true);
    }

    std::vector<Rect> Targets() const {  // in pixels
        std::vector<Rect> targets;
        // One of the two areas may be absent, and is passed over. Those that exist all count,
        // whoever plays them.
        for (const auto& area : {play->tapAreaController, play->tapAreaController2}) {
            if (!area) continue;
            for (const Object* target : area->Targets()) {
                const Rect place = target->GetInChildren<SpriteRenderer>()->WorldBounds();
                // Both corners are projected and the size is their difference, so the scale of the
                // camera is included: corners at 100 and 220 give a width of 120 pixels.
                const Vector2 from = play->mainCamera->WorldToScreen({place.x, place.y, 0});
                const Vector2 to = play->mainCamera->WorldToScreen({place.x + place.width, place.y + place.height, 0});
                targets.push_back({from.x, from.y, to.x - from.x, to.y - from.y});
            }
        }
        return targets;
    }
};

TEST_P(EveryScreen, ShowsTheTargetsWhole) {
    const Rect screen = Screen::SafeArea();
    std::map<std::string, Rect> covers;
    for (const char* part : {"Header/Front", "Bottom/Info", "Footer/Goal/Board"}) {
        // A part that is absent or hidden covers nothing, so it is left out.
        const Object* object = Scenes::FindObject(Format("Hud/Screen/SafeArea/{0}", part));
        if (object && object->IsActiveInHierarchy()) covers[part] = object->Get<Drawable>()->WorldBounds();
    }
    // The count keeps the test honest: were a path renamed, its part would silently drop out of
    // the checks below. Two players have none of these parts, and a challenge adds the board of
    // goals.
    EXPECT_EQ(covers.size(), row.mode == TwoBopster ? 0u : row.isForTwoGoals ? 3u : 2u);
    // The banner joins after the count, so it is not among the numbers above. Its rectangle is
    // made from its height and the whole width of the screen.
    if (row.hasBanner)
        covers["banner"] = {0, 0, static_cast<float>(Screen::Width()), AdsManager::ins->bannerView->Size().y};

    const std::vector<Rect> targets = Targets();
    // With no targets the loop below would pass without checking anything.
    EXPECT_GE(targets.size(), 4u);
    for (const Rect& target : targets) {
        // Up to 3 percent of a target may lie outside the safe area, and less than a tenth under
        // any one cover.
        EXPECT_GT(ShareInside(target, screen), 0.97f);
        for (const auto& [name, place] : covers) EXPECT_LT(ShareInside(target, place), 0.1f) << name;
    }
}

// The other thumb may still tap notes.
TEST_P(EveryScreen, IsNotLeftFromATargetWhenItIsPaused) {
    // The places are taken before the pause, as this is where the thumbs rest when the buttons
    // appear.
    const std::vector<Rect> targets = Targets();
    Scenes::Find<GameUI>()->buttonPause->Get<Button>()->Click();
    game.Step(3);
    for (const char* name : {"Replay", "Exit"}) {
        const Rect button = FindButton(name)->object().Get<Drawable>()->WorldBounds();
        // Exactly zero can be asked for, since ShareInside cuts negative sides to zero. A button
        // that merely touches the edge of a target passes too.
        for (const Rect& target : targets) EXPECT_EQ(ShareInside(target, button), 0) << name;
    }
}

INSTANTIATE_TEST_SUITE_P(On, EveryScreen, testing::ValuesIn(rows), [](const auto& test) { return test.param.name; });

}  // namespace
