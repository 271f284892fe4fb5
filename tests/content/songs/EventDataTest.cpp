#include "content/songs/EventData.h"

#include "engine/storage/Preferences.h"
#include "tests/Game.h"

using namespace game;

TEST(EventData, GivesTheRewardsOfAWeek) {
    Game game;
    const EventData event{
        .eventId = "moonfest",
        .listEventReward = {{.weekIndex = 2, .rewardId = "mika"},
                            {.weekIndex = 2, .rewardType = EventRewardType::GirlFriend, .rewardId = "ayu"},
                            {.weekIndex = 3, .rewardType = EventRewardType::OpponentCharacter, .rewardId = "juno"},
                            {.weekIndex = 3, .rewardType = EventRewardType::ArrowTheme, .rewardId = "neon"}}};
    event.ReceiveWeekRewards(1);
    event.ReceiveWeekRewards(2);
    EXPECT_EQ(Preferences::GetInt("moonfest_reward_2"), 1);
    EXPECT_EQ(Preferences::GetInt("UnlockCharactermika"), 1);
    EXPECT_EQ(Preferences::GetInt("GF-UnlockCharacterayu"), 1);
    EXPECT_TRUE(event.listEventReward[0].IsClaimed("moonfest"));
    EXPECT_FALSE(event.listEventReward[0].IsClaimed("sunfest"));
    EXPECT_FALSE(event.listEventReward[2].IsClaimed("moonfest"));
    event.ReceiveWeekRewards(3);
    EXPECT_EQ(Preferences::GetInt("OP-UnlockCharacterjuno"), 1);
    EXPECT_EQ(Preferences::GetInt("NOTE-UnlockCharacterneon"), 1);
}

TEST(EventData, TakesTheFirstSettingOfAWeek) {
    const EventData event{.listWeekSetting = {{0, "Dusk"}, {1, "Night", DifficultMode::hard}, {1, "Dawn"}}};
    EXPECT_EQ(event.GetWeekSetting(1)->weekName, "Night");
    EXPECT_EQ(event.GetWeekSetting(2), nullptr);
}
