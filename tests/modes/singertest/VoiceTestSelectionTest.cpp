#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "menus/home/ModeSelectController.h"
#include "modes/singertest/CharacterItemUI.h"
#include "modes/singertest/CharacterTestSongUI.h"
#include "tests/Game.h"

using namespace game;

namespace {

struct VoiceTestSelection : testing::Test {
    Game game{{}, World::Assets::OfTheGame};

    VoiceTestSelection() {
        GameConstants::ADS_TO_UNLOCK_SONG = 2;
        PrepareAdverts("Earn");
    }
    void OpenPanel() {
        game.Open("ModeSelect4");
        ModeSelectController::ins->OnClickCharacterTestMode();
        game.Step(30);
    }
    static CharacterItemUI& Item(std::string_view id) {
        for (auto* item : Scenes::FindAll<CharacterItemUI>()) {
            if (item->data.characterID == id) return *item;
        }
        throw std::runtime_error("no such singer");
    }
    // 1 for each song that is open, in their order.
    static std::string OpenSongs() {
        std::string open;
        for (auto* row : Scenes::FindAll<CharacterTestSongUI>()) open += row->unlockGroup->IsActive() ? '1' : '0';
        return open;
    }
};

TEST_F(VoiceTestSelection, LeadsFromTheModesToASongAndBack) {
    OpenPanel();
    EXPECT_TRUE(Item("bf").btnDetail->IsActive());
    EXPECT_TRUE(Item("rook").iconLock->IsActive());
    Item("zirovu").ShowCharacterDetail();
    game.Step();
    EXPECT_EQ(OpenSongs(), "1000000") << "who is there from the start has a first song";

    Scenes::FindAll<CharacterTestSongUI>().front()->Play();
    EXPECT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "GameCharTestSimulator"; }));
    EXPECT_EQ(LevelController::ins->currentCharacterIndex, 1);
    EXPECT_EQ(LevelController::ins->GetCurrentSong()->id, "tutorial");
    game.Open("ModeSelect4");
    game.Step(30);
    EXPECT_EQ(Scenes::FindAll<CharacterItemUI>().size(), 12u) << "the panel is open again";
    EXPECT_THAT(game.problems, testing::IsEmpty());
}

TEST_F(VoiceTestSelection, SingersAndTheirSongsOpenForAdverts) {
    OpenPanel();
    Item("rook").UnlockCharacter();
    game.Step(300);
    EXPECT_TRUE(Item("rook").btnDetail->IsActive());
    Item("rook").ShowCharacterDetail();
    game.Step();
    EXPECT_EQ(OpenSongs(), "1100000") << "the second one is open for everybody";
    EXPECT_TRUE(PlayerSaveData::IsCharacterTestSongUnlocked("no-ticket", "rook"));
    EXPECT_FALSE(PlayerSaveData::IsCharacterTestSongUnlocked("no-ticket", "bf")) << "the songs of others stay closed";

    Scenes::FindAll<CharacterTestSongUI>()[2]->viewAdsToUnlock();
    EXPECT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "GameCharTestSimulator"; }))
        << "each advert pays for a play";
    EXPECT_EQ(PlayerSaveData::GetCharacterTestSongAdsWatched("spin-cycle", "rook"), 1);
    EXPECT_FALSE(PlayerSaveData::IsCharacterTestSongUnlocked("spin-cycle", "rook"));
}

}  // namespace
