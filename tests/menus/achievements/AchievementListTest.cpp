#include "content/LevelController.h"
#include "content/characters/SelectedCharacterResource.h"
#include "content/profile/AchievementProgressStore.h"
#include "content/profile/PlayerSaveData.h"
#include "content/profile/ServiceRegistry.h"
#include "core/GameConstants.h"
#include "menus/achievements/AchievementCenterController.h"
#include "menus/achievements/AchievementListController.h"
#include "menus/home/ModeLocker.h"
#include "menus/home/ModeSelectController.h"
#include "tests/Game.h"

using namespace game;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class AchievementList : public testing::Test {
protected:
    AchievementList() {
        game.Open("ModeSelect4");
        game.Step();
    }

    AchievementItemController& Open(std::string_view title) {
        ModeSelectController::ins->achievement->Get<AchievementCenterController>()->ShowAchievementList();
        auto& controller = *Scenes::Find<AchievementListController>();
        ScrollList& list = *controller.achievementContainer;
        for (int i = 0; i < controller.GetNumberOfCells(list); ++i) {
            list.JumpToDataIndex(i);
            game.Step();
            for (auto* cell : Scenes::FindAll<AchievementItemController>()) {
                if (cell->txtTitle->text == title) return *cell;
            }
        }
        throw std::runtime_error(Format("\"{0}\" is not in the list", title));
    }
    static IAchievementProgressStore& Progress() { return ServiceRegistry::Instance().AchievementStorage(); }

    Game game{{}, World::Assets::OfTheGame};
};

TEST_F(AchievementList, BeginsWithWhatIsReachedAndKeepsSecrets) {
    EXPECT_THROW(Open("Shouldn't you be asleep?"), std::runtime_error);
    Progress().SetCollected("night-owl");
    Progress().SetCollected("regular");
    Progress().SetCollected("ChallengeAchievement");
    for (int i = 0; i < 12; ++i) Progress().IncrementCounter("furniture");
    const auto& furniture = Open("Part of the furniture");
    EXPECT_EQ(furniture.txtProgressDetail->text, "12 / 30");
    EXPECT_FLOAT_EQ(furniture.progress->fillAmount, 0.4f);
    EXPECT_TRUE(furniture.locked->IsActive());
    EXPECT_FALSE(Open("The usual?").progressContainer->IsActive());
    Scenes::Find<AchievementListController>()->achievementContainer->JumpToDataIndex(0);
    game.Step();
    auto cells = Scenes::FindAll<AchievementItemController>();
    std::ranges::sort(cells, std::greater(), [](const auto* cell) { return cell->object().WorldPosition().y; });
    EXPECT_EQ(cells[0]->txtTitle->text, "The usual?");
    EXPECT_EQ(cells[1]->txtTitle->text, "Shouldn't you be asleep?");
    EXPECT_EQ(cells[2]->txtTitle->text, "Warm-up over");
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(AchievementList, SetsNoGoalInAWeekThatIsHeldBack) {
    GameConstants::MAX_WEEKS_IN_GAME = 1;
    LevelController::ins->PrepareListSong();
    for (const char* goal : {"Tickets, please", "Until sunrise", "No talking", "Whale watching"}) {
        EXPECT_THROW(Open(goal), std::runtime_error) << goal;
    }
    for (const char* goal : {"Fresh laundry", "Widescreen", "Please don't touch"}) EXPECT_NO_THROW(Open(goal)) << goal;
}

TEST_F(AchievementList, TellsOfRewardsAsPlayersCanUseThem) {
    EXPECT_EQ(Open("Until sunrise").txtReward->text, "Reward:\nA new singer\nA new stage");
    GameConstants::CUSTOM_MAP_OR_SONG_ENABLE = GameConstants::CUSTOM_SONG_ENABLE;
    EXPECT_EQ(Open("Until sunrise").txtReward->text, "Reward:\nA new singer\nNew music for your stages");
    GameConstants::CUSTOM_MAP_OR_SONG_ENABLE = GameConstants::CUSTOM_MAP_ENABLE;
    EXPECT_EQ(Open("Balloon season").txtReward->text, "Reward:\nA new stage");
    GameConstants::CUSTOM_MAP_OR_SONG_ENABLE = GameConstants::CUSTOM_DISABLED;
    EXPECT_EQ(Open("Until sunrise").txtReward->text, "Reward:\nA new singer");
    EXPECT_EQ(Open("Widescreen").txtReward->text, "");
    GameConstants::IS_REWARD_ACHIEVEMENT_ENABLED = 0;
    EXPECT_EQ(Open("Until sunrise").txtReward->text, "");
}

TEST_F(AchievementList, PromisesNothingToWhoHasItAll) {
    for (const Shared<Song>& song : LevelController::ins->allSongs)
        PlayerSaveData::SetItemUnlocked("MAP-", song->id, 1);
    EXPECT_EQ(Open("Until sunrise").txtReward->text, "Reward:\nA new singer");
    for (const auto& singer : SelectedCharacterResource::Instance().boyfriends->Resources()) {
        if (singer->CanUnlockByAds()) PlayerSaveData::SetItemUnlocked("", singer->Id(), 1);
    }
    EXPECT_EQ(Open("Until sunrise").txtReward->text, "");
    EXPECT_EQ(Open("Part of the furniture").txtReward->text, "Reward:\nA singer who can't be bought: Brag");
    Progress().SetCollected("sunrise");
    EXPECT_EQ(Open("Until sunrise").txtReward->text, "Reward:\nA new singer\nA new stage") << "it has been given";
}

TEST_F(AchievementList, LeadsToWhereAGoalIsReached) {
    ModeSelectController& modes = *ModeSelectController::ins;
    Open("No talking").OnClick();
    game.Step(5);
    EXPECT_FALSE(modes.achievement->IsActive());
    EXPECT_EQ(modes.freePlayController->listSongController->searchInputField->text, "Late Show");
    modes.freePlayController->object().SetActive(false);

    Open("Tickets, please").OnClick();
    game.Step();
    EXPECT_TRUE(modes.weekSelect->IsActive());
    EXPECT_EQ(LevelController::ins->currentWeek, 2);
    modes.weekSelect->object().SetActive(false);

    Open("Fresh laundry").OnClick();
    game.Step();
    EXPECT_TRUE(modes.weekSelect->IsActive());
    EXPECT_EQ(LevelController::ins->currentWeek, 1) << "of its song";
    modes.weekSelect->object().SetActive(false);

    Open("On a roll").OnClick();
    game.Step();
    EXPECT_FALSE(modes.achievement->IsActive());
    EXPECT_FALSE(modes.freePlayController->IsActive());

    modes.cards->position = {};
    Open("Widescreen").OnClick();
    game.Step();
    for (const auto* card : modes.cards->object().GetAllInChildren<ModeLocker>()) {
        if (card->mode != GameMode::FreePlayLandscape) continue;
        const float distance = card->object().WorldPosition().y - modes.cards->object().WorldPosition().y;
        EXPECT_LT(std::abs(distance), modes.cards->object().Size().y / 2) << "in sight";
    }

    Open("Mind the ceiling").OnClick();
    game.Step();
    EXPECT_TRUE(modes.freePlayController->IsActive()) << "where the notes can be turned round";
    modes.freePlayController->object().SetActive(false);

    Progress().SetCollected("on-a-roll");
    Open("On a roll").OnClick();
    EXPECT_TRUE(modes.achievement->IsActive());
}

}  // namespace
