#include "content/LevelController.h"
#include "content/UpperRooms.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/base/Text.h"
#include "engine/interface/Button.h"
#include "engine/storage/Resources.h"
#include "meta/achievements/AchievementEventHandler.h"
#include "meta/achievements/AchievementNotificationItemController.h"
#include "tests/content/Catalogues.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class Play : public Component, public IRunningGame {
public:
    bool isPlaying() const override { return false; }  // its song is over
    void ReloadScene() override {}
};
DESCRIBE(Play, BASE(Component))

class Achievements : public testing::Test {
protected:
    Achievements() { Start(); }

    void Start() {
        auto& level = Object::Create("Level").Add<LevelController>();
        level.object().KeepAcrossScenes();
        level.PrepareListSong(Catalogue({{"tutorial", 0}, {"wash", 1}}));
        game.Open("Loading");
        game.Open("Result");
    }

    void Push(Shared<IGameActivity> activity) {
        GameActivityCenter::Instance().PushActivity(std::move(activity));
        game.Step(2);
    }
    static Shared<SongPlayRecord> Record(int misses, const char* song = "wash") {
        const auto record = std::make_shared<SongPlayRecord>();
        record->songId = song;
        record->missCount = misses;
        return record;
    }
    void Win(int misses, const char* song = "wash") {
        Push(std::make_shared<FinishedGameActivity>(Record(misses, song)));
    }
    void Lose(const char* song = "wash") { Push(std::make_shared<LostGameActivity>(Record(9, song))); }
    void Do(const char* event) {
        const auto action = std::make_shared<ActionEvent>();
        action->eventId = event;
        Push(std::make_shared<ActionEventActivity>(action));
    }
    void Wait(float seconds) { game.Step(static_cast<int>(seconds * 60) + 1); }

    static std::string Reached() {
        std::vector<std::string> ids;
        for (const auto& each : AchievementEventHandler::Instance().achievementCollection->AllAchievements()) {
            if (each->Collected()) ids.push_back(each->id);
        }
        return Join(ids, ' ');
    }
    static std::string Notices() {
        std::vector<std::string> titles;
        for (const auto* each : Scenes::FindAll<AchievementNotificationItemController>()) {
            titles.push_back(each->txtTitle->text);
        }
        return Join(titles, ' ');
    }
    static std::string Notes() {
        std::string unlocked;
        for (const char* id : {"koi", "pencil", "pizza"}) {
            if (PlayerSaveData::IsItemUnlocked("NOTE-", id)) unlocked += id + std::string(" ");
        }
        return unlocked;
    }

    Game game{{{"scenes/Loading.xml", R"(<scene><object template="menus/achievements/Handler"/></scene>)"},
               {"scenes/Result.xml", R"(<scene><object template="menus/Rewards"/></scene>)"},
               {"scenes/Game.xml", R"(<scene><object name="Play"><Play/></object></scene>)"},
               {"achievements/AchievementCollection.xml", R"(<AchievementCollection>
                   <allAchievements>
                       <GeneralAchievement id="broken"><filters><CombinedFilter><filters>
                           <VolatineCountableFilter count="1"><targets><MissFilter totalMiss="99"/></targets></VolatineCountableFilter>
                       </filters></CombinedFilter></filters></GeneralAchievement>
                       <GeneralAchievement id="win" title="Win"><filters><MissFilter totalMiss="99"/></filters>
                           <rewards><RewardData rewardType="UNLOCK_NOTE" specialRewardId="koi"/></rewards></GeneralAchievement>
                       <GeneralAchievement id="clean" title="Clean"><filters><MissFilter totalMiss="1"/></filters>
                           <rewards><RewardData rewardType="UNLOCK_NOTE" specialRewardId="pencil"/></rewards></GeneralAchievement>
                       <HiddenAchievement id="secret" title="Secret"><filters><MissFilter totalMiss="1"/></filters>
                           <rewards><RewardData rewardType="UNLOCK_NOTE" specialRewardId="pizza"/></rewards></HiddenAchievement>
                       <GeneralAchievement id="third"><filters><MissFilter totalMiss="3"/>
                           <NoneVolatineCountableFilter count="3"><targets><MissFilter totalMiss="99"/></targets></NoneVolatineCountableFilter>
                       </filters></GeneralAchievement>
                       <LostGameAchievement id="lost" title="Lost"/>
                       <GeneralAchievement id="bell" title="Bell"><filters><ActionEventFilter eventId="bell"/></filters></GeneralAchievement>
                   </allAchievements></AchievementCollection>)"}},
              World::Assets::OfTheGameButScenes};
};

TEST_F(Achievements, AreReachedByWhatThePlayerDoes) {
    Win(50, "tutorial");
    EXPECT_EQ(Reached(), "");
    Do("whistle");
    EXPECT_EQ(Reached(), "");
    Lose("tutorial");
    EXPECT_EQ(Reached(), "lost");
    Do("bell");
    EXPECT_EQ(Reached(), "lost bell");
    Win(50);
    EXPECT_EQ(Reached(), "win lost bell") << "one that can't be judged must not stop the others";
    EXPECT_THAT(game.problems, testing::Each(HasSubstr("broken")));
}

TEST_F(Achievements, OfThreeAtOnceAllAreRewardedThoughThePlayerEndsTheGame) {
    Win(0);
    EXPECT_EQ(Reached(), "win clean secret");
    EXPECT_EQ(Notices(), "Win Clean Secret");
    game.Restart();
    Start();
    EXPECT_EQ(Reached(), "win clean secret");
    EXPECT_EQ(Notes(), "koi pencil pizza ");
    PlayerSaveData::SetItemUnlocked("NOTE-", "koi", 0);
    Win(0);
    EXPECT_EQ(Notes(), "pencil pizza ") << "nothing is given twice";
    EXPECT_EQ(Notices(), "");
}

TEST_F(Achievements, CountEachPlayOnceAndNoneOfABot) {
    LevelController& level = *LevelController::ins;
    level.isBotPlay = true;
    for (int i = 0; i < 3; ++i) Win(0);
    level.isBotPlay = false;
    level.startTimeCustom = 10;
    Win(0);
    level.startTimeCustom = 0;
    EXPECT_EQ(Reached(), "");
    Win(9);
    Win(9);
    EXPECT_EQ(Reached(), "win");
    Win(2);
    EXPECT_EQ(Reached(), "win third") << "the first two count, although another condition failed";
}

TEST_F(Achievements, AreToldOfOutsideOfPlays) {
    game.Open("Game");
    Do("bell");
    Win(50);
    Wait(3);
    EXPECT_EQ(Notices(), "") << "closing lines and an advert may follow";
    game.Open("Result");
    Wait(0.3f);
    EXPECT_EQ(Notices(), "Bell Win");
    Wait(3);
    Lose();
    EXPECT_EQ(Notices(), "Lost") << "the new ones take their place";
    Wait(5);
    EXPECT_EQ(Notices(), "Lost");
    Wait(2);
    EXPECT_EQ(Notices(), "");
}

TEST_F(Achievements, CanBeClosed) {
    Win(50);
    const auto& notices = *AchievementEventHandler::Instance().achievementNotificationController;
    notices.btnClose->Get<Button>()->onClick.Raise();
    EXPECT_EQ(Notices(), "");
    Win(0);
    EXPECT_EQ(Notices(), "Clean Secret") << "the closed ones don't come back";
    Wait(8);
    EXPECT_FALSE(notices.btnClose->IsActiveInHierarchy());
}

TEST_F(Achievements, ShowTheirRewardsInTheNextSceneThatCan) {
    Win(50);
    game.Open("Game");
    Wait(6);
    game.Open("Result");
    Wait(0.1f);
    RewardReceivedPopup& popup = *RewardSystem::ins->rewardReceivedPopup;
    EXPECT_TRUE(popup.object().IsActive());
    Win(0);
    Wait(5);
    popup.Hide();
    game.Step(2);
    EXPECT_TRUE(popup.object().IsActive()) << "later ones wait until the player has seen the first";
    game.Open("Game");
    game.Open("Result");
    game.Step(2);
    EXPECT_TRUE(RewardSystem::ins->rewardReceivedPopup->object().IsActive()) << "the last one was not seen yet";
    RewardSystem::ins->rewardReceivedPopup->Hide();
    Wait(1);
    EXPECT_FALSE(RewardSystem::ins->rewardReceivedPopup->object().IsActive());
}

TEST_F(Achievements, CanBeReadBeforeARewardCoversThem) {
    game.Open("Game");
    Win(50);
    Wait(6);
    game.Open("Result");
    Wait(3);
    EXPECT_EQ(Notices(), "Win");
    EXPECT_FALSE(RewardSystem::IsShowing());
    Wait(1.5f);
    EXPECT_TRUE(RewardSystem::IsShowing());
}

TEST_F(Achievements, GiveNothingWhileRewardsAreSwitchedOff) {
    GameConstants::IS_REWARD_ACHIEVEMENT_ENABLED = 0;
    Win(50);
    EXPECT_EQ(Reached(), "win");
    EXPECT_EQ(Notices(), "Win");
    EXPECT_EQ(Notes(), "");
}

}  // namespace
