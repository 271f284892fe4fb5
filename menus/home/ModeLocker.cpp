#include "menus/home/ModeLocker.h"

#include <algorithm>

#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "core/CommonUtils.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/interface/Button.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/Scenes.h"

namespace game {
namespace {

struct Lock {
    GameMode mode;
    const int* week;
    const char* text;
};

using enum GameMode;
constexpr Lock locks[] = {
    {StoryModeNoteUp, &GameConstants::NOTE_UP_UNLOCK_WEEK,
     "Clear {0} in STORY MODE to unlock.\n----------------\n"
     "<color=#1AA200>Music note will move from bottom to top like original game.</color>"},
    {CharacterTest, &GameConstants::CHARACTER_TEST_UNLOCK_WEEK,
     "Clear {0} in STORY MODE to unlock.\n----------------\n<color=#1AA200>Play test your character</color>"},
    {FreePlayShottingGame, &GameConstants::SHOOTING_UNLOCK_WEEK,
     "Clear {0} in STORY MODE to unlock.\n----------------\n"
     "<color=#1AA200>Hold and drag the Gun follow the rhythm (music)</color>"},
    {SkylaneFreePlay, &GameConstants::SKYLANE_UNLOCK_WEEK,
     "Clear {0} in STORY MODE to unlock.\n----------------\n<color=#1AA200>Hop the ball follow the music.</color>"},
    {TwoBopster, &GameConstants::TWO_PLAYER_UNLOCK_WEEK,
     "Clear {0} in STORY MODE to unlock.\n----------------\n"
     "<color=#1AA200>2 Player vs offline in single screen.</color>"},
    {Challenge, &GameConstants::CHALLENGE_UNLOCK_WEEK,
     "Clear {0} in STORY MODE to unlock.\n----------------\n"
     "<color=#1AA200>Hard mode with multi target, dare you to play.</color>"},
};

// Nothing for a mode that is always open.
const Lock* LockOf(GameMode mode) {
    const auto* lock = std::ranges::find(locks, mode, &Lock::mode);
    return lock == std::end(locks) ? nullptr : lock;
}

}  // namespace

void ModeLocker::OnCreate() {
    const ModeTraits& traits = TraitsOf(mode);
    // A challenge has no scene of its own: the first mode that it can be played in stands for all.
    const auto scene = traits.scene ? traits.scene : TraitsOf(FreePlay).challengeScene;
    for (const std::string& name : {sceneNames().*scene, sceneNames().*traits.selection}) {
        if (Scenes::Exists(name)) continue;
        Log::Error("The mode {0} has no card, because there is no scene {1}", EnumName(mode), name);
        object().SetActive(false);
    }
}

void ModeLocker::OnStart() {
    const bool isLocked = IsLocked();
    lockIcon->SetActive(isLocked);
    if (!isLocked) return;
    Button& button = *object().Get<Button>();
    button.normalColor = {0.5f, 0.5f, 0.5f, 1};
    CommonUtils::ClearButtonListeners(button);
    button.onClick.Add(*this, &ModeLocker::ShowLockWarning);
}

int ModeLocker::RequiredWeek() const {
    const Lock* lock = LockOf(mode);
    return lock ? LevelController::ins->GetStoryWeek(*lock->week) : -1;
}

bool ModeLocker::IsLocked() const {
    const LevelController& level = *LevelController::ins;
    const int week = RequiredWeek();  // the last one opens none behind it
    return week >= level.GetMaxWeekUnlocked(GameMode::StoryMode) && !level.IsWeekCompleted(GameMode::StoryMode, week);
}

std::string ModeLocker::RequirementName() const {
    const int week = RequiredWeek();
    for (const WeekInfo& each : LevelController::ins->weeksInfo) {
        if (each.week == week) return each.weekName;
    }
    return "Week " + (week > 0 ? CommonUtils::OrdinalText(week) : std::to_string(week));
}

void ModeLocker::ShowLockWarning() {
    const Lock* lock = LockOf(mode);
    const char* text = lock ? lock->text : "Clear {0} in STORY MODE to unlock this mode";
    modeWarning->ShowWarning(Format(Translated(text), RequirementName()));
}

DESCRIBE(ModeLocker, BASE(Component) FIELDS(mode, lockIcon, modeWarning))

}  // namespace game
