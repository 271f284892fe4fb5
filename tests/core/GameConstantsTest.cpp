#include "core/GameConstants.h"

#include <set>

#include "core/SceneNames.h"
#include "engine/services/ServiceSettings.h"
#include "tests/Game.h"

using namespace game;
using testing::IsEmpty;

TEST(GameConstants, HaveEachNameAndRemoteKeyOnce) {
    std::set<std::string_view> names, keys;
    for (const GameConstants::Row& row : GameConstants::Rows()) {
        EXPECT_TRUE(names.insert(row.name).second) << row.name;
        for (const std::string_view key : row.remoteKeys) EXPECT_TRUE(keys.insert(key).second) << key;
    }
}

TEST(GameConstants, AreFoundByNameWithTheValueOfTheMoment) {
    Game game;
    EXPECT_EQ(GameConstants::GetIntConstantByName("IS_COIN_SYSTEM_ENABLED"), 1);
    GameConstants::IS_COIN_SYSTEM_ENABLED = 0;
    EXPECT_EQ(GameConstants::GetIntConstantByName("IS_COIN_SYSTEM_ENABLED"), 0);
    for (const auto none : {"is_coin_system_enabled", "NOTE_SIZE", ""}) {
        EXPECT_EQ(GameConstants::GetIntConstantByName(none), std::nullopt) << none;
    }
}

TEST(GameConstants, TakeAddressesFromTheInstallation) {
    Game game;
    EXPECT_THAT(GameConstants::TOUCH_EFFECT_COLLECTION_URL, IsEmpty());
    ServiceSettings::Set("link.community", "https://chat.example.org/duelody");
    ServiceSettings::Set("content.host", "https://content.example.org");
    ServiceSettings::Set("application.id", "org.example.duelody");
    GameConstants::Reset();
    EXPECT_EQ(GameConstants::COMMUNITY_LINK, "https://chat.example.org/duelody");
    EXPECT_EQ(GameConstants::TOUCH_EFFECT_COLLECTION_URL,
              "https://content.example.org/TouchEffectResourceCollection/4.4/org.example.duelody/Android/"
              "TouchEffectResourceCollection");
    EXPECT_EQ(GameConstants::CLOUD_SONG_DATA_URL,
              "https://content.example.org/SongData/4.4/org.example.duelody/Android/SongData");
}

TEST(SceneNames, FollowTheVariants) {
    struct Case {
        int modeSelect;
        std::string selection, levels, landscape, twoBopster, challenge, characterTest;
    };
    for (const Case& c : {
             Case{0, "ModeSelect2", "LevelSelect2", "LevelSelectLandscape", "LevelSelectTwoBopster", "Challenge",
                  "CharacterSelect"},
             Case{1, "ModeSelect3", "ModeSelect3", "ModeSelect3", "ModeSelect3", "ModeSelect3", "ModeSelect3"},
             Case{2, "ModeSelect4", "ModeSelect4", "ModeSelect4", "ModeSelect4", "ModeSelect4", "ModeSelect4"},
         }) {
        const SceneNames names(c.modeSelect, 1);
        EXPECT_EQ(names.SCENE_MODE_SELECT, c.selection);
        EXPECT_EQ(names.SCENE_LEVEL_SELECT, c.levels);
        EXPECT_EQ(names.SCENE_LEVEL_SELECT_LANDSCAPE, c.landscape);
        EXPECT_EQ(names.SCENE_LEVEL_SELECT_TWO_BOPSTER, c.twoBopster);
        EXPECT_EQ(names.SCENE_CHALLENGE, c.challenge);
        EXPECT_EQ(names.SCENE_LEVEL_SELECT_CHARACTER_TEST, c.characterTest);
    }
    EXPECT_EQ(SceneNames(2, 0).SCENE_GAME_RESULT, "GameResult");
    EXPECT_EQ(SceneNames(2, 1).SCENE_GAME_RESULT, "GameResult1");
}
