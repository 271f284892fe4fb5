#pragma once

#include <string>
#include <string_view>

#include "core/Game.h"
#include "engine/base/Date.h"

namespace game {

// Small choices of the player: who sings, with which notes, on which stage, under which name. See
// ServiceRegistry::UserDataStorage.
class IPlayerDataStore {
public:
    virtual ~IPlayerDataStore() = default;

    // --- What is in use, by its id. Each kind has a prefix, the selectId of its list; that of the player's own
    // character is empty.
    virtual std::string GetInUseId(std::string_view kind, std::string_view byDefault) const = 0;
    virtual void SetInUseId(std::string_view kind, std::string_view id) = 0;
    virtual void ClearInUseId(std::string_view kind) = 0;  // the default is in use again

    static constexpr const char* DEFAULT_MAP = "default-map";
    static constexpr const char* DEFAULT_SONG = "default-song";
    static constexpr const char* DEFAULT_NOTE = "default-note";
    static constexpr const char* DEFAULT_CHARACTER = "default-bf";
    static constexpr const char* DEFAULT_OPPONENT = "default-op";
    static constexpr const char* DEFAULT_GIRLFRIEND = "default-gf";
    static constexpr const char* DEFAULT_HEALTH_BAR = "default-health-bar";
    static constexpr const char* DEFAULT_TOUCH_EFFECT = "default-touch-effect";
    static constexpr const char* DEFAULT_COMBO_TEXT = "default-combo-text";

    std::string GetInUseMapId() const { return GetInUseId("MAP-", DEFAULT_MAP); }
    std::string GetInUseSongId() const { return GetInUseId("SONG-", DEFAULT_SONG); }
    std::string GetInUseNoteId() const { return GetInUseId("NOTE-", DEFAULT_NOTE); }
    std::string GetInUseCharacterId() const { return GetInUseId("", DEFAULT_CHARACTER); }
    std::string GetInUseOpponentId() const { return GetInUseId("OP-", DEFAULT_OPPONENT); }
    std::string GetInUseGirlfriendId() const { return GetInUseId("GF-", DEFAULT_GIRLFRIEND); }
    std::string GetInUseHealthBarId() const { return GetInUseId("healthbar-", DEFAULT_HEALTH_BAR); }
    std::string GetInUseTouchEffectId() const { return GetInUseId("toucheffect-", DEFAULT_TOUCH_EFFECT); }
    std::string GetInUseComboTextId() const { return GetInUseId("combotext-", DEFAULT_COMBO_TEXT); }

    bool IsCustomSongInUse() const { return GetInUseSongId() != DEFAULT_SONG; }
    bool IsCustomNoteInUse() const { return GetInUseNoteId() != DEFAULT_NOTE; }
    bool IsCustomCharacterInUse() const { return GetInUseCharacterId() != DEFAULT_CHARACTER; }
    bool IsCustomOpponentInUse() const { return GetInUseOpponentId() != DEFAULT_OPPONENT; }
    bool IsCustomGirlfriendInUse() const { return GetInUseGirlfriendId() != DEFAULT_GIRLFRIEND; }
    bool IsCustomHealthBarInUse() const { return GetInUseHealthBarId() != DEFAULT_HEALTH_BAR; }
    bool IsCustomTouchEffectInUse() const { return GetInUseTouchEffectId() != DEFAULT_TOUCH_EFFECT; }
    bool IsCustomComboTextInUse() const { return GetInUseComboTextId() != DEFAULT_COMBO_TEXT; }

    void ClearInUseMap() { ClearInUseId("MAP-"); }
    void ClearInUseSong() { ClearInUseId("SONG-"); }
    void ClearInUseOpponent() { ClearInUseId("OP-"); }
    void ClearInUseCharacters() {  // all three who are on the stage
        for (const char* kind : {"", "OP-", "GF-"}) ClearInUseId(kind);
    }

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

    // --- Whether newer downloads are asked for; the old ones serve until these have come. Times are local. Without a
    // time, a download is expired.
    virtual bool IsSongDataCacheExpired() const = 0;
    virtual void SetSongDataCacheTime(const Date& time) = 0;
    virtual bool IsAdsSongDataCacheExpired() const = 0;
    virtual void SetAdsSongDataCacheTime(const Date& time) = 0;
    virtual bool IsSongAssetExpired(const std::string& songId) const = 0;  // one time for the files of all difficulties
    virtual void SetSongAssetTime(const std::string& songId, const Date& time) = 0;
    virtual void ClearSongAssetTime(const std::string& songId) = 0;
};

}  // namespace game
