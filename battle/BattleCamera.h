#pragma once

#include <string>

#include "battle/stage/MapData.h"
#include "engine/draw/Camera.h"
#include "engine/tween/Tween.h"

namespace game {

class BoxBase;

// What of a singer comes to the middle of the screen; with Stage, the stage keeps its height.
enum class FocusHeight { Stage, Feet, Centre };

// What the player sees of a battle. The camera itself stands still, and so do notes and targets: to show a singer, the
// stage moves.
//
// A mode that wants it otherwise says so in its scene: <BattleCamera focusHeight="Feet" hasIntroZoom="false"/>. One
// that has its own rule for when to turn calls TurnTo where others call CheckFocusCharacterChange.
class BattleCamera : public Camera {
public:
    // --- Set by the scene
    Ref<Object> scenery;  // moves in place of the camera; the stage stands below it
    FocusHeight focusHeight = FocusHeight::Stage;
    bool canFocusCharacter = true;
    bool canFocusObject = true;
    bool hasIntroZoom = true;
    float stageScale = 1;     // how much larger stages are shown than they are made
    bool fitsScenery = true;  // it grows with the height that is seen, and so fills every screen

    // --- How much it shows
    void UseStage(MapData& stage);  // once for each; as large as it is now, times stageScale, without a zoom
    void FitWidth(float width);     // so much of the world to each side of the middle; more on a wide screen
    bool HasNewShape() const { return Aspect() != fittedAspect_; }  // the screen has, since it was fitted
    float baseCameraSize = 0;                                       // the orthographicSize without a zoom

    // --- Zooms and shakes. With a zoom of 1 everything is twice as large as with 0.
    void SetCameraZoom(float zoom, float seconds);
    void SetMapZoom(float zoom, float seconds);   // of the stage only, not of the notes
    void ResetZoom();                             // of both
    Routine PlayIntroZoom(float secondsPerBeat);  // the first time; then nothing
    // Each text is "seconds, strength": the first shakes the stage, the second the camera.
    void ScreenShake(const std::string& stage, const std::string& camera, bool position, bool rotation, bool scale);
    void ScreenShakePosition(const std::string& s, const std::string& c) { ScreenShake(s, c, true, false, false); }
    void ScreenShakeRotation(const std::string& s, const std::string& c) { ScreenShake(s, c, false, true, false); }
    void ScreenShakeScale(const std::string& s, const std::string& c) { ScreenShake(s, c, false, false, true); }
    void StopShaking();  // for a pause

    // --- Whom it shows
    void FocusCharacter(Character* character);  // none: the middle of the stage
    void LockFocusCharacter();                  // the middle, whoever sings
    void UnlockFocusCharacter() { isFocusLocked_ = false; }
    Ref<Character> focusedCharacter;
    void FocusObject(Object* target);                                             // and follows it, while singers wait
    void SetTimeCameraFocusObject(float seconds) { focusObjectTime_ = seconds; }  // -1: for ever

    void TurnTo(Character* singer, bool isOpponent);  // as FocusCharacter, and remembers the side and when it was
    bool isFocusOnOpponent = true;
    float TimeSinceTurn() const;

    // --- What the play tells it
    void CheckFocusCharacterChange(const BoxBase& note);  // has reached the line: it may turn to its singer
    void TurnWhenIdle();                                  // every frame: without a hit, it turns after idleFocusDelay
    float idleFocusDelay = 0, timeSinceLastHit = 0;       // seconds
    void FollowFocusObject();                             // every frame, when all has moved

protected:
    void OnCreate() override;

private:
    Vector3 SceneryPlaceFor(const Character& character) const;
    Tween MoveScenery(Vector3 place);
    void OnFocusObjectArrived();

    Ref<MapData> stage_;
    float fittedAspect_ = 0;
    float shownShare_ = 1;  // of baseCameraSize
    float baseMapScale_ = 1, mapZoom_ = 0;
    bool isIntroZoomDone_ = false;

    bool isFocusLocked_ = false;
    double lastTurnTime_ = 0;  // seconds since the scene was loaded

    Ref<Object> focusTarget_;
    bool isFocusingObject_ = false, isFollowing_ = false;  // it is there, and not on the way any more
    float focusObjectTime_ = -1, focusElapsed_ = 0;
    Vector3 followSceneryOrigin_, followObjectOrigin_;  // in heights of the screen, and beside the object's siblings
};

}  // namespace game
