#pragma once

#include <functional>
#include <string>

#include "common/SceneController.h"
#include "engine/interface/ScrollArea.h"
#include "menus/songs/FreePlayController.h"
#include "menus/songs/SelectMode.h"
#include "menus/weeks/WeekSelect.h"

namespace game {

// The screen between home and play, with a button for every way to play. Some of them are panels of this scene, such as
// the story and free play; the others lead to scenes of their own.
class ModeSelectController : public SceneController {
public:
    static inline Ref<ModeSelectController> ins;  // while the screen is open

    static constexpr std::string_view SUBSCENE_STORY_MODE = "StoryMode", SUBSCENE_FREE_PLAY = "FreePlay",
                                      SUBSCENE_FREE_PLAY_LANDSCAPE = "FreePlayLandscape",
                                      SUBSCENE_TWO_BOPSTER = "TwoBopster", SUBSCENE_CHARACTER_TEST = "CharacterTest",
                                      SUBSCENE_STORY_MODE_NOTE_UP = "StoryModeNoteUp", SUBSCENE_CHALLENGE = "Challenge";

    // --- What it is made of. All of it may be absent.
    Ref<SelectMode> selectMode;  // its difficulty goes along into the modes
    Ref<WeekSelect> weekSelect;  // the same for both story modes
    Ref<Object> noteUpSign;      // on it, in the one whose notes rise
    Ref<FreePlayController> freePlayController, freePlayLandscapeController, freePlayTwoBopsterController;
    Ref<Object> gCharacterButton;
    Ref<Object> achievement;  // closes when a panel opens
    Ref<ScrollArea> cards;    // of all modes

    // Also "search_NAME", which opens free play with the songs that this finds.
    void OpenSubScreen(std::string name) override;

    void ShowCardOf(GameMode mode) const;  // closes the achievements

    // --- The buttons of the modes
    void OnClickStoryMode();
    void OnClickStoryModeNoteUp();
    void OnClickFreePlay();
    void OnClickFreePlayLandscape();
    void OnClickFreePlayTwoBopster();
    void OnClickCharacterTestMode();
    void OnChallengeMenuClicked();
    void OnClickFreePlaySkylane();
    void OnClickFreePlayShottingGame();
    void OnClickCharacterTestV2Mode();
    void OnClickFoodMode();
    void OnClickEvent(std::string scene);
    void OnClickHome();

    // --- The buttons of the week panel
    void OnClickStartStoryMode();
    void OnClickTryWeekWithAds();  // or unlocks it, if the constants say so
    void OnClickUnlockWeekWithAds();

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    struct Choice;
    void Choose(const Choice& choice);
    static void SetMode(GameMode mode);
    void ShowWeeks(GameMode mode);
    void StartStoryWeek(bool isTryWeek, std::function<void(Shared<WayOut>)> then);
    static void ShowWeekAd(Shared<WayOut> way);
};

}  // namespace game
