#include "battle/stage/MapDataConfig.h"

#include <algorithm>
#include <array>

#include "battle/stage/MapData.h"
#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"

namespace game {

#define OF_DIFFICULTY(value) \
    std::array{value##Easy, value##Normal, value##Hard, value##Hell}.at(static_cast<std::size_t>(difficulty))

MapDataConfig::Values MapDataConfig::Of(DifficultMode difficulty) const {
    return {OF_DIFFICULTY(bfDamageReceivedRatio),        OF_DIFFICULTY(minTimeBetweenTwoNote),
            OF_DIFFICULTY(minTimeBetweenTwoSpecialNote), OF_DIFFICULTY(maxHealth),
            OF_DIFFICULTY(damageReceivedWhenMissNote),   OF_DIFFICULTY(damageReceivedWhenPressWrongNote)};
}

#undef OF_DIFFICULTY

MapConfig MapDataConfigV2::GetCurrentConfig() {
    const DifficultMode difficulty = LevelController::ins->gameDifficultMode;
    MapConfig usual;
    MapConfig* config = &usual;
    if (!difficultyConfigs.empty()) {
        const int last = static_cast<int>(difficultyConfigs.size()) - 1;
        config = &difficultyConfigs[static_cast<std::size_t>(std::clamp(static_cast<int>(difficulty), 0, last))];
    }
    if (difficulty == DifficultMode::hell && config->enemyDamage == -1) {
        config->enemyDamage = static_cast<float>(GameConstants::HELL_ENEMY_DAMAGE);
        config->minHPRemainWhenEnemyDamage = GameConstants::HELL_MIN_HP_REMAIN;
        config->minSpeed = static_cast<float>(GameConstants::HELL_MIN_SPEED);
    }
    return *config;
}

void MapConfig::ApplyToMap(MapData& map) const {
    if (enemyDamage != -1) map.enemyDamage = enemyDamage;
    if (minHPRemainWhenEnemyDamage != -1) map.minHPRemainWhenEnemyDamage = minHPRemainWhenEnemyDamage;
}

DESCRIBE(MapConfig, FIELDS(enemyDamage, minHPRemainWhenEnemyDamage, minSpeed))
DESCRIBE(MapDataConfigV2, FIELDS(difficultyConfigs))
DESCRIBE(MapDataConfig,
         FIELDS(bfDamageReceivedRatioEasy, bfDamageReceivedRatioNormal, bfDamageReceivedRatioHard,
                bfDamageReceivedRatioHell, minTimeBetweenTwoNoteEasy, minTimeBetweenTwoNoteNormal,
                minTimeBetweenTwoNoteHard, minTimeBetweenTwoNoteHell, minTimeBetweenTwoSpecialNoteEasy,
                minTimeBetweenTwoSpecialNoteNormal, minTimeBetweenTwoSpecialNoteHard, minTimeBetweenTwoSpecialNoteHell,
                maxHealthEasy, maxHealthNormal, maxHealthHard, maxHealthHell, damageReceivedWhenMissNoteEasy,
                damageReceivedWhenMissNoteNormal, damageReceivedWhenMissNoteHard, damageReceivedWhenMissNoteHell,
                damageReceivedWhenPressWrongNoteEasy, damageReceivedWhenPressWrongNoteNormal,
                damageReceivedWhenPressWrongNoteHard, damageReceivedWhenPressWrongNoteHell))

}  // namespace game
