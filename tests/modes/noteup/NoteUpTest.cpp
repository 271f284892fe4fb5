#include "battle/hud/TapAreaController.h"
#include "tests/WholePlay.h"

using namespace game;

namespace {

TEST_F(WholePlay, LeadsFromRisingNotesToTheModesAlsoInAnEvent) {
    Start(GameMode::FreePlayNoteUp);
    LevelController::ins->eventId = "Home";  // where events are chosen
    play->GoToHome();
    StepUntil([&] { return !play; }, 10);
    EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4");
}

// Notes that are still to come must not be taken for those that are due above.
TEST_F(WholePlay, HidesRisingNotesBehindTheRowOfTheFingersAlsoWhenThatChanges) {
    Start(GameMode::FreePlayNoteUp);
    const auto isOnDesk = [&] {
        const auto desk = play->tTapArea->Find("Desk");
        const int order = desk ? desk->Get<SpriteRenderer>()->sortingOrder : 0;
        return order > 200 && play->tapAreaController->sNotesLayer2[0]->sortingOrder > order &&
               play->tapAreaController2->sNotesLayer1[0]->sortingOrder < 200;
    };
    EXPECT_TRUE(isOnDesk());
    play->ChangeTapArea(play->gDefaultTapArea.Get());
    EXPECT_TRUE(isOnDesk());
    EXPECT_GT(play->GetPerfectArea(true)->WorldPosition().y, 0) << "they are judged at the top";
}

}  // namespace
