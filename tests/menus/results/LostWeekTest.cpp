// A week of the story that is lost begins anew, with the boost that is offered before.
#include "battle/hud/GameUI.h"
#include "content/ActiveBoosts.h"
#include "engine/interface/Button.h"
#include "tests/WholePlay.h"
#include "ui/Dialog.h"

using namespace game;

namespace {

class LostWeek : public WholePlay {
protected:
    LostWeek() { PrepareAdverts("Earn"); }

    void Press(const char* name) {
        ASSERT_TRUE(game.StepUntil([&] { return FindButton(name) != nullptr; })) << name;
        FindButton(name)->Click();
        game.Step(60);  // an advert comes and goes
    }
    float HealthIn(const std::string& song) {
        EXPECT_TRUE(game.StepUntil([&] {
            if (Scenes::Find<Dialog>()) Scenes::Find<GameUI>()->OnButtonSkipClick();
            play = GameController::THIS;
            return play && play->isPlaying();
        }));
        EXPECT_EQ(LevelController::ins->GetCurrentSong()->id, song);
        return play->healthBar->MAX_HEALTH;
    }
};

TEST_F(LostWeek, BeginsAnewWithABoostForItsFirstSong) {
    Start(GameMode::StoryMode, DifficultMode::normal, "tumble-dry");
    const float usual = HealthIn("tumble-dry");
    play->PreGameOver();
    GiveUp();
    ActiveBoosts::isGhostTapBoost = ActiveBoosts::isLuckyStarBoost = true;  // the remaining one is offered
    Press("Replay");
    Press("Get");
    Press("Continue");
    EXPECT_EQ(HealthIn("spin-cycle"), 2 * usual);
    play->EndSong();
    Press("Next");
    EXPECT_EQ(HealthIn("cold-wash"), usual);
    EXPECT_FALSE(ActiveBoosts::IsAnyOn());
}

}  // namespace
