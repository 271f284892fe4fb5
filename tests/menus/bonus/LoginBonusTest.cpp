#include "content/LevelController.h"
#include "content/profile/GameClock.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/input/Input.h"
#include "engine/interface/Canvas.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Resources.h"
#include "menus/bonus/LoginBonusController.h"
#include "meta/rewards/RewardSystem.h"
#include "tests/Game.h"

using namespace game;

namespace {

TEST(LoginBonus, IsThereFromItsStartUntilItsEnd) {
    Game game;
    const struct {
        const char *start, *end;
        Date now;
        bool isActive;
    } cases[] = {
        {"", "", {2026, 12, 24}, true},
        {"2026-12-24 18:00:00", "", {2026, 12, 24, 17, 59, 59}, false},
        {"2026-12-24 18:00:00", "", {2026, 12, 24, 18}, true},
        {"", "1/6/2027", {2027, 1, 5, 23, 59, 59}, true},
        {"12/24/2026", "2027-01-06", {2027, 1, 6}, false},
    };
    for (const auto& c : cases) {
        LoginBonusMaster bonus;
        bonus.startTime = c.start, bonus.endTime = c.end;
        EXPECT_EQ(bonus.IsActive(c.now), c.isActive) << c.start << " to " << c.end << ", " << c.now.Text();
    }
    EXPECT_THAT(game.problems, testing::IsEmpty());
    LoginBonusMaster damaged;
    damaged.startTime = "Christmas";
    EXPECT_TRUE(damaged.IsActive({2026, 7, 1}));
    EXPECT_EQ(game.problems.size(), 1);
}

// Evenings of a player who really taps on what is seen.
class Evenings : public testing::Test {
protected:
    void Come(const Date& date) {
        PlayerSaveData::SetNumberTimePlayGame(PlayerSaveData::GetNumberTimePlayGame() + 1);
        game.Restart();
        PlayerSaveData::isLoginBonusPopupShown = false;
        ServiceSettings::Set("application.development", "true");
        GameClock::SetDebugTime(date);
        bonuses = Resources::Load<LoginBonusCollection>("menus/bonus/LoginBonusCollection");
        // In any season
        bonuses->listLoginBonusMasters = {Resources::Load<LoginBonusMaster>("menus/bonus/first-week")};
        Enter();
    }
    void Enter() {
        game.Open("ModeSelect4");
        game.Step(60);
    }
    static LoginBonusController& Bonus() { return *Scenes::Find<LoginBonusController>(); }
    static bool IsShown() { return Bonus().loginBonusPopup->object().IsActive(); }
    static bool IsRewardShown() { return RewardSystem::ins->rewardReceivedPopup->object().IsActive(); }

    void Tap(const Object& thing, int fingers = 1) {
        Canvas::UpdateAll();
        const Vector2 place(thing.ToWorld() * Vector4(thing.LocalRect().Center(), 0, 1));
        for (const auto phase : {TouchPhase::Began, TouchPhase::Ended}) {
            for (int finger = 0; finger < fingers; ++finger) Input::FeedTouch(finger, phase, place);
            game.Step();
        }
        game.Step(40);  // until what comes is seen
    }
    void Claim() { Tap(*Bonus().loginBonusPopup->btnClaim); }
    void TakeReward() { Tap(*RewardSystem::ins->rewardReceivedPopup->object().Find("Panel/Close")); }

    // "+" claimed, "!" can be claimed, "-" ahead
    static std::string Days() {
        std::string days;
        const LoginBonusMaster& bonus = *Bonus().currentBonus;
        for (const auto& day : bonus.days) {
            days += day.IsClaimed(bonus.id) ? '+' : day.HasRewardToClaim(bonus.id) ? '!' : '-';
        }
        return days;
    }
    static int Unlocked(std::string_view prefix) {
        int unlocked = 0;
        for (const auto& song : LevelController::ins->songData->listSongOffline()) {
            unlocked += PlayerSaveData::IsItemUnlocked(prefix, song->id);
        }
        return unlocked;
    }

    Game game{{}, World::Assets::OfTheGame};
    Shared<LoginBonusCollection> bonuses;
};

TEST_F(Evenings, BeginWithThePresentThoughPlayIsPressedTwice) {
    Come({2026, 3, 1});
    Come({2026, 3, 2});
    PlayerSaveData::isLoginBonusPopupShown = false;
    game.Open("ModeSelect4");
    ASSERT_TRUE(game.StepUntil([] { return IsShown(); }));
    game.Step(3);
    Tap(*Scenes::FindObject("Screen/SafeArea/Modes/Bar"));  // where the button was, below the presents
    EXPECT_TRUE(IsShown());
}

TEST_F(Evenings, BringAPresentEach) {
    Come({2026, 12, 30, 20});
    EXPECT_EQ(Days(), "!------");
    EXPECT_FALSE(IsShown()) << "on the first visit, the player first sees the modes";

    Come({2026, 12, 31, 23, 59});
    EXPECT_EQ(Days(), "!!-----");
    ASSERT_TRUE(IsShown());
    Input::FeedKey("Escape", true);
    Input::FeedKey("Escape", false);
    game.Step(30);
    EXPECT_FALSE(IsShown());
    EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4") << "one press, one step back";
    EXPECT_TRUE(Bonus().openSign->IsActive());
    Enter();
    EXPECT_FALSE(IsShown()) << "once is enough";

    Come({2027, 1, 1, 0, 1});
    EXPECT_EQ(Days(), "!!!----");
    const int stages = Unlocked("MAP-"), music = Unlocked("SONG-");
    Tap(*Bonus().loginBonusPopup->btnClaim, 2);
    Claim();
    EXPECT_EQ(Days(), "+!!----") << "each present is looked at before the next one";
    ASSERT_TRUE(IsRewardShown());
    TakeReward();
    ASSERT_TRUE(IsShown());
    Claim();
    Scenes::Load("Home");
    game.Step(30);
    Come({2027, 1, 1, 12});
    EXPECT_EQ(Days(), "++!----") << "a day counts once";
    EXPECT_EQ(Unlocked("MAP-"), stages + 1);
    EXPECT_EQ(Unlocked("SONG-"), music + 1);
    Claim();
    TakeReward();
    EXPECT_FALSE(IsShown()) << "there is nothing more to claim";
    EXPECT_FALSE(Bonus().openSign->IsActive());
    EXPECT_THAT(game.problems, testing::IsEmpty());
}

TEST_F(Evenings, KeepTheirButtonWhenThePresentsAreTaken) {
    for (int day = 1; day <= 7; ++day) Come({2027, 1, day});
    while (Bonus().currentBonus->HasRewardToClaim()) {
        Claim();
        TakeReward();
    }
    EXPECT_EQ(Days(), "+++++++");
    Come({2027, 1, 8});
    bonuses->listLoginBonusMasters.push_back(std::make_shared<LoginBonusMaster>());
    Enter();
    EXPECT_TRUE(Bonus().btnLoginBonus->IsActive());
    EXPECT_EQ(Bonus().currentBonus, bonuses->listLoginBonusMasters.front()) << "its time isn't over";
}

TEST_F(Evenings, CountHoweverTheClockIsSet) {
    const struct {
        Date now;
        const char* days;
    } evenings[] = {
        {{2026, 12, 31, 1}, "!------"}, {{2026, 12, 30, 22}, "!------"},  // over the sea, to the west
        {{2026, 12, 31, 9}, "!!-----"}, {{2027, 1, 5}, "!!!----"},        // one for each visit, not for each day
        {{2035, 1, 1}, "!!!!---"},                                        // by mistake
        {{2027, 1, 6}, "!!!!---"},      {{2027, 1, 7}, "!!!!!--"},
    };
    for (const auto& evening : evenings) {
        Come(evening.now);
        EXPECT_EQ(Days(), evening.days) << evening.now.Text();
    }
}

TEST_F(Evenings, BringTheNextPresentAtMidnight) {
    Come({2027, 1, 1, 23});
    const auto claim = [&] {
        Claim();
        EXPECT_TRUE(IsRewardShown());
        TakeReward();
    };
    Bonus().ShowLoginBonusPopup();
    claim();
    for (const int day : {2, 3}) {
        const bool isOpen = day == 2;
        if (isOpen) Bonus().ShowLoginBonusPopup();
        GameClock::SetDebugTime({2027, 1, day});
        game.Step(2);
        EXPECT_EQ(Days(), isOpen ? "+!-----" : "++!----");
        EXPECT_TRUE(Bonus().openSign->IsActive());
        if (!isOpen) Bonus().ShowLoginBonusPopup();
        const LoginBonusPopup& popup = *Bonus().loginBonusPopup;
        const auto days = popup.container->GetAllInChildren<LoginBonusItem>();
        EXPECT_NE(days[day - 1]->iconDay->color, days[day]->iconDay->color) << "it can be seen which one";
        EXPECT_THAT(popup.loginDayTxt->text, testing::EndsWith(std::to_string(day)));
        claim();
    }
}

// As long as the player has bought nothing.
TEST_F(Evenings, AllHaveSomethingToGive) {
    Enter();
    std::set<std::string> ids;
    for (const auto& bonus : Bonus().loginBonusCollection->listLoginBonusMasters) {
        EXPECT_TRUE(ids.insert(bonus->id).second)
            << "Two lists have the id " << bonus->id << ", and share what is taken";
        for (const LoginBonusDayMaster& day : bonus->days) {
            EXPECT_FALSE(RewardSystem::Grant(day.rewards).empty()) << bonus->id << ", day " << day.day;
            EXPECT_TRUE(day.iconReward) << bonus->id << ", day " << day.day;
        }
    }
    EXPECT_TRUE(PlayerSaveData::IsItemUnlocked("NOTE-", "rocket"));
    EXPECT_THAT(game.problems, testing::IsEmpty());
}

TEST_F(Evenings, KeepWhatCantBeGivenNow) {
    for (int day = 1; day <= 3; ++day) Come({2027, 1, day});
    GameConstants::CUSTOM_MAP_OR_SONG_ENABLE = GameConstants::CUSTOM_DISABLED;
    Bonus().ShowLoginBonusPopup();
    Claim();
    TakeReward();
    EXPECT_EQ(Days(), "--+----") << "no stages and no music";
    EXPECT_FALSE(Bonus().openSign->IsActive() || IsShown());
    GameConstants::CUSTOM_MAP_OR_SONG_ENABLE = GameConstants::CUSTOM_MAP_AND_SONG;
    EXPECT_EQ(Days(), "!!+----");
}

TEST_F(Evenings, GiveWhatIsClaimedWhereNothingCanShowIt) {
    Come({2027, 1, 1});
    const int stages = Unlocked("MAP-");
    Bonus().ShowLoginBonusPopup();
    RewardSystem::ins->DestroyNow();
    Claim();
    EXPECT_EQ(Days(), "+------");
    EXPECT_EQ(Unlocked("MAP-"), stages + 1);
}

}  // namespace
