#include "content/ModeTraits.h"

#include <array>
#include <stdexcept>

#include "content/LevelController.h"
#include "engine/base/Format.h"
#include "engine/objects/Types.h"

namespace game {
namespace {

using enum GameMode;
using Names = SceneNames;

// In the order of their values.
// clang-format off
constexpr auto table = std::to_array<ModeTraits>({
    {.mode = FreePlay, .scene = &Names::SCENE_GAME, .challengeScene = &Names::SCENE_GAME_CHALLENGE,
     .selection = &Names::SCENE_LEVEL_SELECT, .isFreePlay = true, .otherDirection = FreePlayNoteUp,
     .allowsRecommendations = true},
    {.mode = StoryMode, .scene = &Names::SCENE_GAME, .challengeScene = &Names::SCENE_GAME_CHALLENGE,
     .hasAdvertBeforeResult = false, .isStory = true, .allowsCustomMusic = false},
    {.mode = EventMode, .scene = &Names::SCENE_GAME_EVENT, .catalogue = &LevelController::eventSongData},
    {.mode = Challenge, .selection = &Names::SCENE_CHALLENGE, .result = &Names::SCENE_CHALLENGE_GAME_RESULT,
     .coinBonus = &GameConstants::CHALLENGE_COIN_BONUS, .allowsCustomMusic = false},
    {.mode = SkylaneFreePlay, .scene = &Names::SCENE_GAME_SKY_LANE,
     .challengeScene = &Names::SCENE_GAME_CHALLENGE_SKY_LANE, .selection = &Names::SCENE_LEVEL_SELECT_SKY_LANE,
     .endsEvent = true, .coinBonus = &GameConstants::SKYLANE_COIN_BONUS, .isFreePlay = true,
     .playEvent = "SkylaneFreePlay:PlaySong:", .advertEvent = "SkylaneFreePlay:WatchAds:",
     .allowsHealthEvents = false, .allowsGhostTapping = false, .allowsLuckyStar = false},
    {.mode = FreePlayShottingGame, .scene = &Names::SCENE_GAME_SHOTTING_GAME,
     .challengeScene = &Names::SCENE_GAME_CHALLENGE_SHOOTING_GAME,
     .selection = &Names::SCENE_LEVEL_SELECT_SHOTTING_GAME, .endsEvent = true,
     .coinBonus = &GameConstants::SHOOTING_COIN_BONUS, .isFreePlay = true,
     .playEvent = "ShootingGameFreePlay:PlaySong:", .advertEvent = "ShottingGameFreePlay:WatchAds:",
     .allowsRecommendations = true, .allowsHealthEvents = false, .allowsGhostTapping = false},
    {.mode = CharacterTest, .scene = &Names::SCENE_GAME_CHARACTER_TEST,
     .selection = &Names::SCENE_LEVEL_SELECT_CHARACTER_TEST, .endsEvent = true,
     .coinBonus = &GameConstants::CHARACTER_TEST_COIN_BONUS,
     .catalogue = &LevelController::songDataCharacterTest, .playEvent = "CharacterTestFreePlay:PlaySong:",
     .allowsCustomMusic = false, .allowsHealthEvents = false, .allowsLuckyStar = false},
    {.mode = FreePlayNoteUp, .scene = &Names::SCENE_GAME_NOTE_UP,
     .challengeScene = &Names::SCENE_GAME_CHALLENGE_NOTE_UP, .selection = &Names::SCENE_LEVEL_SELECT,
     .isFreePlay = true, .isNoteUp = true, .needsNoteUp = true, .otherDirection = FreePlay,
     .allowsRecommendations = true},
    {.mode = StoryModeNoteUp, .scene = &Names::SCENE_GAME_NOTE_UP,
     .hasAdvertBeforeResult = false, .isStory = true, .isNoteUp = true, .needsNoteUp = true,
     .allowsCustomMusic = false},
    {.mode = TwoBopster, .scene = &Names::SCENE_GAME_TWO_BOPSTER,
     .selection = &Names::SCENE_LEVEL_SELECT_TWO_BOPSTER, .result = &Names::SCENE_TWO_BOPSTER_GAME_RESULT,
     .hasAdvertBeforeResult = false, .coinBonus = nullptr,
     .playEvent = "TwoBopsterFreePlay:PlaySong:", .advertEvent = "TwoBopsterFreePlay:WatchAds:",
     .allowsBanner = false, .allowsHealthEvents = false, .allowsLuckyStar = false},
    {.mode = Food, .scene = &Names::SCENE_GAME_FOOD, .endsEvent = true, .result = &Names::SCENE_FOOD_GAME_RESULT,
     .coinBonus = nullptr, .allowsLatencyDialog = false, .allowsCustomMusic = false, .allowsHealthEvents = false},
    {.mode = CharacterTestV2, .scene = &Names::SCENE_GAME_CHARACTER_TEST_V2,
     .selection = &Names::SCENE_LEVEL_SELECT_CHARACTER_TEST_V2, .endsEvent = true,
     .coinBonus = &GameConstants::CHARACTER_TEST_COIN_BONUS, .needsVocal = true,
     .playEvent = "CharacterTestV2FreePlay:PlaySong:", .advertEvent = "CharacterTestV2:WatchAds:",
     .allowsHealthEvents = false, .allowsLuckyStar = false},
    {.mode = FreePlayLandscape, .scene = &Names::SCENE_GAME_LANDSCAPE, .isLandscape = true,
     .selection = &Names::SCENE_LEVEL_SELECT_LANDSCAPE, .hasAdvertBeforeResult = false, .isFreePlay = true,
     .otherDirection = FreePlayNoteUpLandscape, .playEvent = "FreePlayLandscape:PlaySong:",
     .allowsBanner = false, .allowsLatencyDialog = false, .allowsRecommendations = true},
    {.mode = FreePlayNoteUpLandscape, .scene = &Names::SCENE_GAME_NOTE_UP_LANDSCAPE, .isLandscape = true,
     .selection = &Names::SCENE_LEVEL_SELECT_LANDSCAPE, .hasAdvertBeforeResult = false, .isFreePlay = true,
     .isNoteUp = true, .otherDirection = FreePlayLandscape, .allowsBanner = false, .allowsLatencyDialog = false},
});
// clang-format on

constexpr bool IsInOrder() {
    for (std::size_t i = 0; i < table.size(); ++i) {
        if (table[i].mode != static_cast<GameMode>(i)) return false;
    }
    return true;
}
static_assert(IsInOrder());

}  // namespace

const ModeTraits& TraitsOf(GameMode mode) {
    const auto row = static_cast<std::size_t>(mode);
    if (row < table.size()) return table[row];
    throw std::out_of_range(Format("ModeTraits.cpp has no row for the mode {0}", EnumName(mode)));
}

GameMode ModeFor(const Song& song, GameMode mode) {
    const ModeTraits& traits = TraitsOf(mode);
    if (!traits.otherDirection) return mode;
    const auto& chosen = LevelController::ins->noteDirections;
    const auto direction = chosen.find(song.id);
    const bool isWanted = direction == chosen.end() ? traits.isNoteUp : direction->second == NoteDirection::DOWN_TO_UP;
    const bool isNoteUp = isWanted && song.CanPlayNoteUp(traits.Listed());
    return isNoteUp == traits.isNoteUp ? mode : *traits.otherDirection;
}

}  // namespace game
