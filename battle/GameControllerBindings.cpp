#include "battle/GameController.h"
#include "battle/hud/GameUI.h"
#include "battle/hud/TextScoreBonusEffect.h"
#include "content/GameStatic.h"
#include "engine/objects/Describe.h"

namespace game {

// What scene files, buttons and animation events can name. The controller of a mode adds its own to these.
DESCRIBE(GameController,
         BASE(SceneController)
             FIELDS(background, boxsContainer, defaulBoxPos, topTransform, bottom1Transform, mainCamera,
                    boxSquarePrefab, boxSquareLongPrefab, touchEffectPrefab, gDefaultTapArea,
                    defaultTextScoreBonusEffect, scoreTextOffset, musicController, gameUI, healthBar, timeBar,
                    isNoteDownToUp, isTwoBopsterMode, roomAboveTargets, roomBelowTargets, mapData, tTapArea, tTapArea2)
                 HANDLERS(PauseGame, ResumeGame, PauseTutorial, ResumeTutorial, SkipAnimation, SkipAnimationOld,
                          CheckAndShowRevivalPopup, Revival, gameOver, NextLevel, PreviousLevel, ReplayLevel, replay,
                          GoToHome, ReloadScene, OnBtnNextClick, OnBtnClearWeekClick, EndSong, SetSlowMotionInTime,
                          StartSlowMotion, FinishSlowMotion, ToggleTestGroupNoteStatus))

// It stands in a room below, which only knows the name of the controller.
DESCRIBE(GameStatic, BASE(Component) FIELDS(gameController))

}  // namespace game
