#pragma once

#include <string>

#include "menus/songs/FreePlayController.h"
#include "menus/songs/SelectMode.h"
#include "menus/weeks/WeekSelect.h"
#include "screens/SceneController.h"

namespace game {

// The screen between home and play, with a button for every way to play. The story and free play are panels of it.
class ModeSelectController : public SceneController {
public:
    static inline Ref<ModeSelectController> ins;  // while the screen is open

    static constexpr std::string_view SUBSCENE_STORY_MODE = "StoryMode", SUBSCENE_FREE_PLAY = "FreePlay",
                                      SUBSCENE_FREE_PLAY_LANDSCAPE = "FreePlayLandscape",
                                      SUBSCENE_TWO_BOPSTER = "TwoBopster", SUBSCENE_CHARACTER_TEST = "CharacterTest",
                                      SUBSCENE_STORY_MODE_NOTE_UP = "StoryModeNoteUp", SUBSCENE_CHALLENGE = "Challenge";

    Ref<SelectMode> selectMode;
    Ref<WeekSelect> weekSelect;
    Ref<Object> gCharacterButton;
    Ref<Object> achievement;
    Ref<FreePlayController> freePlayController, freePlayLandscapeController, freePlayTwoBopsterController;

    void OpenSubScreen(std::string name) override;
    void OnClickHome();

    // --- The buttons of the week panel
    void OnClickStartStoryMode();
    void OnClickTryWeekWithAds();
    void OnClickUnlockWeekWithAds();

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    bool isProcessing = false;  // a way out was taken: the mode buttons do nothing
};

}  // namespace game
