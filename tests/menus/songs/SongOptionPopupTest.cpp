#include "menus/songs/SongOptionPopup.h"

#include "content/LevelController.h"
#include "content/characters/SelectedCharacterResource.h"
#include "content/profile/PlayerSaveData.h"
#include "engine/interface/Button.h"
#include "engine/sound/AudioClip.h"
#include "engine/storage/Preferences.h"
#include "menus/home/ModeSelectController.h"
#include "online/AdsManager.h"
#include "ui/Toast.h"

#include "tests/Game.h"

using namespace game;

namespace {

constexpr auto FreePlay = GameMode::FreePlay;

// The options of a song, as they open from its row in the game's own scene.
class SongOptions : public testing::Test {
protected:
    SongOptions() {
        Preferences::SetText("ModeSelect4subScene", "FreePlay");
        game.Open("ModeSelect4");
        Wait(0.3f);
        Open("spin-cycle");
    }

    void Wait(float seconds) { game.Step(static_cast<int>(seconds * 60) + 1); }
    void Open(const std::string& song) {
        popup().Show(level().GetSong(song), FreePlay);
        Wait(0.5f);  // its length is found
    }
    void Press(const char* path) {
        popup().object().Find(std::string("Container/Opening/Panel/") + path)->Get<Button>()->onClick.Raise();
        game.Step();
    }
    static SongOptionPopup& popup() { return *SongOptionPopup::ins; }
    static LevelController& level() { return *LevelController::ins; }
    static bool CostsAnAdvert() {
        EXPECT_NE(popup().buttonPlay->IsActive(), popup().buttonPlayByAds->IsActive());
        EXPECT_EQ(popup().guideText->text.empty(), popup().buttonPlay->IsActive());
        return popup().buttonPlayByAds->IsActive();
    }
    static std::string Options() {
        return Format("{0} {1} {2}-{3} {4}", level().isSwapCharacter, level().isBotPlay, level().startTimeCustom,
                      level().endTimeCustom, level().isCustomSong);
    }

    Game game{{}, World::Assets::OfTheGame};
};

TEST_F(SongOptions, CostAnAdvertUnlessTheyAreTheUsualOnes) {
    EXPECT_FALSE(CostsAnAdvert());
    const std::function<void()> choices[] = {[&] { Press("Sides/Opponent"); },
                                             [&] { Press("Sides/Directions/Up"); },
                                             [&] { Press("Watch"); },
                                             [&] { Press("Difficulty/Next"); },
                                             [&] { popup().startTime->text = "5"; },
                                             [&] { popup().endTime->text = "30"; }};
    for (const auto& choose : choices) {
        choose();
        game.Step(2);
        EXPECT_TRUE(CostsAnAdvert()) << &choose - choices;
        Press("Others/Reset");
        EXPECT_FALSE(CostsAnAdvert());
    }
    Press("Watch");
    Press("Watch");
    EXPECT_FALSE(CostsAnAdvert()) << "it was switched off again";

    PlayerSaveData::SetSongOption(FreePlay, "spin-cycle", 1);
    Press("Watch");
    EXPECT_FALSE(CostsAnAdvert());
    Open("cold-wash");
    EXPECT_FALSE(popup().botPlayEnable->IsActive()) << "another song begins with the usual options";
    Press("Watch");
    EXPECT_TRUE(CostsAnAdvert());
}

TEST_F(SongOptions, ShowWhomThePlayerSingsAs) {
    const Shared<Song> song = level().GetSong("spin-cycle");
    EXPECT_EQ(popup().character1Enable->sprite, song->myCharacterIcon);
    auto chosen = std::make_shared<CharacterResource>();
    chosen->iconSprite = level().GetSong("tutorial")->opCharacterIcon;
    Preferences::SetText("InUseCharacter", "juno");
    SelectedCharacterResource::Instance().SetBoyfriend(SelectedCharacter::ForBoyfriend(chosen));
    Open("spin-cycle");
    EXPECT_EQ(popup().character1Enable->sprite, chosen->iconSprite);
    EXPECT_EQ(popup().character2Enable->sprite, song->opCharacterIcon);
}

TEST_F(SongOptions, OfferOnlyWhatTheSongHas) {
    EXPECT_TRUE(popup().noteDirection->IsActive());
    EXPECT_TRUE(popup().buttonStory->IsActive());
    level().GetSong("spin-cycle")->hasNoteUpMode = false;
    level().GetSong("spin-cycle")->isFreePlayOnly = true;
    Open("spin-cycle");
    EXPECT_FALSE(popup().noteDirection->IsActive());
    EXPECT_FALSE(popup().buttonStory->IsActive());
}

TEST_F(SongOptions, HoldForOnePlayAndNoOther) {
    PrepareAdverts("Earn");
    Wait(0.1f);
    Press("Sides/Opponent");
    Press("Watch");
    Press("Difficulty/Next");
    popup().startTime->text = "30";
    Press("Main/PlayByAdvert");
    Wait(0.1f);
    EXPECT_EQ(Options(), "True True 30-0 True");
    EXPECT_EQ(level().gameDifficultMode, DifficultMode::hard);
    EXPECT_EQ(level().GetCurrentSong()->id, "spin-cycle");
    EXPECT_TRUE(PlayerSaveData::GetSongOption(FreePlay, "spin-cycle"));
    EXPECT_EQ(PlayerSaveData::GetSongAdsWatched(FreePlay, "spin-cycle"), 1);

    game.Open("ModeSelect4");
    Wait(0.3f);
    Scenes::Find<SongUI>()->Play();
    game.Step();
    EXPECT_EQ(Options(), "False False 0-0 False") << "a song that is chosen in the list";
    EXPECT_EQ(level().gameDifficultMode, DifficultMode::normal);

    level().isBotPlay = level().isCustomSong = true;
    game.Open("ModeSelect4");
    Wait(0.3f);
    ModeSelectController::ins->OnClickStoryMode();
    game.Step();
    ModeSelectController::ins->OnClickStartStoryMode();
    EXPECT_EQ(Options(), "False False 0-0 False") << "a week";
}

TEST_F(SongOptions, HoldInTheModeOfTheirList) {
    PrepareAdverts("Earn");
    for (const auto& [list, mode] : {std::pair("LevelSelectShottingGame", GameMode::FreePlayShottingGame),
                                     {"LevelSelectSkylane", GameMode::SkylaneFreePlay}}) {
        for (const char* button : {"Main/PlayByAdvert", "Main/Play"}) {  // from then on, they are open
            game.Open(list);
            Wait(0.3f);
            Scenes::Find<SongUI>()->OnClickCustomSongOptionPopup();
            Wait(0.5f);
            Press("Watch");
            Press(button);
            Wait(0.1f);
            EXPECT_EQ(level().gameMode, mode) << list << " " << button;
            EXPECT_TRUE(level().isBotPlay);
        }
    }
}

TEST_F(SongOptions, StayOpenWhenNoAdvertIsWatched) {
    for (const char* ending : {"None", "Fail", "Close"}) {
        PrepareAdverts(ending);
        Wait(0.1f);
        Open("spin-cycle");
        Press("Watch");
        Press("Main/PlayByAdvert");
        Wait(1);
        EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4") << ending;
        EXPECT_TRUE(Scenes::Find<Toast>()) << ending;
        EXPECT_TRUE(popup().container->IsActive() && popup().botPlayEnable->IsActive()) << ending;
        EXPECT_TRUE(CostsAnAdvert()) << ending;
        EXPECT_FALSE(level().isBotPlay) << ending;
        AdsManager::ins->object().DestroyNow();
    }
}

TEST_F(SongOptions, LeadToTheWeekOfTheSong) {
    level().UnlockWeek(1, GameMode::StoryMode);
    for (const auto& [song, week] : {std::pair("no-ticket", "ROOK"), {"tutorial", "JUNO"}}) {
        game.Open("ModeSelect4");
        Wait(0.3f);
        Open(song);
        Press("Others/Story");
        Wait(2);
        EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4");
        ASSERT_TRUE(WeekSelect::ins && WeekSelect::ins->object().IsActiveInHierarchy());
        EXPECT_EQ(WeekSelect::ins->currentWeek->text, week);
        ModeSelectController::ins->OnCloseSubScreen();
    }
}

TEST_F(SongOptions, TellTheLengthWithoutDecodingTheSong) {
    const auto music = Resources::Load<AudioClip>("Level/" + level().GetSong("spin-cycle")->GetInstFileName());
    EXPECT_FALSE(music->IsDecoded()) << "each song that was looked at would stay in memory";
    EXPECT_EQ(popup().songPart->endSlider->most, std::floor(music->Length()));
}

TEST_F(SongOptions, TakeTimesFromTheKeyboardAndFromAFinger) {
    const SongPart& part = *popup().songPart;
    const float length = part.endSlider->most;
    EXPECT_NEAR(length, 80, 40);
    EXPECT_EQ(part.endSlider->value, length) << "without a time, it is played to its end";
    const struct {
        const char *start, *end;                    // as written
        std::optional<float> slideStart, slideEnd;  // then moved
        const char* outcome;
    } cases[] = {{"", "", 20.0f, {}, "20-"},     {"", "", {}, 40.0f, "-40"},       {"20", "", {}, 3.0f, "20-25"},
                 {"", "30", 60.0f, {}, "25-30"}, {"20", "", 0.0f, {}, "-"},        {"20", "30", {}, length, "20-"},
                 {"30", "3", {}, {}, "30-3"},    {"999", "999", {}, {}, "999-999"}};
    for (const auto& c : cases) {
        part.startTime->text = c.start;
        part.endTime->text = c.end;
        game.Step(3);
        if (c.slideStart) part.startSlider->value = *c.slideStart;
        if (c.slideEnd) part.endSlider->value = *c.slideEnd;
        game.Step(3);
        EXPECT_EQ(part.startTime->text + "-" + part.endTime->text, c.outcome) << c.start << "-" << c.end;
    }
}

}  // namespace
