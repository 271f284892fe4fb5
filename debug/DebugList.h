#pragma once

#include <string>
#include <vector>

#include "core/Singleton.h"
#include "engine/objects/Object.h"

namespace game {

// Brings the console, which F1 opens, with the commands of the makers. main.cpp makes it, in development only.
class DebugList : public Singleton<DebugList> {
public:
    std::vector<Ref<Object>> listTestGameObject;  // of its scene, for tests: hidden from the start

    static void NotDie(int on);  // from 0 on: nothing costs health
    static void UnlockStoryModeWeek(int week);
    static void UnlockNoteUpModeWeek(int week);
    static void SwapCharacter();
    static void UnlockAllChallenge();
    static void DebugChangeTime(const std::string& date);  // "24/12/2026 18:00:00"
    static void DebugResetTime();
    static void DebugSetPlayerCoin(int coins);
    static void DebugGetPlayerPrefInfo(const std::string& key);
    static void DebugUnlockAllCharacter(int kind);  // 0 to 8: see its table

protected:
    void OnStart() override;
};

}  // namespace game
