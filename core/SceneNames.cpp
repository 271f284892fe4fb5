/*
 * Works out the scene names that depend on the two variants; the fixed ones come from the
 * initialisers in the class.
 */
#include "core/SceneNames.h"

#include "engine/base/Format.h"

namespace game {

SceneNames::SceneNames(int modeSelectVariant, int gameResultVariant) {
    const bool isOneScene = modeSelectVariant >= 1;
    // Variant 1 gives ModeSelect3 and 2 gives ModeSelect4, while 0 and below give ModeSelect2.
    SCENE_MODE_SELECT = isOneScene ? Format("ModeSelect{0}", 2LL + modeSelectVariant) : "ModeSelect2";  // any int fits
    // Reads SCENE_MODE_SELECT when called, so that name must be set first.
    const auto selection = [&](const char* ownScene) { return isOneScene ? SCENE_MODE_SELECT : ownScene; };
    SCENE_LEVEL_SELECT = selection("LevelSelect2");
    SCENE_LEVEL_SELECT_LANDSCAPE = selection("LevelSelectLandscape");
    SCENE_LEVEL_SELECT_TWO_BOPSTER = selection("LevelSelectTwoBopster");
    SCENE_CHALLENGE = selection("Challenge");
    SCENE_LEVEL_SELECT_CHARACTER_TEST = selection("CharacterSelect");
    SCENE_GAME_RESULT = gameResultVariant < 1 ? "GameResult" : Format("GameResult{0}", gameResultVariant);
}

const SceneNames& sceneNames() {
    static const SceneNames names;
    return names;
}

}  // namespace game
