#include "menus/events/EventController.h"

#include "battle/hud/GameUI.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/input/Input.h"
#include "engine/interface/Canvas.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "media/AudioManager2.h"
#include "menus/home/ModeSelectController.h"
#include "tests/WholePlay.h"
#include "ui/CommonPopup.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// --- The event of the game, played by fingers

class WeekEvent : public WholePlay {
protected:
    void Reach(const std::string& scene) {
        for (int i = 0; i < 1200 && (Scenes::ActiveName() != scene || IsLeaving()); ++i) game.Step();
        ASSERT_EQ(Scenes::ActiveName(), scene);
        game.Step(60);  // until it is seen
    }
    void Tap(std::string_view path) {
        const Object* button = Scenes::FindObject(path);
        ASSERT_TRUE(button) << path;
        Canvas::UpdateAll();
        const Vector2 place(button->ToWorld() * Vector4(button->LocalRect().Center(), 0, 1));
        Input::FeedTouch(9, TouchPhase::Began, place);
        game.Step(2);
        Input::FeedTouch(9, TouchPhase::Ended, place);
        game.Step();
    }
    void EnterByItsCard() {
        game.Open("ModeSelect4");
        game.Step(30);
        const std::string card = "Screen/SafeArea/Modes/Cards/Content/EventCard";
        ModeSelectController::ins->cards->CenterOn(*Scenes::FindObject(card));
        Tap(card);
        Reach("lights-out");
    }
    void Begin(const std::string& song) {
        Tap("Screen/SafeArea/Play");
        Reach("GameEventMode");
        play = GameController::THIS;
        fingers = std::make_unique<Fingers>();
        StepUntil([&] {
            SkipTalk();
            return play->isPlaying();
        });
        EXPECT_EQ(play->songID, song);
    }
    void SkipTalk() {
        if (play && !play->isPlaying()) play->SkipAnimation();
    }
    void Leave() {
        Scenes::Find<GameUI>()->buttonPause->Get<Button>()->Click();
        game.Step(30);
        Press("Screen/PauseScreen/Panel/Buttons/Ends/Exit");
        Reach("lights-out");
    }
    void Win(const std::string& song) {
        Begin(song);
        StepUntil([&] {
            SkipTalk();
            return !play;
        });
        Reach("GameResult1");
    }
    void Lose(const std::string& song) {
        Begin(song);
        fingers->plan = [](const BoxBase&) { return Fingers::Hit{.never = true}; };
        StepUntil([&] { return play->HasEnded(); });
        GiveUp();
        Reach("GameResult1");
    }
    void TakeReward() {
        Tap("Screen/SafeArea/Play");
        EXPECT_TRUE(IsLeaving()) << "nothing else can be pressed meanwhile";
        game.Step(60);
        EXPECT_FALSE(AudioManager2::Instance().IsPlayingBGM()) << "there is a fanfare";
        game.Step(180);
        Reach("lights-out");
    }
    static int Week() { return LevelController::ins->currentWeek; }
};

TEST_F(WeekEvent, IsPlayedFromItsCardToItsLastReward) {
    const auto has = [](std::string_view prefix, const std::string& id) {
        return PlayerSaveData::IsItemUnlocked(prefix, id);
    };
    game.Open("ModeSelect4");
    EnterByItsCard();
    Begin("quiet-hour");
    Leave();
    EXPECT_EQ(Week(), 0);
    Win("quiet-hour");
    Tap("Screen/SafeArea/GameResult/Layout/Buttons/OnwardRow/Next");
    Reach("lights-out");
    EXPECT_EQ(Week(), 1);

    Lose("small-change");
    Tap("Screen/SafeArea/GameResult/Layout/Buttons/AgainRow/Home");
    Reach("lights-out");
    EXPECT_EQ(Week(), 1) << "a lost week is still to be won";
    Win("small-change");

    game.Restart();  // on the result, before anything is pressed
    EnterByItsCard();
    LevelController::ins->chosenDifficulty = DifficultMode::easy;
    EXPECT_EQ(Week(), 2) << "a won week isn't played twice";
    TakeReward();
    EXPECT_TRUE(has("NOTE-", "show-lights"));
    Win("under-the-bed");
    Tap("Screen/SafeArea/GameResult/Layout/Buttons/OnwardRow/Next");
    Reach("lights-out");

    Tap("Screen/SafeArea/Header/Back");
    Reach("ModeSelect4");
    EXPECT_EQ(LevelController::GetCurrentWeekUnlock(), 0) << "the story has not moved";
    EXPECT_EQ(ModeSelectController::ins->selectMode->currentDifficultMode, DifficultMode::easy)
        << "the player's choice";
    EnterByItsCard();
    EXPECT_EQ(Week(), 3);
    TakeReward();
    EXPECT_TRUE(has("GF-", "glim"));
    for (const char* song : {"night-shift", "thousand-watts"}) {
        Win(song);
        EXPECT_EQ(LevelController::ins->gameDifficultMode, DifficultMode::hard);
        Tap("Screen/SafeArea/GameResult/Layout/Buttons/OnwardRow/Next");
        Reach("lights-out");
    }
    EXPECT_FALSE(has("", "glim"));
    TakeReward();
    EXPECT_TRUE(has("", "glim"));
    EXPECT_TRUE(has("OP-", "glim"));

    Tap("Screen/SafeArea/Play");
    EXPECT_EQ(Week(), 0) << "the event begins anew";
    Reach("GameEventMode");
    EXPECT_THAT(game.problems, IsEmpty());
}

// --- Its screen, with other events

// Of songs in these weeks, each with a setting, and with notes as rewards.
std::string Fest(const std::vector<int>& weeks, const std::vector<int>& rewards) {
    std::string settings, songs, gifts;
    for (const int week : weeks) {
        settings += Format("<item index='{0}' weekName='Night {0}'/>", week);
        songs += Format("<item id='song{0}' week='{0}' songName='Song {0}'/>", week);
    }
    for (const int week : rewards)
        gifts += Format("<item weekIndex='{0}' rewardType='ArrowTheme' rewardId='koi'/>", week);
    return Format(
        "<SongData><eventData eventId='fest' eventName='Fest'><listWeekSetting>{0}</listWeekSetting>"
        "<listEventReward>{1}</listEventReward></eventData><listSong>{2}</listSong></SongData>",
        settings, gifts, songs);
}

struct EventScreen : testing::Test {
    std::unique_ptr<Game> game;

    void Open(const std::string& catalogue, int week) {
        std::string scene = Files::ReadText("assets/scenes/lights-out.xml");
        constexpr std::string_view own = "\"catalogue/lights-out\"";
        scene.replace(scene.find(own), own.size(), "\"fests/fest\"");
        game = std::make_unique<Game>(
            World::Files{
                {"scenes/fest.xml", scene}, {"scenes/ModeSelect4.xml", "<scene/>"}, {"fests/fest.xml", catalogue}},
            World::Assets::OfTheGameButScenes);
        Preferences::SetInt("festcurrent-week-unlock", week);
        game->Open("fest");
        game->Step(130);
    }
    static EventController& Screen() { return *Scenes::Find<EventController>(); }
    static std::vector<std::string> Rows() {  // from the first week on
        std::vector<std::string> rows;
        for (const auto& row : Screen().tListHolder->Children()) {
            const auto& item = *row->Get<WeekEventItem>();
            std::string text = item.type == WeekEventItemType::week ? item.txtName->text : "reward";
            if (item.gGlow->IsActive()) text += " glows";
            if (item.gFinished->IsActive()) text += " done";
            rows.insert(rows.begin(), text);
        }
        return rows;
    }
};

TEST_F(EventScreen, ShowsWhatIsDoneAndWhatComesNext) {
    Open(Fest({0, 1, 2, 3}, {1, 3}), 2);
    EXPECT_THAT(Rows(),
                ElementsAre("NIGHT 0 done", "NIGHT 1 done", "reward glows", "NIGHT 2 glows", "NIGHT 3", "reward"));
    EXPECT_NEAR(Screen().scrollbar->position.y, 1 / 3.0f, 0.001f) << "the reward comes before the next week";

    Button& reward = *Screen().tListHolder->Children()[3]->Get<Button>();
    reward.Click();
    reward.Click();
    game->Step(360);
    EXPECT_THAT(Rows(),
                ElementsAre("NIGHT 0 done", "NIGHT 1 done", "reward done", "NIGHT 2 glows", "NIGHT 3", "reward"));
    EXPECT_NEAR(Screen().scrollbar->position.y, 2 / 3.0f, 0.001f);
    const std::string events = Files::ReadText((game->DataFolder() / "analytics.txt").string());
    const std::string received = "Event:fest:receive_reward_week_1";
    EXPECT_EQ(events.find(received), events.rfind(received)) << "once, though it was tapped twice";
    EXPECT_NE(events.find(received), events.npos);
    EXPECT_THAT(game->problems, IsEmpty());
}

TEST_F(EventScreen, IsWholeWhileWeeksOfTheStoryAreHeldBack) {
    Open(Fest({0, 1, 2, 3}, {}), 3);
    GameConstants::MAX_WEEKS_IN_GAME = 1;
    game->Open("fest");
    game->Step(130);
    EXPECT_THAT(Rows(), ElementsAre("NIGHT 0 done", "NIGHT 1 done", "NIGHT 2 done", "NIGHT 3 glows"));
    Screen().btnNext->Click();
    game->Step(30);
    EXPECT_EQ(LevelController::ins->GetCurrentSong()->id, "song3");
}

TEST_F(EventScreen, CanHaveOneWeek) {
    Open(Fest({0}, {}), 0);
    EXPECT_THAT(Rows(), ElementsAre("NIGHT 0 glows"));
    EXPECT_EQ(Screen().scrollbar->position.y, 1);
}

TEST_F(EventScreen, KeepsItsMusicWhenAWeekCannotBeDownloaded) {
    Open(Fest({0}, {}), 0);
    LevelController::ins->eventSongData->listSong.front().isIncludeInBuild = false;
    AudioManager2::Instance().PlayBGMusic("menuTheme");
    Screen().btnNext->Click();
    ASSERT_TRUE(game->StepUntil([] { return CommonPopup::ins->container->IsActive(); }));
    EXPECT_TRUE(AudioManager2::Instance().IsPlayingBGM());
}

TEST_F(EventScreen, LeadsToTheStoryWithoutAnEvent) {
    Open("<nothing/>", 0);
    for (int i = 0; i < 300 && Scenes::ActiveName() == "fest"; ++i) game->Step();
    EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4");
    EXPECT_EQ(Preferences::GetText("ModeSelect4subScene"), "StoryMode");
    EXPECT_THAT(game->problems, testing::Contains("Event data null error"));
}

}  // namespace
