// A player brings music along: the real screens, from free play to the end of the song.
#include "menus/songs/RhythmDataConverter.h"

#include "battle/GameController.h"
#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/input/Input.h"
#include "engine/storage/Preferences.h"
#include "menus/home/ModeSelectController.h"
#include "menus/looks/SelectCharacterViewUI.h"
#include "menus/results/ZrbGameResult.h"
#include "meta/achievements/AchievementEventHandler.h"
#include "tests/Game.h"
#include "ui/AlphaLoading.h"
#include "ui/Toast.h"

using namespace game;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

struct OwnMusic : testing::Test {
    Game game{{}, World::Assets::OfTheGame};
    const std::string sounds = Resources::Folder() + "/Level/";

    void SetUp() override {
        PrepareAdverts("Earn");
        GameConstants::MAP_ANIMATIONS_OUTSIDE_STORY = 0;
        Preferences::SetText("ModeSelect4subScene", "FreePlay");
        game.Open("ModeSelect4");
        game.Step(60);
    }
    void Drop(const std::string& file) {
        Input::FeedFile(file);
        game.Step(2);
        ASSERT_TRUE(game.StepUntil([] { return !Scenes::Find<AlphaLoading>(); }));
    }
    static CharacterSelect& Singers() { return *Scenes::Find<RhythmDataConverter>()->characterSelect; }
    static bool IsOffered() { return Singers().nextButton->object().IsActiveInHierarchy(); }
    void Sing(const std::string& file) {
        Drop(file);
        ASSERT_TRUE(IsOffered());
        Singers().nextButton->Click();
        game.Step(120);
    }
};

TEST_F(OwnMusic, IsHeardInPlaceOfThatOfTheChosenStageUntilItsNotesEnd) {
    Preferences::SetText("MAP-InUseCharacter", "no-ticket");
    Sing(sounds + "cold-wash_Inst.ogg");  // which is longer
    ASSERT_TRUE(game.StepUntil([] { return GameController::THIS && GameController::THIS->isPlaying(); }));

    const MusicController& music = *GameController::THIS->musicController;
    EXPECT_EQ(GameController::THIS->songID, "no-ticket");
    const auto lengthOf = [](const char* clip) { return Resources::Load<AudioClip>(clip)->Length(); };
    EXPECT_FLOAT_EQ(music.musicPlayer->GetLength(), lengthOf("Level/cold-wash_Inst"));
    EXPECT_FLOAT_EQ(music.currentSong->endTime, lengthOf("Level/no-ticket_Inst"));
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(OwnMusic, GetsTheNotesOfASongThatIsThere) {
    const auto catalogue = std::make_shared<SongData>(*LevelController::ins->songData);
    catalogue->listSong.resize(1);
    for (int i = 0; i < 99; ++i) {
        Song& published = catalogue->listSong.emplace_back(Song{.id = Format("far{0}", i), .isIncludeInBuild = false});
        published.songUrlCollection.songUrls = {{DifficultMode::normal, "http://127.0.0.1:1/song"}};
    }
    LevelController::ins->PrepareListSong(catalogue);
    Sing(sounds + "no-ticket_Inst.ogg");
    ASSERT_TRUE(game.StepUntil([] { return GameController::THIS && GameController::THIS->isPlaying(); }));
    EXPECT_EQ(GameController::THIS->songID, "tutorial");
}

TEST_F(OwnMusic, CostsAnAdvert) {
    for (const auto& [ending, answer] : {std::pair("Close", "skipped"), {"None", "no advert"}}) {
        PrepareAdverts(ending);
        Sing(sounds + "no-ticket_Inst.ogg");
        EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4") << ending;
        const Toast* toast = Scenes::Find<Toast>();
        EXPECT_THAT(toast ? toast->toastText->text : "", HasSubstr(answer));
        game.Step(200);
    }
}

// Two seconds of sound are over before the first note.
TEST_F(OwnMusic, WinsNothingByBeingShortAndIsOverWithItsPlay) {
    Instantiate(Resources::Load<Template>("menus/achievements/Handler")->Root());
    Preferences::SetText("MAP-InUseCharacter", "hot-air");  // which the player has yet to unlock
    const int coins = PlayerSaveData::GetCoin();
    Scenes::Find<RhythmDataConverter>()->selectMode->SetDifficulty(DifficultMode::hard);
    Sing(Resources::Folder() + "/Audio/luckyStar.ogg");
    ASSERT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "GameResult1"; }));
    game.Step(360);
    EXPECT_EQ(PlayerSaveData::GetCoin(), coins);
    for (const auto& each : AchievementEventHandler::Instance().achievementCollection->AllAchievements()) {
        EXPECT_FALSE(each->Collected()) << each->id;
    }
    EXPECT_THAT(Scenes::Find<ZrbGameResult>()->txtResult->text, HasSubstr("Doesn't count for achievements"));
    EXPECT_FALSE(FindButton("Next")) << "to whose music?";

    FindButton("Replay")->Click();
    ASSERT_TRUE(game.StepUntil([] { return GameController::THIS && GameController::THIS->isPlaying(); }));
    EXPECT_TRUE(LevelController::ins->customAudioClip) << "once more is the same again";

    game.Open("ModeSelect4");  // however the player came there
    ModeSelectController::ins->OnClickFoodMode();
    ASSERT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "GameFood"; }));
    game.Step();
    EXPECT_FALSE(LevelController::ins->customAudioClip) << "the notes of a dish don't fit it";
}

TEST_F(OwnMusic, IsNotOfferedAgainToWhoOnlyLooksAtTheSingers) {
    Drop(sounds + "no-ticket_Inst.ogg");
    Scenes::Find<ObjectDisplayController>()->Hide();
    game.Step();
    Scenes::Find<SelectCharacterViewUI>(Search::IncludeInactive)->OpenListBoyfriends();
    game.Step();
    EXPECT_TRUE(Singers().object().IsActiveInHierarchy());
    EXPECT_FALSE(IsOffered());
}

TEST_F(OwnMusic, ThatIsNoneIsRefusedAndTheListRemains) {
    for (const std::string file : {"no-ticket.json", "lost.ogg", ""}) {
        Drop(sounds + file);
        const Toast* toast = Scenes::Find<Toast>();
        EXPECT_TRUE(toast && toast->toastText->text == "This file can't be played") << file;
        EXPECT_FALSE(Singers().object().IsActiveInHierarchy());
        game.Step(200);
    }
}

TEST_F(OwnMusic, LeavesTheScreenFreeWhenTheListIsClosedMeanwhile) {
    Input::FeedFile(sounds + "no-ticket_Inst.ogg");
    game.Step(2);
    ASSERT_TRUE(Scenes::Find<AlphaLoading>());
    Scenes::Find<RhythmDataConverter>()->object().SetActive(false);
    EXPECT_TRUE(game.StepUntil([] { return !Scenes::Find<AlphaLoading>(); }));
}

}  // namespace
