#include "debug/DebugList.h"

#include <algorithm>

#include "battle/GameController.h"
#include "content/LevelController.h"
#include "content/characters/SelectedCharacterResource.h"
#include "content/cosmetics/SelectedCosmetics.h"
#include "content/profile/ChallengeStorage.h"
#include "content/profile/GameClock.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/PlayerSaveData.h"
#include "content/profile/ServiceRegistry.h"
#include "engine/objects/Describe.h"
#include "engine/services/Console.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"

namespace game {
namespace {

void UnlockWeeks(GameMode mode, int last) {
    const std::vector<WeekInfo>& weeks = LevelController::ins->weeksInfo;
    for (int week = 0; week <= last; ++week) {
        const auto info = std::ranges::find(weeks, week, &WeekInfo::week);
        if (info == weeks.end()) continue;
        PlayerSaveData::SetWeekComplete(mode, info->weekId, 1);
        PlayerSaveData::SetWeekUnlock(mode, info->weekId, 1);
    }
}

const std::string& IdOf(const Song& song) { return song.id; }
const std::string& IdOf(const NoteThemeDataResource& theme) { return theme.id; }
template <class Item>
const std::string& IdOf(const Shared<Item>& item) {
    return item->id;
}

template <class Items>
void Unlock(const Items& items, std::string_view prefix, std::string_view kind) {
    for (const auto& item : items) PlayerSaveData::SetItemUnlocked(prefix, IdOf(item), 1);
    Log::Info("Unlock all {0}", kind);
}

}  // namespace

void DebugList::OnStart() {
    for (const Ref<Object>& each : listTestGameObject) {
        if (each) each->SetActive(false);
    }
    Object& object = Instantiate(Resources::Load<Template>("ui/Console")->Root());
    object.KeepAcrossScenes();
    Console& console = *object.Get<Console>();
    console.AddCommand("kc", "Khong chet", &NotDie);
    console.AddCommand("uw", "Unlock Story Mode", &UnlockStoryModeWeek);
    console.AddCommand("un", "Unlock Note Up Mode", &UnlockNoteUpModeWeek);
    console.AddCommand("sc", "Swap Character", &SwapCharacter);
    console.AddCommand("uac", "Unlock all Challenge", &UnlockAllChallenge);
    console.AddCommand("dct", "Debug Change Time", &DebugChangeTime);
    console.AddCommand("drt", "Debug Reset Time", &DebugResetTime);
    console.AddCommand("dsc", "Debug Set Player Coin", &DebugSetPlayerCoin);
    console.AddCommand("dgpp", "Debug Get PlayerPref", &DebugGetPlayerPrefInfo);
    console.AddCommand("duac", "Debug Unlock All Character", &DebugUnlockAllCharacter);
}

void DebugList::NotDie(int on) { Health::notDie = on >= 0; }

void DebugList::UnlockStoryModeWeek(int week) {
    ServiceRegistry::Instance().UserDataStorage().SetStoryWeekUnlock(week);
    UnlockWeeks(GameMode::StoryMode, week);
}

void DebugList::UnlockNoteUpModeWeek(int week) {
    ServiceRegistry::Instance().UserDataStorage().SetNoteUpWeekUnlock(week);
    UnlockWeeks(GameMode::StoryModeNoteUp, week);
}

void DebugList::SwapCharacter() {
    const Ref<MapData> stage = GameController::THIS ? GameController::THIS->mapData : nullptr;
    if (stage && !stage->opPlayer) return;  // nobody sings against the player
    LevelController::ins->isSwapCharacter = !LevelController::ins->isSwapCharacter;
    if (stage) stage->SwapCharacter();
}

void DebugList::UnlockAllChallenge() { ServiceRegistry::Instance().ChallengeStorage().UnlockAll(); }

void DebugList::DebugChangeTime(const std::string& date) {
    constexpr std::string_view pattern = "dd/MM/yyyy HH:mm:ss";
    const auto time = Date::Parse(date, pattern);
    if (!time) return Log::Info("A time is written as {0}, not \"{1}\"", pattern, date);
    GameClock::SetDebugTime(*time);
}
void DebugList::DebugResetTime() { GameClock::ResetDebugTime(); }

void DebugList::DebugSetPlayerCoin(int coins) { PlayerSaveData::SetCoin(coins); }

void DebugList::DebugGetPlayerPrefInfo(const std::string& key) {
    Log::Info("(int){0}={1}", key, Preferences::GetInt(key));
    Log::Info("(float){0}={1}", key, Preferences::GetFloat(key));
    Log::Info("(string){0}={1}", key, Preferences::GetText(key));
}

void DebugList::DebugUnlockAllCharacter(int kind) {
    const auto& characters = SelectedCharacterResource::Instance();
    const std::vector<Song>& songs = LevelController::ins->songData->listSong;
    using Characters = CharacterResourceCollection;
    switch (kind) {
        case 0:
            return Unlock(characters.boyfriends->Resources(), Characters::BF_PREFIX, "BF character");
        case 1:
            return Unlock(characters.girlfriends->Resources(), Characters::GF_PREFIX, "GF character");
        case 2:
            return Unlock(characters.opponents->Resources(), Characters::OP_PREFIX, "OP character");
        case 3:
            return Unlock(SelectedNoteResource::Instance().noteCollection->Collection(), "NOTE-", "note theme");
        case 4:
            return Unlock(songs, "MAP-", "custom map");
        case 5:
            return Unlock(songs, "SONG-", "custom song");
        case 6:
            return Unlock(SelectedHealthBarResource::Instance().healthBarCollection->Collection(), "healthbar-",
                          "health bar");
        case 7:
            return Unlock(SelectedTouchEffectResource::Instance().touchEffectCollection->Collection(), "toucheffect-",
                          "touch effect");
        case 8:
            return Unlock(SelectedComboTextResource::Instance().comboTextCollection->Collection(), "combotext-",
                          "combotext");
        default:
            return;
    }
}

DESCRIBE(DebugList, BASE(Component) FIELDS(listTestGameObject))

}  // namespace game
