#pragma once

#include <string>

#include "core/Game.h"
#include "engine/base/Date.h"

namespace game {

// Small choices of the player: who sings, with which notes, on which stage, under which name. The screens that change
// the choices store them themselves. See ServiceRegistry::UserDataStorage.
class IPlayerDataStore {
public:
    virtual ~IPlayerDataStore() = default;

    // --- What is in use, by its id; until the player chooses, one of these
    static constexpr const char* DEFAULT_MAP = "default-map";
    static constexpr const char* DEFAULT_NOTE = "default-note";
    static constexpr const char* DEFAULT_CHARACTER = "default-bf";
    static constexpr const char* DEFAULT_OPPONENT = "default-op";
    static constexpr const char* DEFAULT_GIRLFRIEND = "default-gf";
    static constexpr const char* DEFAULT_HEALTH_BAR = "default-health-bar";
    static constexpr const char* DEFAULT_TOUCH_EFFECT = "default-touch-effect";
    static constexpr const char* DEFAULT_COMBO_TEXT = "default-combo-text";

    virtual std::string GetInUseMapId() const = 0;
    virtual std::string GetInUseNoteId() const = 0;
    virtual std::string GetInUseCharacterId() const = 0;
    virtual std::string GetInUseOpponentId() const = 0;
    virtual std::string GetInUseGirlfriendId() const = 0;
    virtual std::string GetInUseHealthBarId() const = 0;
    virtual std::string GetInUseTouchEffectId() const = 0;
    virtual std::string GetInUseComboTextId() const = 0;

    bool IsCustomNoteInUse() const { return GetInUseNoteId() != DEFAULT_NOTE; }
    bool IsCustomCharacterInUse() const { return GetInUseCharacterId() != DEFAULT_CHARACTER; }
    bool IsCustomOpponentInUse() const { return GetInUseOpponentId() != DEFAULT_OPPONENT; }
    bool IsCustomGirlfriendInUse() const { return GetInUseGirlfriendId() != DEFAULT_GIRLFRIEND; }
    bool IsCustomHealthBarInUse() const { return GetInUseHealthBarId() != DEFAULT_HEALTH_BAR; }
    bool IsCustomTouchEffectInUse() const { return GetInUseTouchEffectId() != DEFAULT_TOUCH_EFFECT; }
    bool IsCustomComboTextInUse() const { return GetInUseComboTextId() != DEFAULT_COMBO_TEXT; }

    virtual void ClearInUseMap() = 0;
    virtual void ClearInUseCharacters() = 0;  // all three who are on the stage

    // --- The name on leaderboards
    static constexpr const char* DEFAULT_NAME = "Anonymous";
    virtual std::string GetPlayerName() const = 0;
    virtual void SetPlayerName(const std::string& name) = 0;
    bool HasPlayerName() const { return GetPlayerName() != DEFAULT_NAME; }

    // --- How many weeks are open, in the current event
    virtual int GetStoryWeekUnlock() const = 0;
    virtual void SetStoryWeekUnlock(int week) = 0;
    virtual int GetNoteUpWeekUnlock() const = 0;
    virtual void SetNoteUpWeekUnlock(int week) = 0;

    // --- Whether downloads are too old to be used. Times are local.
    virtual bool IsSongDataCacheExpired() const = 0;  // also when there was no download; so is the next
    virtual void SetSongDataCacheTime(const Date& time) = 0;
    virtual bool IsAdsSongDataCacheExpired() const = 0;
    virtual void SetAdsSongDataCacheTime(const Date& time) = 0;
    virtual bool IsSongAssetExpired(const std::string& songId) const = 0;  // not when there was no download
    virtual void SetSongAssetTime(const std::string& songId, const Date& time) = 0;
    virtual void ClearSongAssetTime(const std::string& songId) = 0;
};

}  // namespace game
