#pragma once

#include <string_view>

#include "battle/charts/NoteMappingData.h"
#include "engine/animation/Animator.h"
#include "engine/sound/AudioClip.h"
#include "meta/ActionEvent.h"

namespace game {

// Lets the animations of a stage direct the play. Outside of one, nothing happens. A clip calls these by name:
//
//     <call at="0.5" to="SetCameraZoom('1.2:0.3')"/>
//
// "Bf" is the side of the stage's main player character. The player may sing the other one: what hurts that side is
// good for the player then.
class AnimationTool : public Component {
public:
    // --- Health. Some modes of the game don't let stages change it.
    void ChangeBfHealth(float change);
    void ChangeBfHealthHasMinHp(float change);  // not below the stage's minHPRemainWhenEnemyDamage
    void ChangeBfHealthPercent(float share);    // of the health of now
    void ChangeBfHealthPercentHasMinHp(float share);
    void ChangeMainPlayerHealth(int change);  // that of the player, whoever it is
    void ChangeMainPlayerHealth(float change);
    void ChangeMainPlayerHealthPercent(float share);  // what is left of it
    void SetPlayerHealth(float health);
    void SetPlayerMaxHealth(float health);
    void ChangeHealthIncreaseRatio(float ratio);
    void ResetHealthIncreaseRatio();
    void SetPlayerHealth2(int health);
    void ChangePlayerHealth2(int change);

    // --- What costs health
    void ChangeEnemyDamage(float damage);
    void ChangeMinHPRemainWhenEnemyDamage(int health);
    void ChangeHPReduceWhenMissNote(float damage);
    void ResetHPReduceWhenMissNote();
    void ChangeHPReduceWhenPressWrongNote(float damage);
    void ResetHPReduceWhenPressWrongNote();
    void ChangeHpBonusByLongNoteRatio(float ratio);
    void ResetHpBonusByLongNoteRatio();

    // --- Score
    void AddGameScore(int points);
    void AddGameScore(float factor);  // multiplies it

    // --- Speed and camera. Texts are "value:seconds"; what isn't two numbers does nothing.
    void AddScrollSpeed(std::string_view text);
    void ChangeScrollSpeed(std::string_view text);  // times the speed at the start
    void SetCameraZoom(std::string_view text);
    void SetMapZoom(std::string_view text);
    void ScreenShakePosition(std::string_view text);  // "seconds,strength:seconds,strength" of the stage and the camera
    void ScreenShakeRotation(std::string_view text);
    void ScreenShakeScale(std::string_view text);
    void FocusCharacter(int who);  // 0 the girlfriend, 1 the player's, any other the opponent
    void FocusGameObject(Object* target);
    void UnFocusGameObjectIn(float seconds);
    void LockFocusCharacter();
    void UnlockFocusCharacter();
    void ChangeTapArea(Object* tapArea);

    // Puts the tool's own object anywhere between two corners, "x,y,z:x,y,z", or turns it so.
    void RandomPosition(std::string_view text);
    void RandomRotation(std::string_view text);

    // --- Characters. Others of the stage can also be named by their path in it.
    void ChangeMyPlayer(Shared<AnimatorController> movements);
    void ChangeOpponentPlayer(Shared<AnimatorController> movements);
    void ChangeGirlfriendPlayer(Shared<AnimatorController> movements);
    void ChangeMyPlayerInMap(Object* character);
    void ChangeMyPlayerInMap(std::string_view path);
    void ChangeOpPlayerInMap(Object* character);
    void ChangeOpPlayerInMap(std::string_view path);
    void ChangeGirlFriendInMap(Object* character);
    void ChangeCustomGameOver(Animator* animator);

    // --- Notes, and where the play goes
    void MappingNote(Shared<NoteMappingData> mapping);
    void ShowTextGameController(int seconds);  // letters to be tapped
    void NextLevel();
    void GoToHome();
    void ChangeListSongWeekStoryMode(std::string_view change);  // "weekId:song,song"
    void UnlockWeekStoryMode(std::string_view weekId);
    void UnlockWeekStoryModeNoteUp(std::string_view weekId);

    // --- Sounds and events
    void PlaySound(Shared<AudioClip> clip);
    void PlayBGMusic(Shared<AudioClip> clip);  // none ends the music
    void FireActionEvent(Shared<ActionEvent> event);
};

}  // namespace game
