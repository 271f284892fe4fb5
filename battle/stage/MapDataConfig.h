#pragma once

#include <vector>

#include "core/GameMode.h"

namespace game {

class MapData;

// Health and pace of a stage for each difficulty; -1 where the stage leaves a value to others.
struct MapDataConfig {
    float bfDamageReceivedRatioEasy = 0, bfDamageReceivedRatioNormal = 1, bfDamageReceivedRatioHard = 1,
          bfDamageReceivedRatioHell = 1;
    float minTimeBetweenTwoNoteEasy = 0.2f, minTimeBetweenTwoNoteNormal = -1, minTimeBetweenTwoNoteHard = -1,
          minTimeBetweenTwoNoteHell = -1;
    float minTimeBetweenTwoSpecialNoteEasy = -1, minTimeBetweenTwoSpecialNoteNormal = -1,
          minTimeBetweenTwoSpecialNoteHard = -1, minTimeBetweenTwoSpecialNoteHell = -1;
    float maxHealthEasy = -1, maxHealthNormal = -1, maxHealthHard = -1, maxHealthHell = -1;
    float damageReceivedWhenMissNoteEasy = -1, damageReceivedWhenMissNoteNormal = -1,
          damageReceivedWhenMissNoteHard = -1, damageReceivedWhenMissNoteHell = -1;
    float damageReceivedWhenPressWrongNoteEasy = -1, damageReceivedWhenPressWrongNoteNormal = -1,
          damageReceivedWhenPressWrongNoteHard = -1, damageReceivedWhenPressWrongNoteHell = -1;

    struct Values {
        float bfDamageReceivedRatio, minTimeBetweenTwoNote, minTimeBetweenTwoSpecialNote, maxHealth,
            damageReceivedWhenMissNote, damageReceivedWhenPressWrongNote;
    };
    Values Of(DifficultMode difficulty) const;
};

// What a difficulty changes on a stage.
struct MapConfig {
    float enemyDamage = -1;
    int minHPRemainWhenEnemyDamage = -1;
    float minSpeed = -1;  // times the usual speed of notes

    void ApplyToMap(MapData& map) const;
};

struct MapDataConfigV2 {
    std::vector<MapConfig> difficultyConfigs;  // by difficulty; the last one serves those after it, too

    // That of the chosen difficulty. For the highest one, what the stage leaves open is filled in, and stays.
    MapConfig GetCurrentConfig();
};

}  // namespace game
