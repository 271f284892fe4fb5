#include "meta/rewards/RewardSystem.h"

#include "content/LevelController.h"
#include "content/characters/SelectedCharacterResource.h"
#include "content/cosmetics/SelectedCosmetics.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "tests/StillTapping.h"
#include "tests/content/Catalogues.h"
#include "ui/CommonPopup.h"

using namespace game;
using testing::IsEmpty;

namespace {

Shared<RewardData> Reward(RewardType type, int num, std::string special = "") {
    auto reward = std::make_shared<RewardData>();
    reward->rewardType = type;
    reward->num = num;
    reward->specialRewardId = std::move(special);
    return reward;
}

class Rewards : public testing::Test {
protected:
    Rewards() {
        for (const char* id : {"default-bf", "ana", "ben", "event"}) {
            const auto character = std::make_shared<CharacterResource>();
            character->id = id;
            character->canUnlockByAds = std::string_view(id) != "event";
            characters->characterResources.push_back(character);
        }
        SelectedCharacterResource::Instance().boyfriends = characters;
        const auto catalogue = Catalogue({{"open", 0}, {"closed", 0}, {"echo", 0}});
        catalogue->listSong[1].isSelectBackground = false;
        catalogue->listSong[2].fileId = "open";
        level.PrepareListSong(catalogue);
    }

    // Of the things with these keys.
    static std::string Unlocked(std::string_view prefix, std::initializer_list<const char*> ids) {
        std::string unlocked;
        for (const char* id : ids) {
            if (PlayerSaveData::IsItemUnlocked(prefix, id)) unlocked += Format("{0} ", id);
        }
        return unlocked;
    }

    Game game{{{"ListNoteResourceCollection.xml", R"(<ListNoteResourceCollection><listNotesThemeData>
                   <item id="default-note"/><item id="neon"/></listNotesThemeData></ListNoteResourceCollection>)"}}};
    LevelController& level = Object::Create("Level").Add<LevelController>();
    Shared<CharacterResourceCollection> characters = std::make_shared<CharacterResourceCollection>();
};

TEST_F(Rewards, UnlockWhatIsLockedOrTheOneThingThatTheyName) {
    using enum RewardType;
    const auto characterIds = {"default-bf", "ana", "ben", "event"};
    EXPECT_EQ(RewardSystem::Grant({Reward(UNLOCK_CHARACTER_BF, 1, "event")}).size(), 1);
    EXPECT_EQ(Unlocked("", characterIds), "event ");
    EXPECT_EQ(RewardSystem::Grant({Reward(UNLOCK_CHARACTER_BF, 5, "nobody"), Reward(UNLOCK_NOTE, 1)}).size(), 3);
    EXPECT_EQ(Unlocked("", characterIds), "ana ben event ");
    EXPECT_EQ(Unlocked("NOTE-", {"default-note", "neon"}), "neon ");
    EXPECT_THAT(RewardSystem::Grant({Reward(UNLOCK_CHARACTER_BF, 1), Reward(UNLOCK_SONG_FREE_PLAY, 1)}), IsEmpty());
}

TEST_F(Rewards, AreNotesThatPlayersFindInTheirList) {
    auto& list = SelectedNoteResource::Instance().noteCollection;
    list = std::make_shared<ListNoteResourceCollection>();  // a newer one
    list->listNotesThemeData.emplace_back().id = "moon";
    RewardSystem::Grant({Reward(RewardType::UNLOCK_NOTE, 9)});
    EXPECT_EQ(Unlocked("NOTE-", {"neon", "moon"}), "moon ");
}

// The same face can be a singer, a partner and an opponent.
TEST_F(Rewards, SayInWhichListACharacterIsFound) {
    using enum RewardType;
    SelectedCharacterResource::Instance().girlfriends = SelectedCharacterResource::Instance().opponents = characters;
    for (const auto& [type, list] : {std::pair(UNLOCK_CHARACTER_BF, "Singer"),
                                     {UNLOCK_CHARACTER_GF, "Partner"},
                                     {UNLOCK_CHARACTER_OP, "Opponent"}}) {
        EXPECT_EQ(RewardSystem::Grant({Reward(type, 1, "ana")}).at(0).message, list);
    }
}

// Of "echo", which has the music of "open", only the stage.
TEST_F(Rewards, UnlockStagesOrMusicAsPlayersCanUseThem) {
    using enum RewardType;
    const auto songs = {"open", "closed", "echo"};
    const struct {
        int allowed;
        RewardType type;
        const char* special;
        const char *stages, *music;
    } cases[] = {{GameConstants::CUSTOM_MAP_AND_SONG, UNLOCK_BACKGROUND, "", "open echo ", ""},
                 {GameConstants::CUSTOM_MAP_AND_SONG, UNLOCK_MUSIC_SONG, "", "", "open closed "},
                 {GameConstants::CUSTOM_MAP_AND_SONG, UNLOCK_MUSIC_SONG, "unknown", "", "open "},
                 {GameConstants::CUSTOM_MAP_ENABLE, UNLOCK_MUSIC_SONG, "", "open echo ", ""},
                 {GameConstants::CUSTOM_SONG_ENABLE, UNLOCK_BACKGROUND, "open", "", "open "},
                 {GameConstants::CUSTOM_DISABLED, UNLOCK_BACKGROUND, "open", "", ""}};
    for (const auto& c : cases) {
        GameConstants::CUSTOM_MAP_OR_SONG_ENABLE = c.allowed;
        RewardSystem::Grant({Reward(c.type, 9, c.special)});
        EXPECT_EQ(Unlocked("MAP-", songs), c.stages) << c.allowed << EnumName(c.type);
        EXPECT_EQ(Unlocked("SONG-", songs), c.music) << c.allowed << EnumName(c.type);
        for (const char* prefix : {"MAP-", "SONG-"}) {
            for (const char* id : songs) PlayerSaveData::SetItemUnlocked(prefix, id, 0);
        }
    }
}

TEST_F(Rewards, AreShownOneAfterAnother) {
    game.Write("scenes/Menu.xml", R"(<scene>
        <object name="Rewards"><RewardSystem rewardReceivedPopup="Popup"/></object>
        <object name="Popup"><RewardReceivedPopup rewardIcon="Icon" rewardText="Message" container="Frame"/>
            <object name="Frame"><object name="Icon"><Image/></object></object><object name="Message"><Text/></object>
        </object></scene>)");
    game.Open("Menu");
    game.Step();
    RewardReceivedPopup& popup = *RewardSystem::ins->rewardReceivedPopup;
    EXPECT_FALSE(popup.object().IsActive());
    RewardSystem::ins->HandleReceivedRewards(
        {Reward(RewardType::UNLOCK_BACKGROUND, 1, "open"), Reward(RewardType::UNLOCK_NOTE, 1)});
    EXPECT_EQ(popup.rewardText->text, "You are unlocked the background of song: ");
    EXPECT_FALSE(popup.container->IsActive());
    RewardSystem::ins->HandleReceivedRewards({Reward(RewardType::UNLOCK_SONG_FREE_PLAY, 1)});
    popup.Hide();
    EXPECT_TRUE(popup.object().IsActive()) << "nothing new must not throw away what still waits";
    EXPECT_TRUE(popup.container->IsActive());
    EXPECT_EQ(popup.rewardText->text, "Notes") << "the list in which the player finds them";
    popup.Hide();
    EXPECT_FALSE(popup.object().IsActive());
}

TEST_F(Rewards, AreDescribedInTheLanguageOfThePlayer) {
    RewardData reward;
    reward.description = "A friend";
    reward.descriptions = {"Ein Freund", ""};
    for (const auto& [language, text] : {std::pair(0, "Ein Freund"), {1, ""}, {2, "A friend"}}) {
        SettingController::SetCurrentLanguage(language);
        EXPECT_EQ(reward.Description(), text);
    }
    SettingController::SetCurrentLanguage(0);
    GameConstants::SETTING_LANGUAGE_ENABLE = 0;
    EXPECT_EQ(reward.Description(), "A friend");
}

TEST(EarnedRewards, WaitUntilAMessageIsRead) {
    Game game({}, World::Assets::OfTheGame);
    game.Open("ModeSelect4");
    game.Step(60);
    const RewardPopupEntry earned{RewardType::UNLOCK_MUSIC_SONG, nullptr, "A song"};
    CommonPopup::ins->Show("Title", "Message", false);
    EXPECT_FALSE(RewardSystem::ins->TryShow(earned));
    CommonPopup::ins->Hide();
    EXPECT_TRUE(RewardSystem::ins->TryShow(earned));
}

TEST(EarnedRewards, TakeAPressEachFromWhoKnowsWhereToPress) {
    Game game({}, World::Assets::OfTheGame);
    game.Open("ModeSelect4");
    game.Step(60);
    RewardSystem::ins->HandleReceivedRewards({Reward(RewardType::UNLOCK_NOTE, 3)});
    game.Step(24);
    const Vector2 ok(RewardSystem::ins->rewardReceivedPopup->object().Find("Panel/Close")->WorldPosition());
    StillTap(game, {ok}, 2, 24);
    EXPECT_TRUE(RewardSystem::IsShowing());
    StillTap(game, {ok}, 1, 24);
    EXPECT_FALSE(RewardSystem::IsShowing());
}

}  // namespace
