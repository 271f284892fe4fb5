#pragma once

#include <string>

#include "core/GameConstants.h"

namespace game {

// The name of every scene. Depending on MODE_SELECT_VARIANT, the selection screens are scenes of their own or parts of
// the mode selection, whose name they then have.
class SceneNames {
public:
    explicit SceneNames(int modeSelectVariant = GameConstants::MODE_SELECT_VARIANT,
                        int gameResultVariant = GameConstants::GAME_RESULT_VARIANT);

    std::string SCENE_HOME = "Home";
    std::string SCENE_MODE_SELECT;
    std::string SCENE_LEVEL_SELECT;
    std::string SCENE_LEVEL_SELECT_LANDSCAPE;
    std::string SCENE_LEVEL_SELECT_TWO_BOPSTER;
    std::string SCENE_GAME = "Game";
    std::string SCENE_GAME_LANDSCAPE = "GameLandscape";
    std::string SCENE_GAME_NOTE_UP = "GameDownToUp";
    std::string SCENE_GAME_NOTE_UP_LANDSCAPE = "GameDownToUpLandscape";
    std::string SCENE_GAME_TWO_BOPSTER = "GameTwoBopster";
    std::string SCENE_GAME_EVENT = "GameEventMode";
    std::string SCENE_GAME_FOOD = "GameFood";
    std::string SCENE_GAME_CHALLENGE = "GameChallenge";
    std::string SCENE_GAME_SKY_LANE = "SkylaneGame";
    std::string SCENE_LEVEL_SELECT_SKY_LANE = "LevelSelectSkylane";
    std::string SCENE_LEVEL_SELECT_SHOTTING_GAME = "LevelSelectShottingGame";
    std::string SCENE_GAME_SHOTTING_GAME = "ShottingGame";
    std::string SCENE_CHALLENGE;
    std::string SCENE_LEVEL_SELECT_CHARACTER_TEST;
    std::string SCENE_GAME_CHARACTER_TEST = "GameCharTestSimulator";
    std::string SCENE_GAME_RESULT;
    std::string SCENE_CHALLENGE_GAME_RESULT = "ChallengeGameResult";
    std::string SCENE_LEADERBOARD = "Leaderboard";
    std::string SCENE_TWO_BOPSTER_GAME_RESULT = "TwoBopsterGameResult";
    std::string SCENE_GAME_CHALLENGE_NOTE_UP = "GameChallengeDownToUp";
    std::string SCENE_GAME_CHALLENGE_SKY_LANE = "GameChallengeSkylane";
    std::string SCENE_GAME_CHALLENGE_SHOOTING_GAME = "GameChallengeShooting";
    std::string SCENE_FOOD_GAME_RESULT = "GameResultFood";
    std::string SCENE_LEVEL_SELECT_CHARACTER_TEST_V2 = "LevelSelectCharTestSimulatorV2";
    std::string SCENE_GAME_CHARACTER_TEST_V2 = "GameCharTestSimulatorV2";
};

// Those of the running game: sceneNames().SCENE_HOME. They are settled when they are first asked for, and later changes
// of the constants don't reach them.
const SceneNames& sceneNames();

}  // namespace game
