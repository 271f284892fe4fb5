#include "common/SceneController.h"
#include "content/profile/PlayerSaveData.h"
#include "engine/input/Input.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "modes/food/FoodGameController.h"
#include "online/AdsManager.h"
#include "tests/FoodFingers.h"
#include "tests/StillTapping.h"
#include "tests/WholePlay.h"
#include "tests/engine/web/WebServer.h"

using namespace game;

namespace {

class Meal : public WholePlay {
protected:
    const DataTransaction& result = DataTransaction::Instance();
    FoodGameController* meal = nullptr;

    void SitDown(int appetite) {
        Start(GameMode::Food, DifficultMode::hard);
        meal = dynamic_cast<FoodGameController*>(play.Get());
        dynamic_cast<FoodFingers&>(*fingers).appetite = appetite;
    }
    void FinishFirstDish() {  // until one can choose again
        StepUntil([&] { return !meal->currentDisk && meal->hand->IsActive(); });
    }
    float Health() const { return play->healthBar->currentHealth; }
};

TEST_F(Meal, GivesHealthOnlyByEating) {
    SitDown(3);
    const Shared<Song> first = meal->currentDisk->song;
    EXPECT_EQ(Health(), 15);
    StepUntil([&] { return !meal->currentDisk; });
    EXPECT_EQ(Health(), 15) << "of a perfect song";
    const Shared<Food> food = play->mapData->food;
    StepUntil([&] { return result.totalDisk == 1 && play->isPlaying(); });
    EXPECT_EQ(Health(), 15 + food->health);
    EXPECT_GE(food->health, GameConstants::FOOD_HEALTH_BASE);
    EXPECT_NE(meal->currentDisk->song->id, first->id) << "the next one is another";

    PlayToTheEnd();
    EXPECT_EQ(result.totalDisk, 3);
    EXPECT_EQ(result.eatenFood.size(), 3);
    EXPECT_EQ(PlayerSaveData::GetHighScore(GameMode::Food, "mode-story"), LevelController::ins->currentScore);
    EXPECT_GT(LevelController::ins->currentScore, result.matchRecorder->score) << "of all dishes";
    EXPECT_EQ(LevelController::ins->chosenDifficulty, DifficultMode::hard) << "that of the menus";
    game.Step(300);
    EXPECT_EQ(PlayerSaveData::GetHighScore(GameMode::Food, "disk"), 3);
}

TEST_F(Meal, CanWaitOnThePlate) {
    SitDown(1);
    FinishFirstDish();
    const Shared<Food> served = play->mapData->food;
    const int health = served->health;
    meal->disks[1]->song = LevelController::ins->GetSong(play->songID)->WorkingCopy();
    meal->disks[1]->OnClick();
    StepUntil([&] { return play->isPlaying(); }, 10);
    EXPECT_EQ(play->mapData->food->foodImage, served->foodImage);
    EXPECT_NE(play->mapData->food->health, health) << "it was harder, or easier";
    EXPECT_EQ(served->health, health);
}

TEST_F(Meal, IsNotEndedByFingersThatStillTapNotes) {
    SitDown(3);
    StepUntil([&] { return result.totalDisk == 1 && play->isPlaying(); });
    StepUntil([&] { return meal->enoughButton->IsActive(); });
    StillTap(game, {Vector2(meal->enoughButton->WorldPosition())});
    EXPECT_TRUE(play);
}

TEST_F(Meal, IsNotEatenByTapsThatWereMeantForNotes) {
    SitDown(3);
    StepUntil([&] { return !meal->currentDisk; });
    game.Step(30);  // it comes back to its place
    const auto dish = *std::ranges::find_if(meal->disks, &Disk::hasFood);
    StillTap(game, {play->mainCamera->WorldToScreen(dish->object().WorldPosition() + Vector3(0, 0.4f, 0))}, 2);
    game.Step(120);
    EXPECT_TRUE(dish->hasFood());
}

TEST_F(Meal, ServesAboutHalfAMinuteFromOneChangeOfSingersToAnother) {
    SitDown(1);
    const MusicController& music = *play->musicController;
    const float start = music.currentSong->startTime, end = music.currentSong->endTime;
    const auto beginsWith = [&](float time) {
        const auto& notes = music.levelData->boxes;
        return std::ranges::any_of(notes, [&](const BoxBaseData& note) { return note.start_time == time; });
    };
    EXPECT_TRUE(beginsWith(start));
    EXPECT_TRUE(beginsWith(end) || end == start + GameConstants::FOOD_SEGMENT_TIME || end == music.GetTotalTimePlay());
    EXPECT_LE(end - start, GameConstants::FOOD_SEGMENT_TIME + 20);
    EXPECT_GT(end - start, 10);
}

TEST_F(Meal, IsHadByWhomThePlayerSingsAs) {
    Preferences::SetText("InUseCharacter", "vesper");
    SitDown(2);
    const Character& guest = *meal->defaultPlayer;
    const auto moves = Resources::Load<AnimatorController>("characters/vesper/moves");
    EXPECT_EQ(guest.animator->controller, moves);
    const Vector3 feet = guest.GetFootPosition();
    StepUntil([&] { return result.totalDisk == 1 && play->isPlaying(); });
    EXPECT_EQ(guest.animator->controller, moves);
    EXPECT_EQ(guest.icon, Resources::Load<Sprite>("characters/vesper/icon"));
    EXPECT_EQ(guest.GetFootPosition(), feet) << "it doesn't wander about from dish to dish";
}

TEST_F(Meal, GoesOnByItselfAfterAnAdvert) {
    ServiceSettings::Set("advert.Interstitial", "Close");
    PrepareAdverts("Close");
    game.Step(6, 1);  // none comes sooner
    SitDown(1);
    EXPECT_GT(AdsManager::ins->LastTimeShowAdsFullVideo(), 0) << "one has come, and the dish is being sung";
}

// What is on the table can't be touched then, and nothing begins by itself afterwards.
TEST_F(Meal, CanBePausedAtTheTable) {
    SitDown(1);
    FinishFirstDish();
    EXPECT_TRUE(meal->hand->IsActiveInHierarchy());
    EXPECT_TRUE(meal->hand->Parent()->Get<Disk>()->hasFood()) << "it shows a new player what to eat";
    Pause(100);
    game.Step(100);
    EXPECT_TRUE(play->isPreparing());
    EXPECT_FALSE(meal->currentDisk);
    EXPECT_FALSE(play->timeBar->IsActive()) << "no song is played";
    meal->disks[1]->OnClick();
    StepUntil([&] { return play->isPlaying(); }, 10);
    Pause(10);
    StepUntil([&] { return play->isPlaying(); }, 10);
    EXPECT_EQ(meal->currentDisk, meal->disks[1]);
}

TEST_F(Meal, ServesEachSongToTheEarsAndTheSideThatItIsFor) {
    SitDown(1);
    FinishFirstDish();
    ServiceSettings::Set("device.bluetooth", "true");
    meal->disks[1]->song->isDataSwap = true;
    meal->disks[1]->OnClick();
    const BoxBase* note = nullptr;
    StepUntil([&] {
        play->notes.ForEach([&](const BoxBase& each) { note = &each; });
        return note && play->isPlaying();
    });
    const float due = note->noteStartTime - (play->scrollTime - play->timeMoving);
    EXPECT_NEAR(note->DistanceToLine(), (due + 0.4f) * play->boxSpeed, 0.01f) << "headphones have come";
    EXPECT_TRUE(std::ranges::any_of(play->musicController->levelData->boxes, [&](const BoxBaseData& written) {
        return written.start_time == note->noteStartTime && written.mustHitSection == note->isOpponent;
    })) << "the sides of its chart are exchanged";
}

TEST_F(Meal, GoesOnWithAnotherDishWhenADownloadIsGivenUp) {
    std::atomic<int> asked = 0;
    const WebServer server{[&](WebServer::Caller& caller) {
        ++asked;
        caller.WaitUntilGone();
    }};
    SitDown(1);
    FinishFirstDish();
    Song& song = *meal->disks[1]->song;
    song.id = "far-away";
    song.isIncludeInBuild = false;
    song.songUrlCollection.songUrls = {{DifficultMode::normal, server.Url("/song")}};
    for (int i = 1; i <= 2; ++i) {
        meal->disks[1]->OnClick();
        ASSERT_TRUE(game.StepUntil([&] { return asked == i; }));
        Input::FeedKey("Escape", true);
        Input::FeedKey("Escape", false);
        game.Step(60);
        EXPECT_TRUE(meal->disks[1]->canOpen());
        EXPECT_TRUE(meal->enoughButton->IsActive() == (result.totalDisk > 0));
    }
    meal->disks[2]->OnClick();
    StepUntil([&] { return play->isPlaying(); }, 10);
    EXPECT_EQ(meal->currentDisk, meal->disks[2]);
}

TEST_F(Meal, IsMadeOfWhatIsThere) {
    auto& level = Object::Create("LevelController").Add<LevelController>();
    level.PrepareListSong(Resources::Load<SongData>("catalogue/SongData"));
    for (const Shared<Song>& song : level.allSongs) {
        if (song->id == "last-tram") continue;
        song->id = "far-away-" + song->id;
        song->isIncludeInBuild = false;
    }
    game.Open("GameFood");
    game.Step();
    for (const auto& dish : dynamic_cast<FoodGameController&>(*GameController::THIS).disks) {
        EXPECT_EQ(dish->song->id, "last-tram");
    }
}

}  // namespace
