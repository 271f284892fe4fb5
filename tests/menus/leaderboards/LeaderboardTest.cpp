// A player looks at the best of a mode, with a real server behind it.
#include "content/profile/PlayerDataStore.h"
#include "content/profile/PlayerSaveData.h"
#include "content/profile/ServiceRegistry.h"
#include "engine/input/Input.h"
#include "engine/interface/Button.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Files.h"
#include "menus/leaderboards/LeaderboardButtonController.h"
#include "menus/leaderboards/LeaderboardController.h"
#include "menus/leaderboards/LeaderboardItemController.h"
#include "tests/GameServer.h"
#include "tests/OnlineGame.h"
#include "tests/WholePlay.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

struct LeaderboardScreen : testing::Test {
    OnlineGame game{{}, World::Assets::OfTheGame};
    Ref<LeaderboardController> screen;

    LeaderboardScreen() { PlayerSaveData::SetNumberTimePlayGame(1); }

    // From its button in the mode selection. Only the story has one: no other mode posts scores.
    void Enter() {
        if (Scenes::ActiveName() != "ModeSelect4") game.Open("ModeSelect4");
        game.Step(2);
        const auto buttons = Scenes::FindAll<LeaderboardButtonController>();
        ASSERT_THAT(buttons, SizeIs(1));
        buttons.front()->object().Get<Button>()->Click();
        ASSERT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "Leaderboard"; }));
        game.Step();
        screen = Scenes::Find<LeaderboardController>();
    }
    void Leave() {
        screen->OnBackButtonClicked();
        ASSERT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "ModeSelect4"; }));
    }
    void AwaitList() {
        EXPECT_TRUE(game.StepUntil([&] { return !screen->waiting->IsActive(); }));
    }
    void ChangeName(const std::string& typed) {
        PlayerNamePopup& popup = *screen->playerNamePopup;
        popup.object().SetActive(true);
        game.Step();
        popup.nameField->text.clear();
        popup.nameField->Write();
        Input::FeedText(typed);
        game.Step();
        Scenes::FindObject("NamePopup/Opening/Panel/Buttons/Save")->Get<Button>()->Click();
        game.Step();
        EXPECT_FALSE(popup.object().IsActive());
    }
    std::vector<std::string> Rows() const {
        std::vector<std::string> rows;
        for (const auto& row : screen->leaderboardContainer->Children()) {
            const auto& item = *row->Get<LeaderboardItemController>();
            const bool isOwn = item.background->color == Color(0, 1, 0, 1);
            rows.push_back(item.txtOrder->text + (isOwn ? "* " : " ") + item.txtPlayerName->text + " " +
                           item.textPlayerScore->text);
        }
        return rows;
    }
    void SetBoard(const char* mode, const char* players) {
        Json data = game.server.Data();
        data["boards"][mode] = Json::Parse(players);
        game.server.SetData(data);
    }
};

TEST_F(LeaderboardScreen, AsksForANameAndShowsWhereThePlayerStands) {
    SetBoard("StoryMode", R"([{"name": "Kit", "playerId": "a", "score": 12000}, {"name": "Otter", "score": 900}])");
    PlayerSaveData::SetHighScore(GameMode::StoryMode, "mode-story", 1000);
    Enter();
    EXPECT_TRUE(screen->playerNamePopup->object().IsActive());
    EXPECT_THAT(game.server.Requests("/leaderboard/"), IsEmpty());
    ChangeName("K_i!t");
    EXPECT_TRUE(game.StepUntil([&] { return Rows().size() == 3; })) << "the best score comes from earlier plays";
    EXPECT_THAT(Rows(), ElementsAre("1 Kit 12,000", "2* Kit 1,000", "3 Otter 900"));
    EXPECT_THAT(game.server.Requests("/leaderboard/"), SizeIs(1));
    EXPECT_EQ(game.server.Data()["boards"]["StoryMode"][1]["name"].Text(), "Kit");

    game.server.Stop();
    ChangeName("Mo 7");
    EXPECT_THAT(Rows(), ElementsAre("1 Kit 12,000", "2* Mo 7 1,000", "3 Otter 900"));
    Leave();
    Enter();
    EXPECT_FALSE(screen->playerNamePopup->object().IsActive());
    EXPECT_THAT(Rows(), SizeIs(3)) << "what is known is shown without the server, too";
}

TEST_F(LeaderboardScreen, TellsWhenItCantBeLoaded) {
    ServiceRegistry::Instance().UserDataStorage().SetPlayerName("Kit");
    game.server.Stop();
    Enter();
    AwaitList();
    EXPECT_TRUE(screen->somethingWentWrong->object().IsActive());
    EXPECT_THAT(Rows(), IsEmpty());
    Scenes::FindObject("NotLoaded/Opening/Panel/Close")->Get<Button>()->Click();
    EXPECT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "ModeSelect4"; }));
}

// In real time, as a player would wait.
TEST_F(LeaderboardScreen, CanBeLeftWhileTheServerIsSilentAndGivesItUp) {
    ServiceSettings::Set("message.maxSilence", "1");
    game.server.Answer("/leaderboard/", SaysNothing());
    Enter();
    Scenes::FindObject("NamePopup/Opening/Panel/Buttons/Close")->Get<Button>()->Click();
    game.Step(60);
    EXPECT_TRUE(screen->waiting->IsActive());
    Leave();
    Enter();
    screen->playerNamePopup->Hide();
    AwaitList();
    EXPECT_TRUE(screen->somethingWentWrong->object().IsActive());
    game.Step(10);
    EXPECT_EQ(Scenes::ActiveName(), "Leaderboard") << "the answer to the first visit, too, has come by now";
}

TEST_F(LeaderboardScreen, ShowsNamesAsTheyAreInOneShortLine) {
    ServiceRegistry::Instance().UserDataStorage().SetPlayerName("Kit");
    SetBoard("StoryMode",
             R"([{"name": "<color=red>Kit</color>", "score": 9}, {"name": "a\nb", "score": 8}, {"score": 7},
                             {"name": "ДДДДДДДДДДДДДДДДДДДДДДДДДДДДДДДДДДДДДДДДДДДД", "score": 6}])");
    Enter();
    AwaitList();
    EXPECT_THAT(Rows(),
                ElementsAre("1 <color=red>Kit</color> 9", "2 a b 8", "3 Anonymous 7", "4 ДДДДДДДДДДДДДДДДДДДДДДДД 6"));
    EXPECT_FALSE(screen->leaderboardContainer->Children()[0]->Get<LeaderboardItemController>()->txtPlayerName->hasTags);
}

TEST_F(LeaderboardScreen, StaysAwayWithoutServers) {
    const auto buttons = [&] {
        game.Open("ModeSelect4");
        game.Step();
        return Scenes::FindAll<LeaderboardButtonController>().size();
    };
    EXPECT_EQ(buttons(), 1);
    engine::Files::Write((game.DataFolder() / "remote.json").string(), R"({"ISCLLAPI": 0})");
    EXPECT_EQ(buttons(), 0);
}

// A song of the story is sung: what it brings stands on the board, as others see it.
struct OnlineStory : WholePlay {
    GameServer server{game.DataFolder()};
};

TEST_F(OnlineStory, BringsAScoreToTheBoard) {
    game.Restart();
    ResetGame();
    GameConstants::IS_CALL_API_REQUEST = 1;
    Start(GameMode::StoryMode, DifficultMode::normal, "cold-wash");
    PlayToTheEnd();
    EXPECT_TRUE(game.StepUntil([&] { return server.Data()["boards"]["StoryMode"].Size() == 1; }));
    EXPECT_EQ(server.Data()["boards"]["StoryMode"][0]["score"].Int(), LevelController::ins->currentScore);
}

}  // namespace
